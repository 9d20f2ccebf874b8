import type { CompanyAuditStatus, CompanyVO } from '@/api/companyCenter'
import { requireLogin } from '@/composables/signIn/requireLogin'
import { open } from '@/platform/pages'

/** States in which a company can't be claimed again. */
export const claimStates: { [status in CompanyAuditStatus]?: { name: string; mark: 'good' | 'wait' } } = {
  0: { name: '审核中', mark: 'wait' },
  2: { name: '已认领', mark: 'good' },
}

/** Nobody has claimed it, or the claim was rejected. */
export const isClaimable = ({ auditStatus }: CompanyVO) => auditStatus === -1 || auditStatus === 1

/** Opens the claim form, which also shows the progress of the user's claim. */
export const openClaim = requireLogin((id: string) =>
  open('pages/CompanyCenter/enterpriseLibrary/form/certification', { id }),
)
