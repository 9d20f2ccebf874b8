import type { Page } from '@playwright/test'
import { firstAccount, smsCode } from '../service/accounts'
import { answer, expect, setStorage, main, signIn, tap, test } from './kit'

const stored = (page: Page) =>
  page.evaluate(() =>
    ['Authorization', 'refreshToken', 'userInfo', 'tokenTIMuserInfo'].filter((key) => localStorage[key]),
  )

async function typeDigits(page: Page, digits: string) {
  for (const digit of digits) await page.getByRole('button', { name: digit, exact: true }).tap()
}
async function enterWith(page: Page, password: string, phone = firstAccount.phone) {
  await expect(page).toHaveURL(/loginRegister\/loginRegister/)
  await main(page).getByLabel('手机号').fill(phone)
  await main(page).getByLabel('密码', { exact: true }).fill(password)
  await tap(page, '立即登陆')
}

test('"我的" shows the user, opens a centre\'s own page, and signs out completely', async ({ page }) => {
  await signIn(page)
  await page.goto('/#/pages/my/userPage')
  await expect(page.getByRole('heading', { name: '罗建国' })).toBeVisible()
  // The page's margins override Vant's, even when it is the first page.
  expect((await main(page).getByRole('button', { name: '退出登录' }).boundingBox())!.x).toBeGreaterThan(9)
  await tap(page, '技术中心')
  await expect(main(page).getByText('还没有买过文档')).toBeVisible()
  await tap(page, '返回')
  await tap(page, '退出登录')
  await expect(page).toHaveURL(/home\/home$/)
  expect(await stored(page)).toEqual([])
  await page.getByRole('button', { name: '我的', exact: true }).click()
  await expect(page).toHaveURL(/loginRegister\?type=yes$/)
  await page.goBack()
  await expect(page).toHaveURL(/home\/home$/)
})

test('after a centre failed to load, the next one opens at its first tab', async ({ page, context }) => {
  await signIn(page)
  await page.goto('/#/pages/my/userPage')
  await expect(page.getByRole('heading', { name: '罗建国' })).toBeVisible()
  await context.setOffline(true)
  await tap(page, '企业中心')
  await expect(page.getByText('网络不通，页面没有打开')).toBeVisible()
  await context.setOffline(false)
  await page.goto('/#/pages/ProjectCenter/index')
  await expect(main(page).getByRole('heading', { name: '建筑工程众包服务平台' })).toBeVisible()
})

test("the technology centre shows the user's real name", async ({ page }) => {
  await setStorage(page, { userInfo: { userId: '1', name: '老罗', real_name: '罗建国' }, type: 'center' })
  await signIn(page)
  await page.goto('/#/pages/TechnologyCenter/newIndex')
  await expect(main(page).getByRole('heading', { name: '罗建国' })).toBeVisible()
})

