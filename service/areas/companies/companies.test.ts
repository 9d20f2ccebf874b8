// @vitest-environment node
import { afterEach, expect, test, vi } from 'vitest'
import { CompanyCenter, type CompanyVO } from '../../../src/api/companyCenter.ts'
import { $api } from '../../../src/api/global.ts'
import { smsCode } from '../../accounts.ts'
import { seedId } from '../../kit.ts'
import { testPhone } from '../../testPhone.ts'

const company = (place: number) => seedId(`company ${place}`)
const [liyuan, qianxiu, hezhen] = [company(0), company(1), company(2)]
const another = '13800138001'

afterEach(() => vi.useRealTimers())

test.each([
  ['a part of a name', { companyName: '路桥' }, 3, '垒川市政路桥工程有限公司'],
  ['a type', { companyTypes: ['8'] }, 2, '贵州衡尺工程检测有限公司'],
  ['a city', { region: '5226' }, 4, '凯里苗岭木构工程有限公司'],
  ['a speciality at any grade', { qualifyIds: '103' }, 6, '垒川市政路桥工程有限公司'],
  ['one grade of it', { qualifyIds: '103/10302' }, 1, '黔西南岩拱路桥有限公司'],
  [
    'all together',
    { companyName: '工程', companyTypes: ['1'], region: '5201', qualifyIds: '103' },
    1,
    '垒川市政路桥工程有限公司',
  ],
])('companies are found by %s', async (_, filter, total, first) => {
  const { data } = await testPhone().post(CompanyCenter.companyList, { current: 1, size: 10, ...filter })
  expect([data.total, data.records[0]?.name]).toEqual([total, first])
})

test('a claim is reviewed: refused with its reason, sent again, approved', async () => {
  vi.useFakeTimers({ toFake: ['setTimeout'] })
  const phone = testPhone()
  await phone.signIn(another)
  const state = async () => (await phone.get(CompanyCenter.applyCompanyProgress, { companyId: qianxiu })).data
  const claim = async (userName: string) => {
    const { data } = await phone.get(CompanyCenter.companySmsCode, { phone: another })
    const proof = { phone: another, smsCode, smsId: data.id }
    return phone.post(CompanyCenter.companyAuthenticate, { id: qianxiu, userName, ...proof })
  }
  expect(await state()).toEqual({ id: qianxiu, auditStatus: -1 })
  await claim('驳回')
  expect(await state()).toMatchObject({ auditStatus: 0 })
  expect(await claim('袁岫')).toMatchObject({ code: 400, msg: '该企业正在审核中' })
  expect(await phone.post(CompanyCenter.companySubmit, { id: qianxiu, name: '改名', companyType: '2' })).toMatchObject({
    code: 400,
  })
  vi.runAllTimers()
  expect(await state()).toMatchObject({ auditStatus: 1, message: expect.stringContaining('重新提交') })

  await claim('袁岫')
  vi.runAllTimers()
  expect(await state()).toMatchObject({ auditStatus: 2, legalPersonName: '袁岫' })
  const { data } = await phone.get(CompanyCenter.companyListUser)
  expect(data.records).toMatchObject([{ id: qianxiu, auditStatus: 2 }])
})

test('a name that is no text fails its own call, not the site when the staff looks at it', async () => {
  vi.useFakeTimers({ toFake: ['setTimeout'] })
  vi.spyOn(console, 'error').mockReturnValueOnce()
  const phone = testPhone()
  await phone.signIn()
  const person = { realName: 5, cardNo: '520102198803120000', cardPicPositive: 'a', cardPicReverse: 'b' }
  expect(await phone.post($api.authenticationApply, person)).toMatchObject({ code: 500 })
  vi.runAllTimers()
})

test('a company that settles in joins the library when the staff agrees, then proves itself', async () => {
  vi.useFakeTimers({ toFake: ['setTimeout'] })
  const phone = testPhone()
  await phone.signIn(another)
  const name = '贵阳新垣建设有限公司'
  const { data: sms } = await phone.post(CompanyCenter.sendValidate, new URLSearchParams({ phone: another }))
  const proof = { phone: another, smsCode, smsId: (sms as { id: string }).id }
  await phone.post(CompanyCenter.companySettlein, { name, companyType: '1', contacts: '周德明', ...proof })
  const found = async () => (await phone.post(CompanyCenter.companyList, { companyName: name })).data.total
  expect(await found()).toBe(0)
  vi.runAllTimers()
  expect(await found()).toBe(1)

  const { data } = await phone.get($api.myCompanyList)
  const [{ id, auditStatus }] = data.records as [CompanyVO]
  expect(auditStatus).toBe(-1)
  const pictures = { businessLicense: 'a', legalPersonIdCard: 'b', legalPersonIdCard2: 'c' }
  await phone.post($api.companyAuthenticate, { id, companyName: name, ...pictures })
  vi.runAllTimers()
  expect((await phone.get($api.companyAuditStatus, { companyId: id })).data).toMatchObject({ id, auditStatus: 2 })
})

