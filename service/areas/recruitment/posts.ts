// Job posts: companies publish them, the staff reviews them, and everybody sees the open ones.
import { CollectType, PostStatus, TalentCenter, type PostVO } from '../../../src/api/talentCenter.ts'
import { personOf, signedIn } from '../../accounts.ts'
import { get, need, newId, now, one, page, post, records, Refusal, staffReview, where, type Call } from '../../kit.ts'
import { seedPosts, type Post } from '../../seeds/posts.ts'
import { dictLabels } from '../common/dictionaries.ts'
import { regionNames } from '../common/regions.ts'
import { claimedCompany, companyOf, ownCompanies, shown as shownCompany } from '../companies/companies.ts'
import { isCollected } from './collected.ts'

const [kept, waiting, open, refused] = [0, 1, 2, 3] as const

export const posts = records(seedPosts)

export function shownPost(call: Call, post: Post): PostVO {
  const company = companyOf(call.world, post.companyId)
  const publisher = personOf(call.world, String(post.publishUserId))
  return {
    ...post,
    updateTime: post.createTime,
    companyName: company.name,
    logo: company.logo,
    jobsClassValue: dictLabels('jobs_class', post.jobsClass, '/'),
    salaryValue: dictLabels('salary', post.salary),
    workingYearsValue: dictLabels('work_years', post.workingYears),
    educationValue: dictLabels('education', post.education),
    talentCertValue: dictLabels('talent_cert', post.talentCert, '/'),
    regionValue: regionNames(post.region),
    ...(post.publishUserId !== -1 && {
      publishUserName: publisher?.name ?? company.contacts,
      publishPhone: company.phone,
      publishAvatar: publisher?.avatar ?? company.logo,
    }),
    collected: isCollected(call, CollectType.post, post.id),
  }
}
export const pageOfPosts = (call: Call, found: Post[]) => page(found, call.input, (post) => shownPost(call, post))

export const openPosts = (call: Call) => where(posts(call.world), { onOff: open })
export const postOf = (call: Call, id: unknown) => one(posts(call.world), id, '该职位不存在或已删除')
export const postsOf = (call: Call, companyId: unknown) =>
  where(posts(call.world), { companyId: claimedCompany(call, companyId).id })

/** The companies for which the caller may recruit. */
export const verifiedCompanies = (call: Call) => ownCompanies(call).filter(({ auditStatus }) => auditStatus === 2)
get(TalentCenter.auditCompany, (call) => verifiedCompanies(call).map((company) => shownCompany(call, company)))

get(TalentCenter.postList, (call) => {
  const { workType, workWay, cityAreaCode, region = cityAreaCode, keyword = '', isNew } = call.input
  const found = where(openPosts(call), { jobsClass: workType, workWay, region }).filter(({ name, companyId }) =>
    (name + companyOf(call.world, companyId).name).includes(keyword.trim()),
  )
  if (isNew) found.sort((a, b) => b.createTime.localeCompare(a.createTime))
  return pageOfPosts(call, found)
})
get(TalentCenter.companyPostList, (call) => {
  const { companyId } = need(call.input, { companyId: '企业' })
  return pageOfPosts(call, where(openPosts(call), { companyId }))
})

/** Only the company sees its unpublished posts. Closed ones stay readable for applicants. */
get(TalentCenter.getPositionDetile, (call) => {
  const post = postOf(call, call.input.id)
  if (post.onOff !== open && post.onOff !== 4) claimedCompany(call, post.companyId)
  return shownPost(call, post)
})

get(TalentCenter.postManager, (call) => {
  const { companyId, onOff } = call.input
  return pageOfPosts(call, where(postsOf(call, companyId), { onOff }))
})

const fields = {
  jobsClass: '职位类型',
  introduction: '职位描述',
  salary: '薪资待遇',
  region: '工作地点',
  workingYears: '工作年限',
}
// Only these fields are stored: the service adds the labels itself.
const own = [
  ...'jobsClass name workWay salary workingYears education talentCert welfare region address'.split(' '),
  'introduction',
  'otherRequirement',
]

post(TalentCenter.postSubmit, (call) => {
  const { userId } = signedIn(call)
  const sent = need(call.input, fields)
  const company = claimedCompany(call, sent.companyId)
  const old = sent.id ? one(postsOf(call, company.id), sent.id) : undefined
  if (old && old.onOff !== kept) throw new Refusal('只能编辑未发布的职位')
  const post: Post = old ?? {
    id: newId(),
    companyId: company.id,
    publishUserId: userId,
    createTime: now(),
    onOff: kept,
  }
  if (!old) posts(call.world).unshift(post)
  for (const field of own) Object.assign(post, { [field]: sent[field] })
  post.onOff = sent.onOff === waiting ? waiting : kept
  if (post.onOff === waiting)
    staffReview(call.world, `${post.name}${post.introduction}`, (reason) => {
      // It may have been withdrawn in the meantime.
      if (post.onOff === waiting) post.onOff = reason ? refused : open
    })
})

post(TalentCenter.changeReleasePostStatus, (call) => {
  const { id, onOff, companyId } = call.input
  const post = one(postsOf(call, companyId), id)
  if (PostStatus[post.onOff].next !== onOff) throw new Refusal('职位状态已变化，请刷新后再试')
  post.onOff = onOff
})
