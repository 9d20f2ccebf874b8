import type { FileLists, Resume02VO, ResumeDeliveryVO } from '../../api/userCenter.ts'
import { fromJson } from '../request/answers.ts'

/** The copy of a talent file that is sent with an application. Later changes of the file don't affect it. */
export function toDelivery(file: Resume02VO): ResumeDeliveryVO {
  const { workExperienceVOS, experienceVOS, proAchievementVOS, certVOS, intentionVO, ...base } = file
  return {
    ...base,
    id: undefined,
    userResume02WorkExperienceJson: JSON.stringify(workExperienceVOS),
    userResume02EducationExperienceJson: JSON.stringify(experienceVOS),
    userResume02ProAchievementJson: JSON.stringify(proAchievementVOS),
    userResume02CertJson: JSON.stringify(certVOS),
    userResume02JobIntentionJson: JSON.stringify(intentionVO),
  }
}

function list<T>(text?: string): T[] {
  const entries = fromJson<T[]>(text)
  return Array.isArray(entries) ? entries : []
}

/** The talent file in a sent copy. Unreadable parts are empty. */
export const fromDelivery = (copy: ResumeDeliveryVO): Resume02VO & FileLists => ({
  ...copy,
  workExperienceVOS: list(copy.userResume02WorkExperienceJson),
  experienceVOS: list(copy.userResume02EducationExperienceJson),
  proAchievementVOS: list(copy.userResume02ProAchievementJson),
  certVOS: list(copy.userResume02CertJson),
  intentionVO: fromJson(copy.userResume02JobIntentionJson),
})
