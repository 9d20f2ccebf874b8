import type { LawyerVO } from '@/api/legalCenter'
import { open } from '@/platform/pages'

/** Shown while the lawyer's page loads the whole record. */
export type KnownLawyer = Pick<LawyerVO, 'avatar' | 'beGoodAt' | 'username' | 'mobile' | 'id' | 'userId'>

export const openLawyer = ({ avatar, beGoodAt, username, mobile, id, userId }: KnownLawyer) =>
  open('pages/legalCenter/lawyer/lawyerDetails', {
    data: JSON.stringify({ avatar, beGoodAt, username, mobile, id, userId }),
  })

export const fieldsOf = ({ beGoodAt }: Pick<LawyerVO, 'beGoodAt'>) => beGoodAt?.split(',').filter(Boolean) ?? []
