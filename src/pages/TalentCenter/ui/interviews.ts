import { InterviewStatus, type InterviewRowVO } from '@/api/talentCenter'
import type { Stage } from '@/api/types'
import { isPast } from '@/utils/tool'

type Interview = Pick<InterviewRowVO, 'status' | 'interviewTime'>

/** Its time went by before the seeker said yes or came. Without a time there is nothing to miss. */
export const isOverdue = ({ status, interviewTime }: Interview) => status <= 2 && isPast(interviewTime)

export const interviewStage = (interview: Interview): Stage =>
  isOverdue(interview) ? { name: '已超时', mark: 'bad' } : InterviewStatus[interview.status]

/** What the seeker can answer now: an invitation in time, and that he was there at any time. */
export const answersTo = (interview: Interview) =>
  interview.status === 1 && isOverdue(interview) ? {} : (InterviewStatus[interview.status]?.answers ?? {})
