// @vitest-environment node
import { afterEach, beforeEach, expect, test, vi } from 'vitest'
import { path } from '../../../src/api/path.ts'
import { TalentCenter, type PostVO } from '../../../src/api/talentCenter.ts'
import { UserCenter } from '../../../src/api/userCenter.ts'
import { toDelivery } from '../../../src/utils/cv/delivery.ts'
import { daysAgo } from '../../kit.ts'
import { testPhone } from '../../testPhone.ts'

const [recruiter, seeker, newcomer] = ['13800138000', '13800138004', '13800138003']
beforeEach(() => void vi.useFakeTimers({ toFake: ['setTimeout'] }))
afterEach(() => void vi.useRealTimers())

const sent = {
  jobsClass: 'sub_jobs_EN02,sub_jobs_EN0201',
  name: '夜班施工员',
  introduction: '夜间浇筑旁站',
  salary: '4',
  region: '52,5201,520115',
  workingYears: '3',
}

test('a post is kept, published, reviewed, stopped and published again, by its company alone', async () => {
  const phone = testPhone()
  await phone.signIn(recruiter)
  const { data: companies } = await phone.get(TalentCenter.auditCompany)
  expect(companies).toHaveLength(2)
  const companyId = companies[0]!.id
  const own = async () => (await phone.get(TalentCenter.postManager, { companyId })).data.records[0]!
  const turn = async (onOff: number) =>
    phone.post(TalentCenter.changeReleasePostStatus, { id: (await own()).id, onOff, companyId })
  const found = async () => (await phone.get(TalentCenter.postList, { keyword: sent.name })).data.total

  await phone.post(TalentCenter.postSubmit, { ...sent, companyId, onOff: 0 })
  const { id } = await own()
  await phone.post(TalentCenter.postSubmit, { ...sent, id, companyId, onOff: 1 })
  expect(await own()).toMatchObject({
    id,
    onOff: 1,
    jobsClassValue: '现场管理/施工员',
    regionValue: '贵州省,贵阳市,观山湖区',
  })
  expect(await turn(0)).toMatchObject({ code: 200 })
  vi.runAllTimers()
  expect(await own(), 'a withdrawn post is not passed').toMatchObject({ onOff: 0 })

  await phone.post(TalentCenter.postSubmit, { ...sent, id, companyId, onOff: 1 })
  expect(await found()).toBe(0)
  vi.runAllTimers()
  expect(await found()).toBe(1)
  expect(await turn(2)).toMatchObject({ code: 400 })
  expect(await turn(4)).toMatchObject({ code: 200 })
  expect(await found()).toBe(0)
  expect(await turn(2)).toMatchObject({ code: 200 })

  await phone.signIn(seeker)
  expect(await phone.post(TalentCenter.postSubmit, { ...sent, id, companyId, onOff: 1 })).toMatchObject({ code: 400 })
  expect(await phone.post(TalentCenter.changeReleasePostStatus, { id, companyId, onOff: 4 })).toMatchObject({
    code: 400,
  })
})

test.each([
  ['a job', { workType: 'sub_jobs_EN0602' }, ['古建大木匠']],
  ['a whole class', { workType: 'sub_jobs_EN05' }, ['桩基检测员']],
  ['a city', { cityAreaCode: '5202' }, ['机械管理员']],
  ['the kind of work', { workWay: 1 }, ['BIM助理工程师', '质检实习生', '检测实习生']],
  ['the company', { keyword: '清水' }, ['木结构工程师']],
])('posts are found by %s', async (_, query, names) => {
  const { data } = await testPhone().get(TalentCenter.postList, { status: 1, ...query })
  expect(data.records.map(({ name }: PostVO) => name)).toEqual(names)
})

test('a notice goes through its review and is listed by trade and place; a refused one says why and can be written anew', async () => {
  const phone = testPhone()
  const notice = {
    workType: 'sub_jobs_EN0601',
    provinceAreaCode: '52',
    cityAreaCode: '5227',
    detailsDescribe: '驳回的钢筋工',
  }
  const own = async () => (await phone.get(TalentCenter.releaseManagerList)).data.records[0]!
  expect(await phone.post(TalentCenter.releaseinfoRelease, notice)).toMatchObject({ code: 401 })

  await phone.signIn(seeker)
  await phone.post(TalentCenter.releaseinfoRelease, notice)
  vi.runAllTimers()
  const { orderNo, ...refused } = await own()
  expect(refused).toMatchObject({ onOff: 3, onOffRemarks: expect.stringContaining('资料') })
  const { data } = await phone.post(TalentCenter.releaseManagerInfo, { orderNo })
  expect(data.workTypeInfo).toBe('["钢筋工"]')
  await phone.post(TalentCenter.releaseManagerEdit, { ...data, detailsDescribe: '都匀，钢筋工六人', onOff: 1 })
  vi.runAllTimers()

  const query = { workType: 'sub_jobs_EN0601', cityAreaCode: '5227' }
  const { data: found } = await phone.get(TalentCenter.getRecruitInfo, query)
  expect(found.records).toMatchObject([
    { orderNo, cityInfo: { name: '黔南布依族苗族自治州' }, koptUserVO: { name: '龙志强' } },
  ])
  await phone.signIn(recruiter)
  expect(await phone.post(TalentCenter.releaseManagerEdit, { orderNo, onOff: 4 })).toMatchObject({ code: 400 })
})

