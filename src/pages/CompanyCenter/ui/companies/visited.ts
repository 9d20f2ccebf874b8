import type { CompanyVO } from '@/api/companyCenter'
import { usePage } from '@/platform/pages'
import { storage } from '@/platform/storage'

const key = 'det_com_data'

/** The company whose profile was left last. The pages that open from there are about it. */
export const visited = () => (storage.get<CompanyVO>(key) || {}) as Partial<CompanyVO>
export type Query = { companyId: string }
/** The page's own address knows it, too: another window may have visited somebody else, and whoever signs in anew nobody. */
export const visitedId = () => usePage<Query>().query.companyId ?? visited().id
export const keepVisited = (company: CompanyVO) => storage.set(key, company)
