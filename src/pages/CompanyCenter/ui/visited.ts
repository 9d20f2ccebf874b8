import type { CompanyVO } from '@/api/companyCenter'
import { storage } from '@/platform/storage'

const key = 'det_com_data'

/** The company whose profile was left last. The pages that open from there are about it. */
export const visited = () => (storage.get<CompanyVO>(key) || {}) as Partial<CompanyVO>
export const keepVisited = (company: CompanyVO) => storage.set(key, company)