test('users change their name, picture and profile; a rejected nickname is not applied', async ({ page }) => {
  await signIn(page)
  await page.goto('/#/pages/my/personal-info')
  await answer(page, '/api/kopt-user/endpoint/modify', { body: { code: 400, msg: '昵称含有敏感词' }, times: 1 })
  await main(page).getByText('昵称').click()
  const name = page.getByPlaceholder('请输入昵称')
  await name.fill('塔上老周')
  await tap(page, '保存')
  await expect(page.getByText('昵称含有敏感词')).toBeVisible()
  await expect(name).toHaveValue('塔上老周')
  await expect(main(page).getByText('罗建国')).toBeVisible()
  await tap(page, '保存')
  await expect(main(page).getByText('塔上老周')).toBeVisible()

  const chooser = page.waitForEvent('filechooser')
  await main(page).getByText('个性头像').click()
  await (await chooser).setFiles('public/static/seed/face-b.jpg')
  await tap(page, '使用')
  await expect(main(page).locator('img[src*="/api/"]')).toBeVisible()

  // A profile that failed to load can't be saved.
  await answer(page, '/api/kopt-user/endpoint/talent-detail', { lost: true, times: 1 })
  await page.goto('/#/pages/my/userInfo/index')
  await expect(main(page).getByRole('button')).toHaveText(['', '', '重新加载'])
  await tap(page, '重新加载')
  await main(page).getByLabel('个性签名').fill('二十年工地，从没误过工期')
  // The selected option can't be cleared.
  await tap(page, '男')
  await expect(main(page).getByRole('button', { name: '男' })).toHaveAttribute('aria-pressed', 'true')
  await tap(page, '展开更多')
  await main(page).getByText('持有证书 (选填)').click()
  await main(page).getByText('二级建造师').hover()
  await page.mouse.wheel(0, 500)
  await expect(main(page).getByRole('tab', { selected: true })).toHaveText('注册造价工程师')
  await main(page).getByText('二级造价工程师').click()
  await main(page).getByRole('tab', { name: '注册建造师' }).click()
  await main(page).getByText('二级建造师').click()
  await tap(page, '确定')
  await expect(main(page).getByLabel('持有证书')).toHaveValue('二级建造师,二级造价工程师')
  await main(page).getByLabel('从业年份').click()
  await main(page).getByText('2009', { exact: true }).click()
  await tap(page, '确定')
  await expect(main(page).getByRole('textbox', { name: '从业年份' })).toHaveValue('2009')
  await tap(page, '保存')
  await expect(page.getByText('保存成功！')).toBeVisible()
  await page.reload()
  const motto = main(page).getByLabel('个性签名')
  await expect(motto).toHaveValue('二十年工地，从没误过工期')

  // Leaving while the form is being saved asks first, but the question disappears when it was saved.
  await answer(page, '/api/kopt-user/endpoint/modify', { late: 500, times: 1 })
  await motto.fill('安全第一')
  await tap(page, '保存')
  await tap(page, '返回')
  await expect(page.getByRole('alertdialog')).toBeVisible()
  await expect(page).toHaveURL(/personal-info$/)
  await expect(page.getByRole('alertdialog')).toBeHidden()
})

test('users change their phone number and password, and sign in with them', async ({ page }) => {
  await signIn(page)
  await page.goto('/#/pages/user/updatePhone')
  await tap(page, '获取验证码')
  await expect(main(page).getByText('s重新获取')).toBeVisible()
  await main(page).getByLabel('短信验证码').fill(smsCode)
  await tap(page, '下一步')
  const number = main(page).getByLabel('新手机号验证')
  await number.fill('13700001112')
  await tap(page, '获取验证码')
  await expect(main(page).getByText('s重新获取')).toBeVisible()
  await main(page).getByLabel('短信验证码').fill(smsCode)
  // The code was sent to the mistyped number.
  await number.fill('13700001111')
  await tap(page, '完成')
  await expect(page.getByText('短信验证码错误或已失效')).toBeVisible()
  await tap(page, '获取验证码')
  await expect(main(page).getByText('s重新获取')).toBeVisible()
  // The number is changed, but loading the profile failed. The second tap only does that.
  await answer(page, '/api/kopt-user/endpoint/talent-detail', { lost: true, times: 1 })
  await tap(page, '完成')
  await expect(page.getByText('网络错误，请重试')).toBeVisible()
  await tap(page, '完成')
  await expect(page).toHaveURL(/my\/userPage$/)

  await page.goto('/#/pages/user/updatePassword')
  await tap(page, '获取验证码')
  await expect(main(page).getByText('s重新获取')).toBeVisible()
  await main(page).getByLabel('短信验证码').fill(smsCode)
  await main(page).getByLabel('新密码').fill('beton_42')
  await tap(page, '确定')
  await expect(page).toHaveURL(/user\/accout$/)

  await page.goto('/#/pages/my/setting')
  await tap(page, '退出登录')
  await enterWith(page, 'beton_42', '13700001111')
  await expect(page.getByText('登录成功')).toBeVisible()
})

