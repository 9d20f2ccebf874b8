import type { InterviewInviteVO } from '@/api/talentCenter'
import type { Resume02VO } from '@/api/userCenter'

/** What an invitation to an interview says about the person. */
export const invitedPerson = (file: Resume02VO): InterviewInviteVO => {
  const {
    id: resumeId,
    img: avatar,
    workAge,
    highestEducationLevelName: edu,
    workWayName,
    username: userName,
    sex,
  } = file
  return { resumeId, avatar, workAge, edu, workWayName, userName, sex }
}
