import { answer, expect, holdAnswer, leaveApp, refused, signIn, test } from './kit'

const main = 'main:not([inert])'

test("the browser's back and forward buttons work, and pages keep their scroll position", async ({ page }) => {
  await page.goto('/')
  await page.getByRole('button', { name: '找企业', exact: true }).click()
  const card = page.locator(main).getByRole('article').nth(6)
  await card.scrollIntoViewIfNeeded()
  const place = await page.locator(main).evaluate((layer) => layer.scrollTop)
  await card.getByRole('heading').click()
  await expect(page).toHaveURL(/enterpriseDetails/)
  await page.locator(main).getByRole('button', { name: '工商信息' }).click()
  await expect(page).toHaveURL(/businessInfo/)
  await page.goBack()
  await expect(page).toHaveURL(/enterpriseDetails/)
  await page.goForward()
  await expect(page.locator(main).getByText('经营范围')).toBeVisible()
  await page.goBack()
  await page.goBack()
  await expect(card).toBeInViewport()
  expect(await page.locator(main).evaluate((layer) => layer.scrollTop)).toBe(place)
})

test('tab pages keep their scroll position', async ({ page }) => {
  await page.goto('/#/pages/enterprises/enterprises')
  const card = page.locator(main).getByRole('article').nth(6)
  await card.scrollIntoViewIfNeeded()
  for (const tab of ['首页', '找企业', '首页', '找企业']) await page.locator('.tab-bar').getByText(tab).click()
  await expect(card).toBeInViewport()
})

test('a form that is saved after a reload returns to the page that opened it', async ({ page }) => {
  await signIn(page)
  await page.goto('/#/pages/enterprises/enterprises')
  await page.locator(main).getByRole('article').nth(1).getByRole('heading').click()
  await page.locator(main).getByRole('button', { name: '我要留言' }).click()
  await expect(page).toHaveURL(/leaveMessage/)
  await page.reload()
  await page.locator(main).getByLabel('留言', { exact: true }).fill('请问有合作机会吗？')
  await page.locator(main).getByRole('button', { name: '提交' }).click()
  await page.getByRole('button', { name: '确定' }).click()
  await expect(page).toHaveURL(/enterpriseDetails/)
  await expect(page.locator(main).getByRole('button', { name: '工商信息' })).toBeVisible()
  await page.goBack()
  await expect(page.locator(main).getByRole('searchbox')).toBeVisible()
})

for (const [what, path] of [
  ['page', 'user/accout'],
  ['page that may keep the user', 'personnel/personnel'],
])
  test(`quick steps back from a ${what} count, also while the next one loads after a reload`, async ({ page }) => {
    await signIn(page)
    await page.goto('/')
    for (const next of ['house/bridalChamber/info', path]) await page.goto(`/#/pages/${next}`)
    const code = /house-[^/]+js$/
    const load = await holdAnswer(page, code)
    await leaveApp(page)
    await expect(page.locator(main).getByRole('button').first()).toBeVisible()
    const asked = page.waitForRequest(code)
    await page.goBack()
    await asked
    await page.goBack()
    await load()
    await expect(page.locator(main).getByRole('heading', { name: '精选服务' })).toBeVisible()
    await expect(page).toHaveURL(/home\/home$/)
  })

test('of several addresses entered quickly the last one opens, and going back finds the others', async ({ page }) => {
  await page.goto('/')
  await expect(page.getByRole('heading', { name: '精选服务' })).toBeVisible()
  await page.evaluate(() => {
    location.hash = '#/pages/user/aboutus'
    setTimeout(() => (location.hash = '#/pages/loginRegister/loginRegister'))
  })
  await expect(page.locator(main).getByRole('button', { name: '立即登陆' })).toBeVisible()
  await expect(page).toHaveURL(/loginRegister/)
  await page.goBack()
  await expect(page).toHaveURL(/aboutus/)
  await page.goBack()
  await expect(page.getByRole('heading', { name: '精选服务' })).toBeVisible()
})

test('the house asks once for all that is typed, also on the pages below', async ({ page }) => {
  await signIn(page)
  await page.goto('/#/pages/TalentCenter/postManagement/postRelease')
  const form = page.locator(main)
  const house = form.getByRole('button', { name: '回到首页' })
  await form.getByLabel('职位名称').fill('项目总工')
  await form.getByLabel('岗位职责').click()
  await expect(page).not.toHaveURL(/postRelease/)
  await house.click()
  await page.getByRole('button', { name: '继续填写' }).click()
  await form.getByRole('textbox').fill('夜间浇筑旁站')
  await house.click()
  await page.getByRole('button', { name: '离开' }).click()
  await expect(page).toHaveURL(/home\/home$/)
})

