// @vitest-environment node
import { expect, test } from 'vitest'
import { $api } from '../../../src/api/global.ts'
import { entryCalls, UserCenter } from '../../../src/api/userCenter.ts'
import { toDelivery, fromDelivery } from '../../../src/utils/cv/delivery.ts'
import { seedId } from '../../kit.ts'
import { testPhone } from '../../testPhone.ts'

const phone = testPhone()
const [complete, none] = ['13800138000', '13800138003']
const { workExperienceVOS: work } = entryCalls
const job = { companyName: '垒川市政路桥工程有限公司', startTime: '2021-03', endTime: '2024-05', takeOffice: '1,2' }

test('a file begins with the base information or an entry; each part is kept by its own calls', async () => {
  await phone.signIn(none)
  expect((await phone.get(UserCenter.resume02Detail)).data).not.toHaveProperty('id')
  await phone.post(work.save, job)
  await phone.post(work.save, { ...job, startTime: '2023-01' })
  await phone.post(UserCenter.resume02Save, { id: '', goodAtText: '肯跑现场', workExperienceVOS: [], userId: '1' })

  const { data: file } = await phone.get(UserCenter.resume02Detail)
  expect(file).toMatchObject({ goodAtText: '肯跑现场', userId: seedId('吴小梅'), workExperienceVOS: [{}, job] })
  await phone.post(UserCenter.resume02Update, { id: file.id, username: '吴小梅' })
  const [{ id } = {}] = file.workExperienceVOS!
  await phone.post(work.update, { ...job, id, startTime: '2020-01' })
  expect((await phone.get(work.list, { current: '1', size: '99' })).data).toMatchObject([job, { id }])

  await phone.signIn(complete)
  expect(await phone.post(UserCenter.resume02Update, { id: file.id, username: '别人' })).toMatchObject({ code: 400 })
  expect(await phone.post(work.remove, { ids: id })).toMatchObject({ code: 400 })
  const { data: seen } = await phone.get(UserCenter.resume02Detail, { id: file.id! })
  expect(seen).toMatchObject({ username: '吴小梅', goodAtText: '肯跑现场' })
  expect(seen.workExperienceVOS).toHaveLength(2)
})

test('a file that was sent stays as it was', async () => {
  await phone.signIn(complete)
  const { data: file } = await phone.get(UserCenter.resume02Detail)
  const { data: id } = await phone.post(UserCenter.resume02LogSave, toDelivery(file))
  await phone.post(work.remove, { ids: file.workExperienceVOS![0]!.id })
  await phone.post(UserCenter.resume02Update, { id: file.id, username: '罗工' })
  const { data: copy } = await phone.get(UserCenter.resume02LogSee, { id })
  expect(fromDelivery(copy)).toMatchObject({ ...file, id })
})

test.each([
  [{ expectPost: 'sub_jobs_EN0606' }, 1],
  [{ expectPost: 'sub_jobs_EN01' }, 4],
  [{ certType: ',', cityAreaCode: '5203' }, 4],
  [{ certType: '9,904' }, 2],
  [{ keyword: '塔吊' }, 2],
])('files with %o', async (query, total) => {
  const { data } = await phone.get(UserCenter.resume02List, query)
  expect(data.total).toBe(total)
  expect(data.records[0]).not.toHaveProperty('phone')
})

test('the older resume is another record; the service adds the texts of its wishes', async () => {
  await phone.signIn(complete)
  const wanted = { companyType: '2', salary: '1', jobsClass: ',', region: '52,5203' }
  await phone.post(UserCenter.wantedSave, wanted)
  await phone.post($api.cvModify, { jobStatus: 2, wantedList: [] })
  const { data: resume } = await phone.get($api.cvRead)
  const texts = {
    companyTypeValue: '专业承包',
    salaryValue: '面议',
    jobsClassValue: '不限',
    regionValue: '贵州省-遵义市',
  }
  expect(resume).toMatchObject({ jobStatus: 2, wantedList: [{ ...wanted, ...texts }, {}] })
  await phone.post(UserCenter.wantedRemove, { id: resume.wantedList![0]!.id })
  expect((await phone.get($api.cvRead)).data.wantedList).toHaveLength(1)
  expect((await phone.get(UserCenter.resume02Detail)).data.jobStatus).toBe(0)
})
