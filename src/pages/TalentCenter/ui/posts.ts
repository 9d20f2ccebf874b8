import type { PostVO } from '@/api/talentCenter'
import { changeSalary } from '@/utils/filters'

/** The form does not ask for a name: then the job says what it is. */
export const postName = ({ name, jobsClassValue }: PostVO) => name || jobsClassValue?.split('/').at(-1)

/** What a post asks for, as far as it asks for something. */
export const asksFor = ({ workingYearsValue, educationValue }: Partial<PostVO>) =>
  [workingYearsValue, educationValue].filter((text) => text && text !== '不限')

export const hasPublisher = ({ publishUserId }: PostVO) => !!publishUserId && String(publishUserId) !== '-1'

/** Names of province, city and district, joined by ",": the last two are shown. */
export const placeOf = (names?: string) => (names ?? '').split(',').slice(-2).join('·')

/** A post in a line, for its owner. */
export const factsOf = (post: PostVO) =>
  [...asksFor(post), changeSalary(post.salaryValue), post.regionValue?.split(',')[1]].filter(Boolean)

/** As one finds the way there: region and street in one. */
export const addressOf = ({ regionValue = '', address = '' }: Partial<PostVO>) =>
  regionValue.replaceAll(',', '') + address