test('registering and changing the number succeed at the next try when the answer was lost', async ({ page }) => {
  const [phone, next] = ['13700002222', '13700003333']
  const prove = async () => {
    await tap(page, '获取验证码')
    await main(page).getByLabel('短信验证码').fill(smsCode)
    await expect(main(page).getByText(/秒后重试|重新获取/)).toBeVisible()
  }
  const lose = (path: string) => answer(page, path, { arrives: true, lost: true, times: 1 })
  await lose('/api/kopt-user/endpoint/register')
  await lose('/api/kopt-user/endpoint/send-BindPhone')
  await page.goto('/#/pages/loginRegister/register')
  await main(page).getByLabel('手机号').fill(phone)
  await prove()
  await main(page).getByLabel('密码', { exact: true }).fill('beton_42')
  await main(page).getByLabel('确认密码').fill('beton_42')
  await main(page).getByText('勾选同意').click()
  await tap(page, '立即注册')
  await expect(page).toHaveURL(/my\/userPage$/, { timeout: 10_000 })

  await page.goto('/#/pages/user/updatePhone')
  await prove()
  await tap(page, '下一步')
  await main(page).getByLabel('新手机号验证').fill(next)
  await prove()
  await tap(page, '完成')
  await expect(page).toHaveURL(/my\/userPage$/)
  expect(await page.evaluate(() => localStorage.userInfo)).toContain(next)
})

test('deleting an account removes everything from the phone', async ({ page }) => {
  await signIn(page)
  await page.goto('/#/pages/user/accout')
  await main(page).getByText('注销账号').click()
  await page.getByRole('button', { name: '注销', exact: true }).click()
  await enterWith(page, firstAccount.password)
  await expect(page.getByText('该手机号未注册')).toBeVisible()
  expect(await stored(page)).toEqual([])
})

test('buying a document: recharge, set a payment password, correct a wrong one, download', async ({ page }) => {
  await signIn(page)
  await page.goto('/#/pages/TechnologyCenter/newIndex')
  const title = '塔式起重机安装拆卸方案'
  const row = main(page).getByRole('article').filter({ hasText: title }).first()
  await row.getByRole('button', { name: '购买' }).click()
  const sheet = main(page).getByRole('dialog', { name: '订单支付' })
  await expect(sheet).toContainText('18.00')
  await sheet.getByRole('button', { name: '钱包余额不足，请充值' }).click()

  await expect(page).toHaveURL(/wallet\/recharge$/)
  await main(page).getByText('微信').click()
  await tap(page, '充值 ￥50')
  await page.getByRole('button', { name: '取消' }).click()
  await expect(page).toHaveURL(/wallet\/recharge$/)
  await tap(page, '充值 ￥50')
  await page.getByRole('button', { name: '成功' }).click()
  await expect(page).toHaveURL(/wallet\/history$/)
  await tap(page, '返回')

  await sheet.getByRole('button', { name: '立即支付' }).click()
  await typeDigits(page, '123456')
  await main(page).getByRole('button', { name: '立即设置' }).click()
  await expect(page).toHaveURL(/PaymentForget$/)
  await tap(page, '获取验证码')
  await main(page).getByLabel('短信验证码').fill(smsCode)
  await tap(page, '下一步')
  await main(page).getByLabel('设置密码').fill('246810')
  await tap(page, '确认')

  await sheet.getByRole('button', { name: '立即支付' }).click()
  await typeDigits(page, '111111')
  await main(page).getByRole('button', { name: '重新输入' }).click()
  await typeDigits(page, '246810')
  await expect(page.getByText('支付成功')).toBeVisible()
  await expect(row.getByRole('button', { name: '下载', exact: true })).toBeVisible()

  const saved = page.waitForEvent('download')
  await row.getByRole('button', { name: '下载', exact: true }).click()
  await expect(page.getByText('下载成功')).toBeVisible()
  expect((await saved).suggestedFilename()).toContain(title)
  await expect(row).toContainText('下载：575次')
  await page.reload()
  await page.getByRole('button', { name: '我的', exact: true }).click()
  await main(page).getByRole('tab', { name: '我的下载' }).click()
  await main(page).getByText(title).click()
  await expect(main(page).getByRole('dialog', { name: title.slice(0, 5) })).toBeVisible()
})

test("an answer from before a recharge doesn't replace the new balance", async ({ page }) => {
  await signIn(page)
  const path = '/api/base/manager/money/detail'
  const balance = (total: number) => ({ body: { code: 200, data: { total, pwd: true } } })
  await answer(page, path, balance(5000))
  await answer(page, path, { ...balance(0), late: 3000, times: 1 })
  await page.goto('/#/pages/my/wallet/balance')
  const late = page.waitForResponse(
    async (response) => response.url().endsWith(path) && !(await response.json()).data.total,
  )
  await tap(page, '充值')
  await expect(page).toHaveURL(/recharge$/)
  await tap(page, '返回')
  await expect(main(page).getByText('50.00')).toBeVisible()
  await late
  await expect(main(page).getByText('50.00')).toBeVisible()
})

