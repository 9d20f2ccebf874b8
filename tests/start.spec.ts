import type { Page } from '@playwright/test'
import { Linter } from 'eslint'
import { firstAccount, smsCode } from '../service/accounts'
import { seedId } from '../service/kit'
import { CompanyCenter } from '../src/api/companyCenter'
import {
  answer,
  enterSmsCode,
  expect,
  holdAnswer,
  idle,
  main,
  older,
  refused,
  returnToApp,
  setStorage,
  signIn,
  test,
  waitUntilIdle,
} from './kit'

test.describe('a new phone', () => {
  test.use({ guideSeen: false })
  test('shows the guide only at the first start', async ({ page }) => {
    await page.goto('/')
    await expect(page.getByRole('heading', { name: '找企业' })).toBeVisible()
    await page.getByRole('button', { name: '跳过' }).first().click()
    await expect(page.getByRole('heading', { name: '精选服务' })).toBeVisible()
    await page.reload()
    await expect(page.getByRole('heading', { name: '精选服务' })).toBeVisible()
  })
})

test('home links to other pages and back', async ({ page }) => {
  await page.goto('/')
  // Prices don't wrap.
  expect((await page.getByText('￥680.00').boundingBox())!.height).toBeLessThan(30)
  await page.getByRole('link', { name: '考试培训' }).click()
  await expect(page).toHaveURL(/#\/pages\/exam\/index$/)
  await page.goBack()
  await expect(page).toHaveURL(/#\/pages\/home\/home$/)
  await page.getByRole('button', { name: '找项目', exact: true }).click()
  await expect(page).toHaveURL(/#\/pages\/project\/project$/)
  await page.getByRole('button', { name: '首页', exact: true }).click()
  await expect(page.getByRole('heading', { name: '精选服务' })).toBeVisible()
})

test('an entry that is tapped before the app is loaded opens above home', async ({ page, baseURL }) => {
  const app = Promise.withResolvers<void>()
  await page.route('**/*.js', async (route) => {
    await app.promise
    await route.fallback()
  })
  await page.goto(`${baseURL}/api/feedback`)
  await page.goto('/', { waitUntil: 'commit' })
  await page.getByRole('link', { name: '考试培训' }).click()
  await page.getByRole('link', { name: '找企业' }).click()
  app.resolve()
  await expect(page.getByRole('navigation', { name: '菜单' })).toContainText('企业库')
  await page.goBack()
  await expect(page.getByRole('heading', { name: '精选服务' })).toBeVisible()
  await page.getByRole('link', { name: '找企业' }).click()
  await expect(page.getByRole('navigation', { name: '菜单' })).toContainText('企业库')
  await page.goBack()
  await expect(page.getByRole('heading', { name: '精选服务' })).toBeVisible()
  await page.goBack()
  await expect(page).toHaveURL(/feedback$/)
})

test('every supported browser can parse the start page', async ({ request }) => {
  const page = await (await request.get('/')).text()
  const scripts = Array.from(page.matchAll(/<script>(.*?)<\/script>/gs), ([, script = '']) => script)
  expect(scripts).toHaveLength(3)
  const faults = scripts.flatMap((script) =>
    new Linter().verify(script, { languageOptions: { ecmaVersion: 5, sourceType: 'script' } }),
  )
  expect(faults).toEqual([])
})

test('a browser that is too old shows what to update', async ({ page }) => {
  await page.addInitScript(() => {
    CSS.supports = () => false
    if (location.search) Object.assign(window, { androidBridge: {} })
  })
  await page.goto('/')
  await expect(page.getByText('请更新浏览器')).toBeVisible()
  await page.goto('/?in=app')
  await expect(page.getByText('请在应用市场更新')).toBeVisible()
  await page.waitForLoadState('networkidle')
  await expect(page.locator('body')).toHaveText(/^\s*手机的网页组件太旧了.*再打开这里。\s*$/)
})

test('an app that failed to load can be reloaded', async ({ page }) => {
  await answer(page, /assets\/index-[^/]+js$/, { lost: true, times: 1 })
  await answer(page, /assets\/index-[^/]+css$/, { lost: true, times: 2 })
  await answer(page, /homeSections-[^/]+js$/, { lost: true, times: 2 })
  await page.goto('/')
  await expect(page.getByRole('link', { name: '找企业' })).toBeVisible()
  await page.getByRole('button', { name: '重新加载' }).click()
  await expect(page.getByRole('heading', { name: '精选服务' })).toBeVisible()
  await expect(page.getByRole('button', { name: '我的' })).toHaveCSS('display', 'flex')
})

test('without a line home shows its entries, and loads the rest on request', async ({ page }) => {
  const banner = page.locator('.banner-swipe')
  await page.clock.install()
  await answer(page, /^\/api\//, { lost: true })
  await page.goto('/')
  await expect(page.getByText('没有加载出来')).toBeVisible()
  await expect(page.getByRole('link', { name: '找企业' })).toBeVisible()
  await expect(banner, 'leaves no empty box').toHaveCount(0)
  await page.unrouteAll()
  await page.getByRole('button', { name: '重新加载' }).click()
  await expect(page.getByRole('heading', { name: '资讯中心' })).toBeVisible()
  await expect(banner.locator('img').first()).toBeVisible()

  await answer(page, '/api/api-org/index/mobile', { lost: true })
  const lost = page.waitForEvent('requestfailed')
  await returnToApp(page, '09:00:00')
  await lost
  await idle(page)
  await expect(page.getByRole('heading', { name: '资讯中心' }), 'stays while loading again fails').toBeVisible()
})

async function signInFromHome(page: Page) {
  await page.goto('/')
  await page.getByRole('button', { name: '发布需求' }).click()
  await page.getByLabel('手机号').fill(firstAccount.phone)
  await page.getByLabel('密码').fill(firstAccount.password)
  await page.getByRole('button', { name: '立即登陆' }).click()
  await expect(page.getByText('登录成功')).toBeVisible()
  await expect(page).toHaveURL(/home\/home$/)
}

test(
  'the middle tab asks visitors to sign in, and the session survives a restart',
  { tag: older },
  async ({ page }) => {
    await signInFromHome(page)
    await page.reload()
    await page.getByRole('button', { name: '发布需求' }).click()
    await expect(page).toHaveURL(/postDemand\/release$/)
  },
)

test('a browser without storage stays signed in until it is closed', async ({ page }) => {
  await page.addInitScript(() =>
    Object.defineProperty(window, 'localStorage', {
      get() {
        throw new DOMException('Access is denied', 'SecurityError')
      },
    }),
  )
  await signInFromHome(page)
  await page.getByRole('button', { name: '发布需求' }).click()
  await expect(page).toHaveURL(/postDemand\/release$/)
})

test('signs in by SMS; a wrong code shows an error and keeps the input', async ({ page }) => {
  await page.goto('/#/pages/loginRegister/loginRegister')
  await page.getByRole('button', { name: '使用手机登陆' }).click()
  await page.getByRole('button', { name: '获取验证码' }).click()
  await expect(page.getByText('手机号格式有误，请输入正确的手机号码！')).toBeVisible()
  await page.getByLabel('手机号').fill(firstAccount.phone)
  await page.getByRole('button', { name: '获取验证码' }).click()
  await expect(page.getByText('短信发送成功，请注意查收')).toBeVisible()
  await page.getByLabel('短信验证码').fill('000000')
  await page.getByRole('button', { name: '立即登陆' }).click()
  await expect(page.getByRole('status')).toContainText('验证码')
  await expect(page.getByLabel('手机号')).toHaveValue(firstAccount.phone)
  await page.getByLabel('短信验证码').fill(smsCode)
  await page.getByRole('button', { name: '立即登陆' }).click()
  await expect(page).toHaveURL(/home\/home$/)
})

test("the login page stays usable after it was covered, and shows the service's error message", async ({ page }) => {
  const token = '/api/user-api/auth/oauth/token'
  await page.clock.install()
  await answer(page, token, { status: 500, body: { msg: '账号已锁定，请一小时后再试' }, times: 1 })
  await page.goto('/#/pages/loginRegister/loginRegister')
  await page.getByLabel('手机号').fill(firstAccount.phone)
  await page.getByLabel('密码').fill(firstAccount.password)
  const button = page.getByRole('button', { name: '立即登陆' })
  await button.click()
  await expect(page.getByText('账号已锁定')).toBeVisible()
  const letGo = await holdAnswer(page, token)
  await button.click()
  await page.getByRole('button', { name: '注册新用户' }).click()
  await expect(page).toHaveURL(/register$/)
  await letGo()
  await page.waitForFunction(() => localStorage.userInfo)
  // The covered page would have opened home by now.
  const busy = page.locator('.van-button--loading')
  await expect.poll(() => page.clock.runFor(1000).then(() => busy.count())).toBe(0)
  await page.getByRole('button', { name: '返回' }).click()
  await button.click()
  await expect(page).toHaveURL(/home\/home$/)
})

test('fast taps register once, and the new user is signed in', async ({ page }) => {
  let sent = 0
  page.on('request', (request) => request.url().endsWith('endpoint/register') && sent++)
  const failToSignIn = await holdAnswer(page, '/api/user-api/auth/oauth/token', { lost: true })
  await page.goto('/#/pages/loginRegister/register')
  await page.getByLabel('手机号').fill('13911112222')
  await enterSmsCode(page)
  await page.getByLabel('密码', { exact: true }).fill('crane_77')
  await page.getByLabel('确认密码').fill('crane_77')
  await page.getByText('勾选同意').click()
  const button = page.getByRole('button', { name: '立即注册' })
  await button.click()
  await expect(page.getByText('恭喜您已完成注册。3秒后将自动登录')).toBeVisible()
  await button.click({ force: true })
  await failToSignIn()
  await expect(page.getByText('网络错误，请重试'), 'only the sign-in had failed').toBeVisible()
  await button.click()
  await expect(page).toHaveURL(/my\/userPage$/)
  expect(sent).toBe(1)
  const kept = await page.evaluate(() => [localStorage.Authorization, localStorage.refreshToken])
  expect(kept.every((token) => token?.length > 10)).toBe(true)
})

test('resets the password and signs in with the new one', async ({ page }) => {
  await page.goto('/#/pages/loginRegister/loginRegister')
  await page.getByRole('button', { name: '忘记密码' }).click()
  await expect(page).toHaveURL(/resetPassword$/)
  await page.getByRole('main').getByLabel('手机号').fill(firstAccount.phone)
  await enterSmsCode(page)
  await page.getByRole('button', { name: '下一步' }).click()
  await page.getByLabel('新密码').fill('tower_99')
  await page.getByLabel('确认密码').fill('tower_9')
  await page.getByRole('button', { name: '确定' }).click()
  await expect(page.getByText('两次输入的密码不一致')).toBeVisible()
  await page.getByLabel('确认密码').fill('tower_99')
  // The service accepts a code only once. It isn't sent again when only the answer was lost.
  await answer(page, '/api/kopt-user/endpoint/pwd_modify', { arrives: true, lost: true, times: 1 })
  await page.getByRole('button', { name: '确定' }).click()
  await expect(page.getByText('密码重置成功!')).toBeVisible()
  await expect(page).toHaveURL(/home\/home$/)
  await page.getByRole('button', { name: '发布需求' }).click()
  await page.getByLabel('手机号').fill(firstAccount.phone)
  await page.getByLabel('密码', { exact: true }).fill('tower_99')
  await page.getByRole('button', { name: '立即登陆' }).click()
  await expect(page.getByText('登录成功')).toBeVisible()
})

test('an expired session asks once, and opens one login page or returns to the page', async ({ page }) => {
  await answer(page, '/api/api-org/index/mobile', refused('请求未授权', 401))
  await answer(page, '/api/qv-api/common/banner', refused('请求未授权', 401))
  const login = page.getByRole('button', { name: '立即登陆' })
  await signIn(page)
  await page.goto('/')
  await expect(page.getByRole('alertdialog', { name: '温馨提示' })).toContainText('登录失效，请重新登录！')
  await page.getByRole('button', { name: '去登录' }).click()
  await expect(login).toHaveCount(1)
  await page.getByRole('button', { name: '返回' }).click()
  await expect(page).toHaveURL(/home\/home$/)
  await page.reload()
  await page.getByRole('button', { name: '再逛会' }).click()
  await expect(page.getByRole('alertdialog')).toHaveCount(0)
  await expect(page).toHaveURL(/home\/home$/)
})

test('whose session can no longer be renewed is asked once, and may go on browsing', async ({ page }) => {
  await answer(page, '/api/user-api/auth/oauth/token', refused('请求未授权', 401))
  await setStorage(page, { Authorization: 'expired' })
  await signIn(page)
  await page.goto('/#/pages/mall/index')
  await page.getByRole('button', { name: '我的' }).last().click()
  await page.getByRole('button', { name: '再逛会' }).click()
  await waitUntilIdle(page)
  await expect(page.getByRole('alertdialog')).toHaveCount(0)
  await expect(page).toHaveURL(/mall\/index$/)
})

test('whoever signs in again is not told again, and finds the list', async ({ page }) => {
  await signIn(page)
  await page.goto('/#/pages/CompanyCenter/mine/module/mineTransfer')
  await page.getByRole('button', { name: '我要转让' }).click()
  await expect(page).toHaveURL(/form/)
  await waitUntilIdle(page)
  const session = await page.evaluate(() => {
    localStorage.removeItem('refreshToken')
    return localStorage.Authorization as string
  })
  await page.route(/\/api\/(?!.*oauth)/, (route) =>
    route.request().headers()['blade-auth'] === `Bearer ${JSON.parse(session)}`
      ? route.fulfill({ json: refused('请求未授权', 401).body })
      : route.fallback(),
  )
  await page.getByRole('button', { name: '返回' }).click()
  await page.getByRole('button', { name: '去登录' }).click()
  await page.getByLabel('手机号').fill(firstAccount.phone)
  await page.getByLabel('密码').fill('wrong_1')
  await page.getByRole('button', { name: '立即登陆' }).click()
  await expect(page.getByText('密码错误')).toBeVisible()
  await waitUntilIdle(page)
  await page.getByLabel('密码').fill(firstAccount.password)
  await page.getByRole('button', { name: '立即登陆' }).click()
  await expect(page.getByRole('heading', { name: '我的转让' })).toBeVisible()
  await expect(page.getByRole('button', { name: '编辑' }).first()).toBeVisible()
})

test('after a night the app goes on without a question, and lists know how old they are', async ({ page }) => {
  await signIn(page)
  await page.clock.install()
  await page.goto('/#/pages/WorkplaceShow/index')
  await expect(page.getByText('12分钟前')).toBeVisible()
  await answer(page, /show\/content\/list/, { ...refused('请求未授权', 401), times: 1 })
  await returnToApp(page, '09:00:00')
  await expect(page.getByText('9小时前').first()).toBeVisible()
  await expect(page.getByText('登录失效')).toHaveCount(0)
})

test('a page that the phone has dropped overnight loads again as that of its user', async ({ page }) => {
  await signIn(page)
  await setStorage(page, { renewedAt: Date.now() - 9 * 3_600_000 })
  const company = { id: '1', name: '游客看到的企业' }
  await answer(page, CompanyCenter.companyDetail, { body: { code: 200, data: company }, times: 1 })
  const renew = await holdAnswer(page, '/api/user-api/auth/oauth/token', { arrives: true })
  await page.goto(`/#/pages/CompanyCenter/enterpriseLibrary/details/enterpriseDetails?id=${seedId('company 0')}`)
  await expect(main(page).getByText(company.name)).toBeVisible()
  await renew()
  await expect(main(page).getByText('贵阳砺垣建设工程有限公司').first()).toBeVisible()
})

test("a late renewal after signing out doesn't sign in again", async ({ page }) => {
  await signIn(page)
  const renew = await holdAnswer(page, '/api/user-api/auth/oauth/token', { arrives: true })
  await page.goto('/#/pages/my/userPage')
  await page.getByRole('button', { name: '退出登录' }).click()
  await expect(page).toHaveURL(/home\/home$/)
  await renew()
  expect(await page.evaluate(() => localStorage.Authorization)).toBeUndefined()
})
