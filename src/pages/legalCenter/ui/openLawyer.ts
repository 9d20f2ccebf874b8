import type { LawyerVO } from '@/api/legalCenter'
import { open } from '@/platform/pages'

/** What the lawyer's page shows before the whole record comes. */
export type KnownLawyer = Pick<LawyerVO, 'avatar' | 'beGoodAt' | 'username' | 'mobile' | 'id' | 'userId'>

export const openLawyer = ({ avatar, beGoodAt, username, mobile, id, userId }: KnownLawyer) =>
  open('pages/legalCenter/lawyer/lawyerDetails', {
    data: JSON.stringify({ avatar, beGoodAt, username, mobile, id, userId }),
  })

export const fieldsOf = ({ beGoodAt }: Pick<LawyerVO, 'beGoodAt'>) => beGoodAt?.split(',').filter(Boolean) ?? []
