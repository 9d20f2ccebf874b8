// Interview invitations: the company proposes post and time, the job seeker answers.
import { InterviewStatus, TalentCenter, type InterviewRowVO, type InterviewVO } from '../../../src/api/talentCenter.ts'
import { signedIn } from '../../accounts.ts'
import {
  daysAgo,
  get,
  need,
  newId,
  now,
  one,
  page,
  post,
  records,
  Refusal,
  seedId,
  where,
  type Call,
} from '../../kit.ts'
import { notify } from '../account/notices.ts'
import { companyOf, claimedCompany, shown as shownCompany } from '../companies/companies.ts'
import { fileOfUser, talentFiles } from '../talents/files.ts'
import { openPosts, postOf, postsOf, shownPost } from './posts.ts'

interface Interview {
  id: string
  postId: string
  companyId: string
  /** The job seeker. */
  userId: string
  interviewTime?: string
  remarkText?: string
  /** Newest first. */
  logVOS: { status: InterviewStatus; createTime: string }[]
}

// Columns: job seeker, post, company, days until the interview, the states so far.
const invitations: [string, number, number, number, InterviewStatus[]][] = [
  ['罗建国', 2, 2, -2, [1]],
  ['罗建国', 10, 2, 1, [2, 1]],
  ['罗建国', 32, 2, 9, [1]],
  ['石桂英', 6, 0, -1, [2, 1]],
  ['韦立诚', 0, 0, -3, [1]],
  ['陆思源', 1, 0, 2, [3, 2, 1]],
  ['谭丽萍', 15, 0, 4, [4, 1]],
  ['陈开林', 0, 0, 5, [1]],
]
const interviews = records((): Interview[] =>
  invitations.map(([name, post, company, days, states], i) => ({
    id: seedId(`interview ${i}`),
    postId: seedId(`post ${post}`),
    companyId: seedId(`company ${company}`),
    userId: seedId(name),
    interviewTime: daysAgo(days, '14:30:00'),
    remarkText: i % 2 ? '' : '请带上身份证和证书原件，到前台找行政部。',
    logVOS: states.map((status, n) => ({ status, createTime: daysAgo(Math.max(days, 0) + 1 + n, '10:12:00') })),
  })),
)

export const ownInterviews = (call: Call) => where(interviews(call.world), { userId: signedIn(call).userId })
export const interviewsOf = (call: Call, companyId: unknown) =>
  where(interviews(call.world), { companyId: claimedCompany(call, companyId).id })

const common = ({ id, interviewTime, logVOS }: Interview) => ({ id, interviewTime, status: logVOS[0]!.status })

get(TalentCenter.oralQuiz, (call) =>
  page(ownInterviews(call), call.input, (interview): InterviewRowVO => {
    const { name: postName, salaryValue } = shownPost(call, postOf(call, interview.postId))
    const { name, logo } = companyOf(call.world, interview.companyId)
    return { ...common(interview), name, logo, postName, salaryValue }
  }),
)
get(TalentCenter.recruitOralQuiz, (call) =>
  page(interviewsOf(call, call.input.companyId), call.input, (interview): InterviewRowVO => {
    const { img, sex, username, workAge, highestEducationLevelName } = fileOfUser(call.world, interview.userId)!
    return { ...common(interview), img, sex, username, workAge, highestEducationLevelName }
  }),
)

get(TalentCenter.interviewInfo, (call): InterviewVO => {
  const interview = one(interviews(call.world), call.input.interviewId, '面试不存在')
  const { postId, companyId, userId, interviewTime, remarkText, logVOS } = interview
  if (signedIn(call).userId !== userId) claimedCompany(call, companyId)
  const { img, sex, username, workAge, highestEducationLevelName, workWayName } = fileOfUser(call.world, userId)!
  return {
    postVO: { ...shownPost(call, postOf(call, postId)), interviewTime, remarkText },
    companyVO: shownCompany(call, companyOf(call.world, companyId)),
    resumeVO: { img, sex, username, workAge, highestEducationLevelName, workWayName },
    logVOS,
  }
})

post(TalentCenter.interviewLog, (call) => {
  const { interviewId, status } = call.input
  const { interviewTime, logVOS } = one(ownInterviews(call), interviewId, '面试不存在')
  const state = logVOS[0]!.status
  if (!Object.values(InterviewStatus[state].answers ?? {}).includes(status))
    throw new Refusal('面试状态已变化，请刷新后再试')
  if (state === 1 && interviewTime && interviewTime < now()) throw new Refusal('已过面试时间')
  logVOS.unshift({ status, createTime: now() })
})

get(TalentCenter.selectPost, (call) => {
  const own = postsOf(call, call.input.companyId)
  return openPosts(call)
    .filter((post) => own.includes(post))
    .map((post) => shownPost(call, post))
})
post(TalentCenter.interviewPost, (call) => {
  const { companyId, postId, resumeId, interviewTime, remarkText } = need(call.input, {
    companyId: '企业',
    postId: '面试职位',
    resumeId: '人才',
  })
  one(postsOf(call, companyId), postId)
  const { userId } = one(talentFiles(call.world), resumeId, '人才档案不存在')
  const logVOS = [{ status: 1 as const, createTime: now() }]
  interviews(call.world).unshift({ id: newId(), postId, companyId, userId, interviewTime, remarkText, logVOS })
  notify(call.world, userId, '人才中心', `${companyOf(call.world, companyId).name}邀请您面试，请在有效期内回复`)
})
