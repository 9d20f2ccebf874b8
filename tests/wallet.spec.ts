import { seedId } from '../service/kit'
import {
  answer,
  expect,
  fillWallet,
  gatewayTimeout,
  setStorage,
  main,
  pay,
  refused,
  signIn,
  test,
  lostAnswers,
} from './kit'

for (const [what, fate] of lostAnswers)
  test(`after ${what} the payment's state is checked, and the user isn't asked to pay again`, async ({ page }) => {
    await signIn(page)
    await page.goto('/#/pages/TechnologyCenter/newIndex')
    await fillWallet(page)
    const row = main(page).getByRole('article').filter({ hasText: '塔式起重机安装拆卸方案' })
    await row.getByRole('button', { name: '购买' }).click()
    await answer(page, '/api/base/manager/pay', fate)
    await answer(page, /\/api\/cms\/library\/(page|info)/, { lost: true })
    await pay(page)
    await expect(page.getByText('付款结果还没有确认')).toBeVisible()
    await expect(main(page).getByRole('dialog', { name: '订单支付' })).toBeHidden()
    await page.getByRole('button', { name: '知道了' }).click()

    await expect(main(page).getByRole('button', { name: '重新加载' })).toBeVisible()
    await expect(main(page).getByRole('button', { name: '购买' })).toHaveCount(0)
    await page.unrouteAll()
    await main(page).getByRole('button', { name: '重新加载' }).click()
    await expect(row.getByRole('button', { name: '下载', exact: true })).toBeVisible()
    await page.goto('/#/pages/my/wallet/balance')
    await expect(main(page).getByText('32.00')).toBeVisible()
  })

test('a document that was paid late, or on another phone, can be downloaded at the next tap', async ({ page }) => {
  await signIn(page)
  await page.goto('/#/pages/TechnologyCenter/newIndex')
  await fillWallet(page)
  const document = (title: string) => main(page).getByRole('article').filter({ hasText: title })
  const late = document('塔式起重机安装拆卸方案')
  await late.getByRole('button', { name: '购买' }).click()
  await answer(page, '/api/base/manager/pay', gatewayTimeout)
  await pay(page)
  await page.getByRole('button', { name: '知道了' }).click()
  await page.waitForTimeout(2000)
  await late.getByRole('button', { name: '购买' }).click()
  await expect(page.getByText('支付成功')).toBeVisible()
  await expect(late.getByRole('button', { name: '下载', exact: true })).toBeVisible()

  await answer(page, '/api/cms/library/unified', refused('已经买过了，不用再付款'))
  const renewed = page.waitForResponse('**/api/cms/library/page*')
  await main(page).getByRole('button', { name: '购买' }).first().click()
  await renewed
})

test("data that failed to load isn't shown as an empty wallet or cart", async ({ page }) => {
  await signIn(page)
  await answer(page, /money\/detail|cart\/list/, { late: 60_000 })
  await page.goto('/#/pages/my/wallet/balance')
  await expect(main(page).getByText('￥--')).toBeVisible()
  await page.goto('/#/pages/mall/index?type=购物车')
  await expect(main(page).getByLabel('加载中')).toBeVisible()
  await expect(main(page).getByText('购物车里还没有商品')).toBeHidden()
})

test('a recharge without an answer is found in the balance, even after restarting the app', async ({ page }) => {
  await signIn(page)
  await page.goto('/#/pages/my/wallet/recharge')
  async function recharge() {
    await main(page).getByRole('radio', { name: '微信' }).click()
    await main(page).getByRole('button', { name: '充值 ￥50' }).click()
  }
  await answer(page, '/api/pay-notify', { ...gatewayTimeout, lost: true })
  await recharge()
  await page.getByRole('button', { name: '成功', exact: true }).click()
  await expect(page.getByText('请先到“我的钱包”看看余额，不要重复充值')).toBeVisible()
  await page.waitForTimeout(2000)
  await page.reload()
  await recharge()
  await expect(page.getByText('上次的充值已经成功')).toBeVisible()
  await page.getByRole('button', { name: '不用了' }).click()
  await expect(page).toHaveURL(/history/)
})

test('a stored receipt belongs to its buyer, and is deleted when the service rejects it', async ({ page }) => {
  const others = { userId: seedId('周德明'), payload: 'receipt 1', orderNo: '1' }
  const refused = { userId: seedId('罗建国'), payload: 'receipt 2', orderNo: '2' }
  await setStorage(page, { pendingPurchases: [others, refused] })
  let asked = 0
  page.on('request', (request) => request.url().endsWith('/apple/recharge') && asked++)

  // Nothing is requested for visitors.
  await page.goto('/?platform=ios#/pages/my/wallet/recharge')
  await expect(main(page).getByText('30.00')).toBeVisible()
  expect(asked).toBe(0)
  await signIn(page)
  await page.reload()
  await expect(page.getByText('充值订单不存在')).toBeVisible()
  await page.reload()
  await expect(main(page).getByText('30.00')).toBeVisible()
  expect(asked).toBe(1)
  expect(await page.evaluate(() => JSON.parse(localStorage.pendingPurchases))).toEqual([others])
})

test('a saved nickname stays when reloading failed, and a picture cropped meanwhile is saved, too', async ({
  page,
}) => {
  await signIn(page)
  await page.goto('/#/pages/my/personal-info')
  await main(page).getByText('昵称').click()
  await page.getByPlaceholder('请输入昵称').fill('塔上老周')
  await answer(page, '/api/kopt-user/endpoint/talent-detail', { lost: true, late: 2000, times: 1 })
  await main(page).getByRole('button', { name: '保存' }).click()
  await expect(main(page).getByText('塔上老周')).toBeVisible()

  const chooser = page.waitForEvent('filechooser')
  await main(page).getByText('个性头像').click()
  await (await chooser).setFiles('public/static/seed/face-b.jpg')
  await main(page).getByRole('button', { name: '使用' }).click()
  await expect(main(page).locator('img[src*="/api/"]')).toBeVisible()
  await page.reload()
  await expect(main(page).getByText('塔上老周')).toBeVisible()
  await expect(main(page).locator('img[src*="/api/"]')).toBeVisible()
})
