import type { CompanyVO } from '@/api/companyCenter'
import { usePage } from '@/platform/pages'
import { storage } from '@/platform/storage'

const key = 'det_com_data'

/** The company whose profile was open last: the pages that open from there are about it. */
export const visitedCompany = () => (storage.get<CompanyVO>(key) || {}) as Partial<CompanyVO>
export type Query = { companyId: string }
/** Prefers the id in the page's address: another tab, or signing in again, can change the stored company. */
export const visitedCompanyId = () => usePage<Query>().query.companyId ?? visitedCompany().id
export const rememberCompany = (company: CompanyVO) => storage.set(key, company)