test('signing in before a purchase shows what the user already owns', async ({ page }) => {
  await page.goto('/#/pages/TechnologyCenter/newIndex')
  const row = main(page).getByRole('article').filter({ hasText: '塔式起重机安装拆卸方案' })
  await row.getByRole('button', { name: '购买' }).click()
  const bought = { id: '1', contentId: '2', title: '塔式起重机安装拆卸方案', price: 18, payed: true }
  await answer(page, '/api/cms/library/page', { body: { code: 200, data: { records: [bought] } }, times: 1 })
  await enterWith(page, firstAccount.password)
  await expect(row.getByRole('button', { name: '下载', exact: true })).toBeVisible()
})

test('a late answer never makes the password for one document pay for another', async ({ page }) => {
  await signIn(page)
  await answer(page, '/api/base/manager/money/detail', { body: { code: 200, data: { total: 5000, pwd: true } } })
  await answer(page, '/api/cms/library/pay', { late: 1500, times: 1 })
  await page.goto('/#/pages/TechnologyCenter/newIndex')
  const buy = main(page).getByRole('button', { name: '购买' })
  const pay = main(page).getByRole('button', { name: '立即支付' })
  await buy.first().click()
  const late = page.waitForResponse(/library\/pay/)
  await pay.click()
  await tap(page, '关闭')
  await buy.last().click()
  await late
  await expect(pay).toBeVisible()
})

test('scrolling loads more results of the last search, not of unsent input', async ({ page }) => {
  await page.goto('/#/pages/TechnologyCenter/newIndex')
  const rows = main(page).getByRole('article')
  await expect(rows.first()).toBeVisible()
  await main(page).getByPlaceholder('请输入文本').fill('塔式')
  await rows.last().scrollIntoViewIfNeeded()
  await expect(rows.filter({ hasText: '安全文明施工标准化图册' }).first()).toBeVisible()
  await main(page).getByText('搜索', { exact: true }).click()
  await expect(rows).toHaveCount(3)
  await main(page).getByText('文库分类').click()
  await main(page).getByText('技术交底').first().click()
  await main(page).getByText('模板工程').click()
  await expect(main(page).getByText('没有找到文档')).toBeVisible()
  await main(page).getByPlaceholder('请输入文本').fill('')
  await main(page).getByText('搜索', { exact: true }).click()
  await expect(rows).toHaveCount(1)
})

test('a paid in-app purchase is credited before the user can buy another one', async ({ page }) => {
  await signIn(page)
  await page.goto('/?platform=ios#/pages/my/wallet/recharge')
  const check = '/api/api-base/apple/recharge'
  await answer(page, check, { lost: true })
  await main(page).getByText('30.00').click()
  await page.getByRole('button', { name: '成功' }).click()
  for (const next of [() => main(page).getByText('30.00').click(), () => page.reload()]) {
    await page.getByRole('button', { name: '知道了' }).click()
    await next()
    await expect(page.getByText('不必重新付款')).toBeVisible()
  }
  await page.unrouteAll()
  await page.getByRole('button', { name: '知道了' }).click()
  await main(page).getByText('30.00').click()
  await expect(page.getByText('上次的充值已到账')).toBeVisible()
  await main(page).getByText('6.00', { exact: true }).click()
  await page.getByRole('button', { name: '取消' }).click()
  await expect(page.getByText('充值失败,请重试')).toBeVisible()
  await page.getByRole('button', { name: '确定' }).click()
  await main(page).getByText('6.00', { exact: true }).click()
  await page.getByRole('button', { name: '成功' }).click()
  await expect(page).toHaveURL(/wallet\/history$/)
  await page.goto('/#/pages/my/wallet/balance')
  await expect(main(page).getByText('36.00')).toBeVisible()
  expect(await page.evaluate(() => localStorage.pendingPurchases)).toBe('[]')
})

test('invalid JSON in the storage is ignored', async ({ page }) => {
  await setStorage(page, { userInfo: '' })
  await page.addInitScript(() => localStorage.setItem('auditCompany', '{broken'))
  await page.goto('/')
  await expect(page.getByRole('heading', { name: '精选服务' })).toBeVisible()
})
