import type { Page } from '@playwright/test'
import { firstAccount } from '../service/accounts'
import { seedId } from '../service/kit'
import {
  answer,
  callService,
  expect,
  setStorage,
  main,
  otherWindow,
  refused,
  returnToApp,
  expireSession,
  signIn,
  test,
} from './kit'

const ranOut = refused('请求未授权', 401)

async function enter(page: Page, phone: string) {
  await page.getByLabel('手机号').fill(phone)
  await page.getByLabel('密码').fill(firstAccount.password)
  await page.getByRole('button', { name: '立即登陆' }).click()
  await expect(page.getByRole('button', { name: '立即登陆' })).toBeHidden()
}
/** Signs in from the question of an expired session, and returns to the page. */
async function signInAgain(page: Page, phone: string) {
  await page.getByRole('button', { name: '去登录' }).click()
  await enter(page, phone)
}

for (const [who, phone, name] of [
  ['the same person finds what was typed', firstAccount.phone, '老罗'],
  ['another person finds the own record', '13800138001', '周德明'],
] as const)
  test(`after the session expired ${who}, and saves that`, async ({ page }) => {
    await signIn(page)
    await expireSession(page, '/api/kopt-user/endpoint/modify')
    await page.goto('/#/pages/my/userInfo/index')
    const nickname = page.getByRole('main').getByLabel('昵称')
    await expect(nickname).toHaveValue('罗建国')
    await nickname.fill('老罗')
    await page.getByRole('button', { name: '保存' }).click()
    await signInAgain(page, phone)
    await expect(nickname).toHaveValue(name)
    const sent = page.waitForRequest('**/endpoint/modify')
    await page.getByRole('button', { name: '保存' }).click()
    expect((await sent).postDataJSON()).toMatchObject({ name, phone })
  })

test("another user neither sees the previous user's input nor acts for that user's company", async ({ page }) => {
  const text = page.getByRole('main').getByRole('textbox')
  await signIn(page)
  await setStorage(page, { auditCompany: { id: seedId('company 5') } })
  await page.goto('/#/pages/TalentCenter/user/agResume')
  await page.getByRole('button', { name: '编辑个人优势' }).click()
  await expect(text).toHaveValue(/^带过三个总包项目/)
  await expireSession(page, '/api/api-user/resume02/update')
  await page.getByRole('button', { name: '保存' }).click()
  await signInAgain(page, '13800138001')
  await expect(text).toHaveValue(/^吊得稳/)
  expect(await page.evaluate(() => localStorage.auditCompany)).toBe('{}')
  await page.getByRole('button', { name: '保存' }).click()
  await expect(page.getByText('编辑成功！')).toBeVisible()
})

test('a page whose session expired reloads after signing in', async ({ page }) => {
  await signIn(page)
  await expireSession(page, '/api/org-api/company/list')
  await page.goto('/#/pages/CompanyCenter/mine/module/mineCompany')
  await signInAgain(page, firstAccount.phone)
  await expect(page.getByText('贵阳砺垣建设工程有限公司')).toBeVisible()
})

test('a recruiter whose session expired continues for the same company', async ({ page }) => {
  await signIn(page)
  await setStorage(page, { auditCompany: { id: seedId('company 5') } })
  await expireSession(page, '/api/recruit-api/post/mine-post')
  await page.goto('/#/pages/TalentCenter/postManagement/postManager')
  await signInAgain(page, firstAccount.phone)
  await expect(page.getByText('二氧化碳保护焊焊工')).toBeVisible()
})

test("when another user signs in, all open pages show that user's data", async ({ page }) => {
  const shown = page.getByRole('main')
  await signIn(page)
  await page.goto('/#/pages/TalentCenter/index?type=我的')
  await expect(shown).toContainText('罗建国')
  await page.goto('/#/pages/ProjectCenter/personalCenter/agMyDemand')
  await expect(shown).toContainText('山地边坡测量放线')
  await expireSession(page, '/api/kopt-user/endpoint/modify')
  await page.goto('/#/pages/my/userInfo/index')
  await expect(shown.getByLabel('昵称')).toHaveValue('罗建国')
  await page.getByRole('button', { name: '保存' }).click()
  await signInAgain(page, '13800138001')
  await expect(shown.getByLabel('昵称')).toHaveValue('周德明')
  await page.goBack()
  await expect(shown).toContainText('住宅楼土建结算审核')
  await expect(shown).not.toContainText('山地边坡测量放线')
  await page.goBack()
  await expect(shown).toContainText('周德明')
})

