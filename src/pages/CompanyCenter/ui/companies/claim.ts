import type { CompanyAuditStatus, CompanyVO } from '@/api/companyCenter'
import { requireLogin } from '@/composables/signIn/requireLogin'
import { open } from '@/platform/pages'

/** How a claim stands that was sent and not rejected. */
export const claimStates: { [status in CompanyAuditStatus]?: { name: string; mark: 'good' | 'wait' } } = {
  0: { name: '审核中', mark: 'wait' },
  2: { name: '已认领', mark: 'good' },
}

/** Never claimed, or in vain. */
export const isClaimable = ({ auditStatus }: CompanyVO) => auditStatus === -1 || auditStatus === 1

/** Opens the form that claims a company and tells its owner how the claim stands. */
export const openClaim = requireLogin((id: string) =>
  open('pages/CompanyCenter/enterpriseLibrary/form/certification', { id }),
)
