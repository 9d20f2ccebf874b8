import { InterviewStatus, type InterviewRowVO } from '@/api/talentCenter'
import type { Stage } from '@/api/types'
import { isPast } from '@/utils/tool'

type Interview = Pick<InterviewRowVO, 'status' | 'interviewTime'>

/** The candidate didn't accept or attend in time. */
export const isOverdue = ({ status, interviewTime }: Interview) => status <= 2 && isPast(interviewTime)

export const interviewStage = (interview: Interview): Stage =>
  isOverdue(interview) ? { name: '已超时', mark: 'bad' } : InterviewStatus[interview.status]

/** The candidate's possible answers. Invitations can't be answered late, but attendance can be confirmed at any time. */
export const answersTo = (interview: Interview) =>
  interview.status === 1 && isOverdue(interview) ? {} : (InterviewStatus[interview.status]?.answers ?? {})
