import type { PostVO } from '@/api/talentCenter'
import { changeSalary } from '@/utils/filters'

/** Posts without a name are called after their job. */
export const postName = ({ name, jobsClassValue }: Partial<PostVO>) => name || jobsClassValue?.split('/').at(-1)

export const requirementsOf = ({ workingYearsValue, educationValue }: Partial<PostVO>) =>
  [workingYearsValue, educationValue].filter((text) => text && text !== '不限')

export const hasPublisher = ({ publishUserId }: PostVO) => !!publishUserId && String(publishUserId) !== '-1'

/** The last two levels of a region, such as city and district. */
export const shortRegion = (names?: string) => (names ?? '').split(',').slice(-2).join('·')

export const summaryOf = (post: PostVO) =>
  [...requirementsOf(post), changeSalary(post.salaryValue), post.regionValue?.split(',')[1]].filter(Boolean)

export const addressOf = ({ regionValue = '', address = '' }: Partial<PostVO>) =>
  regionValue.replaceAll(',', '') + address
