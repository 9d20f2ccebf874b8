// A user's contacts and favourites, and how many there are of each.
import { CollectType, TalentCenter, type CollectionVO } from '../../../src/api/talentCenter.ts'
import { signedIn } from '../../accounts.ts'
import { conversations } from '../../chat/rooms.ts'
import { get, need, page, where, type Call } from '../../kit.ts'
import { companyOf, listedCompanies } from '../companies/companies.ts'
import { fileRow, fileOfUser, talentFiles } from '../talents/files.ts'
import { ownApplications, receivedBy } from './applications.ts'
import { collectionOf } from './collected.ts'
import { interviewsOf, ownInterviews } from './interviews.ts'
import { noticeOf, openNotices, ownNotices, shownNotice } from './notices.ts'
import { openPosts, pageOfPosts, postOf, postsOf, shownPost } from './posts.ts'

/** Everybody with whom the caller has exchanged messages. */
const contacts = (call: Call) =>
  conversations(call.world, signedIn(call).userId).flatMap(({ userProfile }) => userProfile?.userID ?? [])
const postsTalkedAbout = (call: Call) => {
  const people = contacts(call)
  return openPosts(call).filter(({ companyId }) => people.includes(companyOf(call.world, companyId).userId ?? ''))
}
const peopleTalkedTo = (call: Call) =>
  contacts(call)
    .flatMap((userId) => fileOfUser(call.world, userId) ?? [])
    .filter(({ id }) => id)

const collectedPosts = (call: Call) =>
  collectionOf(call, CollectType.post).map(({ parentId }) => postOf(call, parentId))
const collectedPeople = (call: Call) =>
  collectionOf(call, CollectType.talent).flatMap(({ parentId }) => where(talentFiles(call.world), { id: parentId }))

get(TalentCenter.trenchPassage, (call) => pageOfPosts(call, postsTalkedAbout(call)))
get(TalentCenter.collectPost, (call) => pageOfPosts(call, collectedPosts(call)))
get(TalentCenter.recruitTrenchPassage, (call) => page(peopleTalkedTo(call), call.input, fileRow))
get(TalentCenter.recruitCollectResume, (call) => page(collectedPeople(call), call.input, fileRow))

get(TalentCenter.count, (call) => ({
  companyNum: listedCompanies(call.world).length,
  postNum: openPosts(call).length,
  personNum: talentFiles(call.world).length,
}))
get(TalentCenter.resumeStatistics, (call) => ({
  gtNum: postsTalkedAbout(call).length,
  tdNum: ownApplications(call).length,
  msNum: ownInterviews(call).length,
  scNum: collectedPosts(call).length,
}))
get(TalentCenter.companyStatistics, (call) => {
  const { companyId } = need(call.input, { companyId: '企业' })
  return {
    gtNum: peopleTalkedTo(call).length,
    msNum: interviewsOf(call, companyId).length,
    sdNum: new Set(receivedBy(call, companyId).map(({ userId }) => userId)).size,
    scNum: collectedPeople(call).length,
    zwNum: where(postsOf(call, companyId), { onOff: 2 }).length,
    zgNum: ownNotices(call).length,
  }
})

/** Each kind of favourite, as a row of the common list. */
const rows = {
  [CollectType.post](call: Call, id: string) {
    const post = shownPost(call, postOf(call, id))
    return {
      type: 'recruit' as const,
      onOff: openPosts(call).some((open) => open.id === id) ? 1 : 2,
      postVO: { name: post.name },
      target: post.companyName,
      phone: post.publishPhone,
    }
  },
  [CollectType.talent](call: Call, id: string) {
    const file = talentFiles(call.world).find((file) => file.id === id)
    return {
      type: 'talent' as const,
      onOff: file ? 1 : 2,
      cvVO: { username: file?.username },
      salaryValue: file?.intentionVO?.expectSalaryName,
      region: file?.regionName,
      workYears: `${file?.workAge ?? 0}年`,
      educationValue: file?.highestEducationLevelName,
    }
  },
  [CollectType.notice](call: Call, orderNo: string) {
    const notice = noticeOf(call, orderNo)
    const { workTypeInfo, koptUserVO } = shownNotice(call.world, notice)
    return {
      type: 'hire' as const,
      onOff: openNotices(call.world).includes(notice) ? 1 : 2,
      infoVo: { workTypeInfo },
      target: koptUserVO?.name,
      phone: koptUserVO?.phone,
    }
  },
}
get(TalentCenter.collectManager, (call) => {
  const all = collectionOf(call).map(({ collectType, parentId, updateTime }): CollectionVO => ({
    collectType,
    parentId,
    updateTime,
    ...rows[collectType](call, parentId),
  }))
  return page(where(all, { type: call.input.type }), call.input)
})