test('words that every object knows are unknown addresses', async ({ page }) => {
  const home = page.locator(main).getByRole('heading', { name: '精选服务' })
  for (const word of Object.getOwnPropertyNames(Object.prototype)) {
    await page.goto('about:blank')
    await page.goto(`/#/${word}`)
    await expect(home, word).toBeVisible()
    await page.goto(`/#/pages/${word}/x`)
    await expect(page, word).toHaveURL(/home\/home$/)
    await expect(home, word).toBeVisible()
  }
})

test('an address entered while the first page is loading opens above it', async ({ page }) => {
  const load = await holdAnswer(page, /CompanyCenter-[^/]+js$/)
  await page.goto('/#/pages/CompanyCenter/index')
  await page.evaluate(() => (location.hash = '#/pages/user/aboutus'))
  await load()
  await expect(page.locator(main).getByRole('heading', { name: '关于我们' })).toBeVisible()
  await expect(page).toHaveURL(/aboutus$/)
  await page.goBack()
  await expect(page).toHaveURL(/CompanyCenter\/index$/)
  await expect(page.locator(main).getByRole('heading', { name: '企业中心' })).toBeVisible()
})

test('a page whose script failed to load opens at the second tap', async ({ page }) => {
  const code = /CompanyCenter-[^/]+js$/
  await page.route(code, (route) => route.abort())
  await page.goto('/')
  const centre = page.getByRole('button', { name: '建筑资质' })
  await centre.click()
  await expect(page.getByText('网络不通，页面没有打开')).toBeVisible()
  await expect(page).toHaveURL(/home\/home/)
  await page.unroute(code)
  await centre.click()
  await expect(page).toHaveURL(/CompanyCenter/)
})

test('a visitor whose login page failed to load can tap "我的" again', async ({ page }) => {
  const code = /loginRegister-[^/]+js$/
  await page.route(code, (route) => route.abort())
  await page.goto('/')
  const mine = page.getByRole('button', { name: '我的', exact: true })
  await mine.click()
  await expect(page.getByText('网络不通，页面没有打开')).toBeVisible()
  await expect(page).toHaveURL(/home\/home$/)
  await page.unroute(code)
  await mine.click()
  await expect(page).toHaveURL(/loginRegister\?type=yes$/)
})

test('after a release a browser that is still open offers to reload the app, and keeps what was typed', async ({
  page,
}) => {
  await page.goto('/#/pages/loginRegister/register')
  const phone = page.getByLabel('手机号')
  await phone.fill('13911112222')
  const code = /\/user-[^/]+js$/
  await page.route(code, (route) => route.fulfill({ status: 404 }))
  await page.route('/', (route) => route.fulfill({ body: '<script src="/assets/index-next.js"></script>' }), {
    times: 1,
  })
  const agreement = page.getByText('《用户服务协议》')
  await agreement.click()
  await expect(page.getByRole('alertdialog')).toContainText('应用已更新')
  await page.unroute(code)
  await page.getByRole('button', { name: '重新打开' }).click()
  await expect(phone).toHaveValue('13911112222')
  await agreement.click()
  await expect(page).toHaveURL(/serviceAgreement/)
})

test('going back closes a dialog before the page; opening another address closes the dialog, too', async ({ page }) => {
  await answer(page, '/api/org/company/detail', refused('', 401))
  await page.goto('/')
  await page.getByRole('button', { name: '找企业', exact: true }).click()
  await page.getByRole('article').first().getByRole('heading').click()
  const dialog = page.getByRole('alertdialog', { name: '温馨提示' })
  await expect(dialog).toBeVisible()
  await page.goBack()
  await expect(dialog).toHaveCount(0)
  await expect(page).toHaveURL(/enterpriseDetails/)

  await page.reload()
  await expect(dialog).toBeVisible()
  await page.goto('/#/pages/user/aboutus')
  await expect(page.locator(main).getByRole('heading', { name: '关于我们' })).toBeVisible()
  await expect(dialog).toHaveCount(0)
})
