import { seedId } from '../service/kit'
import { thisYear } from '../src/utils/chinaTime'
import { answer, expect, holdAnswer, setStorage, otherPhone, refused, waitUntilIdle, signIn, test } from './kit'

const seekersRecords = '/#/pages/TalentCenter/recruitmentManagement/index?index=2'
const companysRecords = '/#/pages/TalentCenter/postManagement/index?index=1'
const interviewPage = (place: number, type: string) =>
  `/#/pages/TalentCenter/interviewManagement/detail?id=${seedId(`interview ${place}`)}&type=${type}`
const invitationOf = (person: object) =>
  `/#/pages/TalentCenter/interviewManagement/interviewInvitation?data=${encodeURIComponent(JSON.stringify(person))}`

const auditCompany = { id: seedId('company 0'), name: '贵阳砺垣建设工程有限公司' }
const craneDriver = { phone: '13800138001', name: '周德明' }
const person = { resumeId: seedId('talent 1'), userName: craneDriver.name }
const log = '/api/qv-api/talent-center/save-log'

test("applicant and company see each other's steps from the CV to the interview", async ({ page, browser }) => {
  const phone = await otherPhone(browser, craneDriver.phone)
  const seeker = phone.getByRole('main')
  await phone.goto(`/#/pages/TalentCenter/position/positionDetile?id=${seedId('post 6')}`)
  await answer(phone, '/api/qv-api/talent-center/send', { ...refused('该职位已停止招聘'), times: 1 })
  await seeker.getByRole('button', { name: '投简历' }).click()
  await expect(phone.getByText('该职位已停止招聘')).toBeVisible()
  await seeker.getByRole('button', { name: '投简历' }).click()
  await expect(phone.getByText('简历已投递，请耐心等候回复哦~')).toBeVisible()
  await phone.goto(seekersRecords)
  await expect(seeker.getByText('还没有收到面试邀请')).toBeVisible()
  await seeker.getByRole('tab', { name: '投递过' }).click()
  await expect(seeker.getByRole('button', { name: '资料员' })).toBeVisible()

  const company = page.getByRole('main')
  await signIn(page)
  await setStorage(page, { auditCompany })
  await page.goto(companysRecords)
  await company.getByRole('tab', { name: '收到简历' }).click()
  await company.getByRole('button', { name: craneDriver.name }).click()
  await company.getByRole('button', { name: '面试邀请' }).click()
  await company.getByRole('button', { name: '发出面试邀请' }).click()
  await expect(page.getByText('请选择面试职位')).toBeVisible()
  await company.getByRole('textbox', { name: '面试职位' }).click()
  await page.getByRole('button', { name: '资料员' }).click()
  await company.getByRole('textbox', { name: '面试时间' }).click()
  await page.getByRole('button', { name: '确定' }).click()
  // The earliest choice is the current minute. A minute later it is over, whatever the second is now.
  await page.evaluate(() => {
    const { now } = Date
    Date.now = () => now() + 60_000
  })
  await company.getByRole('button', { name: '发出面试邀请' }).click()
  await expect(page.getByText('面试时间已经过了，请重新选择')).toBeVisible()
  await company.getByRole('textbox', { name: '面试时间' }).click()
  await page.getByRole('button', { name: `${thisYear() + 1}年` }).click()
  await page.getByRole('button', { name: '确定' }).click()
  await company.getByRole('textbox', { name: '备注' }).fill('请带上操作证')
  await answer(page, '/api/qv-api/talent-center/save', { ...refused('服务维护中'), times: 1 })
  await company.getByRole('button', { name: '发出面试邀请' }).click()
  await expect(page.getByText('服务维护中')).toBeVisible()
  await company.getByRole('button', { name: '发出面试邀请' }).click()
  await expect(page.getByText('面试邀请成功！请等待人才反馈')).toBeVisible()
  await expect(company.getByRole('heading', { name: craneDriver.name })).toBeVisible()

  const invitation = seeker.getByRole('button', { name: auditCompany.name })
  await seeker.getByRole('tab', { name: '我的面试' }).click()
  await expect(invitation).toContainText('资料员·5-8K')
  await invitation.click()
  await expect(seeker.getByText('请带上操作证')).toBeVisible()
  await seeker.getByRole('button', { name: '接受面试' }).click()
  await expect(seeker.getByRole('heading', { name: '待面试' })).toBeVisible()
  await phone.goBack()
  await expect(invitation).toContainText('待面试')

  await page.goBack()
  await company.getByRole('tab', { name: '面试邀请' }).click()
  await company.getByRole('button', { name: craneDriver.name }).click()
  await expect(company.getByRole('listitem')).toHaveText([/接受面试.*待面试/, /发出面试邀请/])

  await invitation.click()
  await seeker.getByRole('button', { name: '已面试' }).click()
  await expect(seeker.getByRole('heading', { name: '已面试' })).toBeVisible()
  await expect(seeker.getByRole('button', { name: '已面试' })).toHaveCount(0)
})