test('a CV reaches the company as it was sent, and an invitation leads to an answered interview', async () => {
  const phone = testPhone()
  await phone.signIn(recruiter)
  const { data: companies } = await phone.get(TalentCenter.auditCompany)
  const companyId = companies[0]!.id
  const { data: posts } = await phone.get(TalentCenter.selectPost, { companyId })
  const postId = posts[0]!.id
  const counts = async () => (await phone.get(TalentCenter.companyStatistics, { companyId })).data
  const before = await counts()

  await phone.signIn(newcomer)
  await phone.post(UserCenter.resume02Save, { username: '吴小梅', jobStatusName: '离职-随时到岗' })
  const { data: file } = await phone.get(UserCenter.resume02Detail)
  const { data: logFontPostId } = await phone.post(UserCenter.resume02LogSave, toDelivery(file))
  await phone.post(TalentCenter.sendWantJob, { postId, logFontPostId })
  await phone.post(TalentCenter.sendWantJob, { postId, logFontPostId })
  await phone.post(UserCenter.resume02Update, { id: file.id, username: '吴工' })
  expect((await phone.get(TalentCenter.sendLog)).data.records).toMatchObject([{ id: postId }, { id: postId }])

  await phone.signIn(recruiter)
  const { data: received } = await phone.get(TalentCenter.revList, { postId })
  expect(received.records[0]).toMatchObject({ name: '吴小梅', jobWantedStatusValue: '待处理', logFontPostId })
  expect(await phone.get(UserCenter.resume02LogSee, { id: logFontPostId })).toMatchObject({ code: 200 })
  await phone.post(TalentCenter.contactPostWait, { id: received.records[0]!.id })
  const { data: people } = await phone.get(TalentCenter.recruitGetResume, { companyId })
  expect(people.records[0]).toMatchObject({ id: file.id, username: '吴工' })
  const interviewTime = daysAgo(-1)
  await phone.post(TalentCenter.interviewPost, { companyId, postId, resumeId: file.id, interviewTime })
  expect(await counts()).toMatchObject({ sdNum: before.sdNum! + 1, msNum: before.msNum! + 1 })

  await phone.signIn(newcomer)
  const { data: invitations } = await phone.get(TalentCenter.oralQuiz)
  expect(invitations.records).toMatchObject([{ status: 1, interviewTime, postName: posts[0]!.name }])
  const interviewId = invitations.records[0]!.id
  expect(await phone.post(TalentCenter.interviewLog, { interviewId, status: 3 })).toMatchObject({ code: 400 })
  expect(await phone.post(TalentCenter.interviewLog, { interviewId, status: 2 })).toMatchObject({ code: 200 })
  expect((await phone.get(TalentCenter.resumeGetList)).data.records[0]).toMatchObject({
    jobWantedStatusValue: '候选人',
  })
  await phone.signIn(seeker)
  expect(await phone.get(TalentCenter.interviewInfo, { interviewId })).toMatchObject({ code: 400 })
  expect((await phone.get(UserCenter.resume02LogSee, { id: logFontPostId })).data).toBeNull()
})

test('what is collected is listed by its kind until it is dropped', async () => {
  const phone = testPhone()
  await phone.signIn(seeker)
  const { data: talents } = await phone.get(UserCenter.resume02List)
  const { data: notices } = await phone.get(TalentCenter.getRecruitInfo)
  const manager = path<null>(TalentCenter.collectManager)
  await phone.post(manager, { collectType: 2, parentId: talents.records[0]!.id, collected: true })
  await phone.post(manager, { collectType: 3, parentId: notices.records[0]!.orderNo, collected: true })
  const types = async (query = {}) =>
    (await phone.get(TalentCenter.collectManager, query)).data.records.map(({ type }) => type)
  expect(await types()).toEqual(['hire', 'talent'])
  expect(await types({ type: 'talent' })).toEqual(['talent'])
  expect((await phone.get(UserCenter.resume02Detail, { id: talents.records[0]!.id! })).data.collected).toBe(true)
  await phone.post(manager, { collectType: 2, parentId: talents.records[0]!.id, collected: false })
  expect(await types()).toEqual(['hire'])
})