test("when another user signs in in a second tab, both tabs show only that user's data", async ({ page }) => {
  const nickname = page.getByRole('main').getByLabel('昵称')
  await signIn(page)
  await page.goto('/#/pages/my/userInfo/index')
  await expect(nickname).toHaveValue('罗建国')
  const second = await otherWindow(page)
  await second.goto('/#/pages/loginRegister/loginRegister')
  await enter(second, '13800138001')
  await second.close()
  await expect(page.getByRole('heading', { name: '精选服务' })).toBeVisible()
  await page.goto('/#/pages/my/userInfo/index')
  await expect(nickname).toHaveValue('周德明')
})

test('signing in or out in one tab also does so in the other, which stays usable', async ({ page }) => {
  await page.goto('/#/pages/mall/index')
  await page.getByRole('button', { name: '我的' }).click()
  await expect(page).toHaveURL(/loginRegister$/)
  const second = await otherWindow(page)
  await second.goto('/#/pages/loginRegister/loginRegister')
  await enter(second, firstAccount.phone)
  await expect(page).toHaveURL(/mall\/index$/)
  await page.getByRole('button', { name: '我的' }).click()
  await expect(main(page)).toContainText('罗建国')
  await second.goto('/#/pages/my/setting')
  await second.getByRole('button', { name: '退出登录' }).click()
  await expect(main(page)).toContainText('登录/注册')
})

test('what a user has ordered on another phone is no longer in the cart when the app is opened again', async ({
  page,
}) => {
  await signIn(page)
  await page.goto('/#/pages/mall/index?type=购物车')
  await expect(main(page)).toContainText('ABS 安全帽')
  const rows: { id: string }[] = await callService(page, '/api/mall-api/cart/list', {})
  const ids = rows.map(({ id }) => id)
  await callService(page, '/api/mall-api/cart/remove', ids)
  await returnToApp(page)
  await expect(main(page)).toContainText('购物车里还没有商品')
})

test("a visitor's input is kept after signing in", async ({ page }) => {
  await page.goto('/#/pages/CompanyCenter/enterpriseLibrary/module/leaveMessage?companyId=1')
  const text = page.getByRole('main').getByRole('textbox').last()
  await text.fill('塔吊什么时候进场？')
  await answer(page, '/api/api-org/online/message', { ...ranOut, times: 1 })
  await page.getByRole('button', { name: '提交' }).click()
  await signInAgain(page, firstAccount.phone)
  await expect(text).toHaveValue('塔吊什么时候进场？')
})

test('the code for a payment password goes to the user who is signed in by then', async ({ page }) => {
  const asked = page.getByText('短信验证码', { exact: false }).first()
  const getCode = page.getByRole('button', { name: '获取验证码' })
  await page.goto('/#/pages/user/PaymentForget')
  await expect(asked).toHaveText('请输入*****短信验证码')
  await getCode.click()
  await enter(page, firstAccount.phone)
  await expect(asked).toHaveText('请输入138****8000短信验证码')
  await expireSession(page, '/api/kopt-user/endpoint/send-login')
  await getCode.click()
  await signInAgain(page, '13800138001')
  await expect(asked).toHaveText('请输入138****8001短信验证码')
  const sent = page.waitForRequest('**/send-login')
  await getCode.click()
  expect((await sent).postData()).toBe('phone=13800138001')
})

test('"去登录" above the login page closes only the page on top', async ({ page }) => {
  await page.goto('/#/pages/loginRegister/loginRegister')
  await page.getByRole('button', { name: '注册新用户' }).click()
  await expect(page).toHaveURL(/register$/)
  await answer(page, '/api/kopt-user/endpoint/send-register', ranOut)
  await page.getByRole('textbox', { name: '手机号' }).fill('13911112222')
  await page.getByRole('button', { name: '获取验证码' }).click()
  await page.getByRole('button', { name: '去登录' }).click()
  await expect(page).toHaveURL(/loginRegister$/)
  await expect(page.getByRole('button', { name: '立即登陆' })).toBeVisible()
})