test('only its owner changes a company, and sees the ID cards of its staff', async () => {
  const [owner, stranger] = [testPhone(), testPhone()]
  stranger.headers.set('x-world', owner.headers.get('x-world')!)
  await owner.signIn()
  await stranger.signIn(another)

  const person = {
    companyId: liyuan,
    name: '何苗',
    certTypeName: '安管人员',
    certNames: 'C类证',
    certNo: '1',
    idCard: '52010',
  }
  expect(await stranger.post(CompanyCenter.tianyanSubmit, person)).toMatchObject({ code: 400 })
  expect(await owner.post(CompanyCenter.tianyanSubmit, person)).toMatchObject({ code: 200 })
  const { data } = await stranger.get(CompanyCenter.tianyanList, { companyId: liyuan })
  const [added] = data.records
  expect(added).toMatchObject({ name: '何苗' })
  expect(added).not.toHaveProperty('idCard')
  expect(await stranger.get(CompanyCenter.tianyanInfo + added!.id)).toMatchObject({ code: 400 })
  expect((await owner.get(CompanyCenter.tianyanInfo + added!.id)).data).toMatchObject({ idCard: '52010' })

  // Into another company, by naming it in the change.
  await owner.post(CompanyCenter.tianyanUpdate, { ...person, id: added!.id, companyId: hezhen })
  expect((await owner.get(CompanyCenter.tianyanInfo + added!.id)).data).toMatchObject({ companyId: liyuan })
  expect(await stranger.post(CompanyCenter.tianyanDel, [added!.id])).toMatchObject({ code: 400 })
  expect(await owner.post(CompanyCenter.tianyanDel, [added!.id])).toMatchObject({ code: 200 })
  expect(await owner.post(CompanyCenter.companySubmit, { id: hezhen, name: '改名', companyType: '2' })).toMatchObject({
    code: 400,
  })
})

test('a message waits for the owner until it is read; nobody else reads it', async () => {
  const [visitor, owner, stranger] = [testPhone(), testPhone(), testPhone()]
  for (const phone of [owner, stranger]) phone.headers.set('x-world', visitor.headers.get('x-world')!)
  await visitor.signIn(another)
  await owner.signIn('13800138002')
  await stranger.signIn('13800138003')

  expect(await visitor.post(CompanyCenter.guestbookSubmit, { companyId: hezhen, message: ' ' })).toMatchObject({
    code: 400,
  })
  await visitor.post(CompanyCenter.guestbookSubmit, { companyId: hezhen, message: '请问有驻场设计吗？' })
  const [waiting] = (await owner.get(CompanyCenter.listCompany)).data
  expect(waiting).toMatchObject({ name: '禾桢建筑设计咨询有限公司', messageNum: 1, lastMessage: '请问有驻场设计吗？' })

  const messageId = waiting!.id
  expect(await stranger.get(CompanyCenter.personToCompanyInfo, { messageId })).toMatchObject({ code: 400 })
  await owner.get(CompanyCenter.personToCompanyInfo, { messageId })
  expect((await owner.get(CompanyCenter.listCompany)).data.find(({ id }) => id === messageId)?.messageNum).toBe(0)
  await owner.post(CompanyCenter.guestbookSubmit, { companyId: hezhen, parentId: messageId, message: '有的。' })
  const { data } = await visitor.get(CompanyCenter.personToCompanyInfo, { messageId })
  expect(data.children).toMatchObject([{ fromName: '禾桢建筑设计咨询有限公司', message: '有的。' }])
})

test('a place in a lecture is taken while sign-up is open', async () => {
  const phone = testPhone()
  await phone.signIn()
  const first = async (status: string) => (await phone.get(CompanyCenter.openList, { status })).data.records[0]!
  const signUp = (clazzId: string) =>
    phone.post(CompanyCenter.enter2, new URLSearchParams({ clazzId, username: '何苗', userPhone: another }))
  const { id, studyNum } = await first('0')
  expect(await signUp(id)).toMatchObject({ code: 200 })
  expect((await phone.get(CompanyCenter.openDetails, { id })).data.studyNum).toBe(studyNum + 1)
  expect(await signUp((await first('2')).id)).toMatchObject({ code: 400, msg: '报名已截止' })
})
