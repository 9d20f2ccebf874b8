// Applications: job seekers send their CVs, companies read and rate them.
import { TalentCenter, type ReceivedCVVO, type SentCVVO } from '../../../src/api/talentCenter.ts'
import { UserCenter } from '../../../src/api/userCenter.ts'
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
import { fileRow, fileOfUser, sentCopies, talentFiles } from '../talents/files.ts'
import { openPosts, pageOfPosts, postOf, posts, postsOf, shownPost, verifiedCompanies } from './posts.ts'

interface Application {
  id: string
  /** The job seeker. */
  userId: string
  postId: string
  /** The CV as it was sent. */
  logFontPostId: string
  time: string
  /** The company's rating. */
  mark?: string
  /** Deleted by the job seeker. */
  dropped?: boolean
}

/** Newest first. Most people have applied to the first company and to one or two others. */
const applications = records((world): Application[] =>
  talentFiles(world)
    .flatMap(({ userId, username }, i) =>
      [i % 2, 2 + (i % 12), 15 + (i % 10)].slice(i % 3 ? 0 : 1).map((place, n) => ({
        id: seedId(`application ${i} ${n}`),
        userId,
        postId: seedId(`post ${place}`),
        logFontPostId: seedId(`copy ${username}`),
        time: daysAgo(i + n * 4, '19:08:00'),
        mark: [undefined, undefined, '候选人', '不合适'][(i + n) % 4],
      })),
    )
    .filter(({ userId, postId }) => one(posts(world), postId).publishUserId !== userId)
    .sort((a, b) => b.time.localeCompare(a.time)),
)

export const ownApplications = (call: Call) =>
  applications(call.world).filter((one) => one.userId === signedIn(call).userId && !one.dropped)
/** Applications to one of the caller's companies, or to all of them. */
export function receivedBy(call: Call, companyId?: string) {
  const companies = companyId ? [companyId] : verifiedCompanies(call).map(({ id }) => id)
  const own = new Set(companies.flatMap((id) => postsOf(call, id)).map(({ id }) => id))
  return applications(call.world).filter(({ postId }) => own.has(postId))
}

post(TalentCenter.sendWantJob, (call) => {
  const { userId } = signedIn(call)
  const { postId, logFontPostId } = need(call.input, { postId: '职位', logFontPostId: '简历' })
  if (!openPosts(call).includes(postOf(call, postId))) throw new Refusal('该职位已停止招聘')
  one(where(sentCopies(call.world), { userId }), logFontPostId, '简历不存在')
  applications(call.world).unshift({ id: newId(), userId, postId, logFontPostId, time: now() })
})

get(TalentCenter.sendLog, (call) =>
  pageOfPosts(
    call,
    ownApplications(call).map(({ postId }) => postOf(call, postId)),
  ),
)
get(TalentCenter.resumeGetList, (call) =>
  page(ownApplications(call), call.input, ({ id, postId, time, mark = '已投递' }): SentCVVO => {
    const { name, salaryValue, regionValue, workingYearsValue, educationValue, onOff } = shownPost(
      call,
      postOf(call, postId),
    )
    return {
      id,
      name,
      salaryValue,
      jobWantedStatusValue: mark,
      regionValue,
      workYearsValue: workingYearsValue,
      educationValue,
      time,
      onOff: onOff === 2 ? 1 : 2,
      postId,
    }
  }),
)
post(TalentCenter.delResume, (call) => {
  one(ownApplications(call), call.input.id).dropped = true
})

get(TalentCenter.revList, (call) =>
  page(
    where(receivedBy(call), { postId: call.input.postId }),
    call.input,
    ({ id, postId, time, mark = '待处理', logFontPostId }): ReceivedCVVO => {
      const copy = one(sentCopies(call.world), logFontPostId)
      return {
        id,
        avatar: copy.img,
        name: copy.username,
        jobWantedStatusValue: mark,
        regionValue: copy.regionName,
        workYearsValue: `${copy.workAge ?? 0}年`,
        jobStatusValue: copy.jobStatusName,
        postName: postOf(call, postId).name,
        postId,
        time: time.replace(' ', 'T'),
        logFontPostId,
      }
    },
  ),
)
/** A sent CV, for its sender and for the companies that received it. */
get(UserCenter.resume02LogSee, (call) => {
  const { userId } = signedIn(call)
  const { id } = call.input
  const isReceived = receivedBy(call).some(({ logFontPostId }) => logFontPostId === id)
  return one(where(sentCopies(call.world), isReceived ? {} : { userId }), id, '投递的简历不存在')
})
const mark = (text: string) => (call: Call) => void (one(receivedBy(call), call.input.id).mark = text)
post(TalentCenter.contactPostWait, mark('候选人'))
post(TalentCenter.contactPostRefuse, mark('不合适'))

get(TalentCenter.recruitGetResume, (call) => {
  const { companyId } = need(call.input, { companyId: '企业' })
  const people = new Set(receivedBy(call, companyId).map(({ userId }) => fileOfUser(call.world, userId)!))
  return page([...people], call.input, fileRow)
})