test('without a person there is no invitation to send', async ({ page }) => {
  await signIn(page)
  await page.goto(invitationOf(person).split('?')[0]!)
  await expect(page.getByText('请从人才的简历里邀请面试')).toBeVisible()
  await expect(page.getByRole('button', { name: '发出面试邀请' })).toHaveCount(0)
})

test("an invitation isn't sent twice when the answer was lost", async ({ page }) => {
  const main = page.getByRole('main')
  const sent: string[] = []
  page.on(
    'request',
    (request) => request.method() === 'POST' && request.url().endsWith('/save') && sent.push(request.url()),
  )
  await signIn(page)
  await setStorage(page, { auditCompany })
  await answer(page, '/api/qv-api/talent-center/select-post', { lost: true, times: 1 })
  await answer(page, '/api/qv-api/talent-center/save', { arrives: true, lost: true, times: 1 })
  await page.goto(invitationOf(person))
  await main.getByRole('textbox', { name: '面试职位' }).click()
  await page.getByRole('button', { name: '重新加载' }).click()
  await page.getByRole('button', { name: '项目经理' }).click()
  const invite = main.getByRole('button', { name: '发出面试邀请' })
  await invite.click()
  await expect(page.getByText('面试邀请成功！请等待人才反馈')).toBeVisible()
  expect(sent).toHaveLength(1)
})

test('after a lost or failed request the current state of the interview shows', async ({ page }) => {
  const main = page.getByRole('main')
  await signIn(page)
  await page.goto(interviewPage(0, 'user'))
  const refuse = await holdAnswer(page, log, refused('服务维护中'))
  await main.getByRole('button', { name: '不适合' }).click()
  const accept = main.getByRole('button', { name: '接受面试' })
  await expect(accept).toHaveClass(/van-button--loading/)
  await expect(accept.locator('.van-loading'), 'it is not what has been tapped').toBeHidden()
  await refuse()
  await expect(page.getByText('服务维护中')).toBeVisible()
  await waitUntilIdle(page)
  await answer(page, log, { arrives: true, lost: true, times: 1 })
  await accept.click()
  await expect(main.getByRole('heading', { name: '待面试' })).toBeVisible()
  await expect(main.getByRole('button', { name: /面试/ })).toHaveText(['已面试'])
  await expect(page.getByText('请重试'), 'trying again would end the interview').toBeHidden()
})

test("an expired invitation can't be accepted, and only the applicant can respond", async ({ page }) => {
  const main = page.getByRole('main')
  await signIn(page)
  for (const [place, type, buttons] of [
    [2, 'user', []],
    [1, 'user', ['已面试']],
    [1, 'company', []],
  ] as const) {
    await page.goto(interviewPage(place, type))
    await expect(main.getByRole('heading', { name: '已过面试时间' })).toBeVisible()
    await expect(main.getByRole('button', { name: /面试|不适合/ })).toHaveText([...buttons])
  }
  await page.goto(interviewPage(0, 'user'))
  await main.getByRole('button', { name: '不适合' }).click()
  await expect(main.getByRole('heading', { name: '已拒绝' })).toBeVisible()
})
