import type { Page } from '@playwright/test'
import { firstAccount } from '../service/accounts'
import { seedId } from '../service/kit'
import {
  chooseFiles,
  answer,
  balanceOf,
  expect,
  holdAnswer,
  fillWallet,
  setStorage,
  main,
  otherPhone,
  pay,
  signIn,
  test,
  lostAnswers,
} from './kit'

for (const [what, fate] of lostAnswers)
  test(`after ${what} to the payment the list shows what was bought`, async ({ page }) => {
    await signIn(page)
    await page.goto('/#/pages/TechnologyCenter/newIndex')
    await fillWallet(page)
    const row = main(page).getByRole('article').filter({ hasText: '塔式起重机安装拆卸方案' })
    await row.getByRole('button', { name: '购买' }).click()
    await answer(page, '/api/base/manager/pay', fate)
    await answer(page, '/api/cms/library/page', { lost: true })
    await pay(page)
    await expect(page.getByText('付款还没有结果')).toBeVisible()
    await expect(main(page).getByRole('dialog', { name: '订单支付' })).toBeHidden()
    await page.getByRole('button', { name: '知道了' }).click()

    const retry = main(page).getByRole('button', { name: '点这里重试' })
    await expect(retry).toBeVisible()
    await row.getByRole('button', { name: '购买' }).click({ force: true })
    await expect(main(page).getByRole('dialog', { name: '订单支付' })).toBeHidden()
    await page.unrouteAll()
    await retry.click()
    await expect(row.getByRole('button', { name: '下载', exact: true })).toBeVisible()
    expect(await balanceOf(page)).toBe(3200)
  })

test('a document that was bought on another phone can be downloaded after a tap', async ({ page, browser }) => {
  const library = '/#/pages/TechnologyCenter/newIndex'
  const button = (phone: Page, name: string) =>
    main(phone)
      .getByRole('article')
      .filter({ hasText: '塔式起重机安装拆卸方案' })
      .getByRole('button', { name, exact: true })
  await signIn(page)
  await page.goto(library)
  await fillWallet(page)
  await expect(button(page, '购买')).toBeVisible()
  const other = await otherPhone(browser, firstAccount.phone)
  await other.goto(library)
  await button(other, '购买').click()
  await pay(other)
  await expect(other.getByText('支付成功')).toBeVisible()

  await button(page, '购买').click()
  const saved = page.waitForEvent('download')
  await button(page, '下载').click()
  await saved
})

test("data that failed to load isn't shown as an empty wallet or cart", async ({ page }) => {
  await signIn(page)
  await page.route(/money\/detail|cart\/list/, () => {}) // no answer yet
  await page.goto('/#/pages/my/wallet/balance')
  await expect(main(page).getByText('￥--')).toBeVisible()
  await page.goto('/#/pages/mall/index?type=购物车')
  await expect(main(page).getByLabel('加载中')).toBeVisible()
  await expect(main(page).getByText('购物车里还没有商品')).toBeHidden()
})

test('a recharge without an answer: the wallet shows whether it arrived, and the user decides about the next', async ({
  page,
}) => {
  await signIn(page)
  await page.goto('/#/pages/my/wallet/balance')
  await fillWallet(page)
  async function recharge() {
    await main(page).getByRole('button', { name: '充值' }).click()
    await main(page).getByRole('radio', { name: '微信' }).click()
    await main(page).getByRole('button', { name: '充值 ￥50' }).click()
  }
  await answer(page, '/api/pay-notify', { lost: true, times: 1 })
  await recharge()
  await page.getByRole('button', { name: '成功', exact: true }).click()
  await page.getByRole('button', { name: '知道了' }).click()
  await expect(main(page).getByText('50.00')).toBeVisible()
  await page.reload()
  await recharge()
  await page.getByRole('button', { name: '继续' }).click()
  await page.getByRole('button', { name: '成功', exact: true }).click()
  await page.goBack()
  await expect(main(page).getByText('100.00')).toBeVisible()
})

test('a recharge that is paid and not credited yet is not called a success, and the next one is asked about', async ({
  page,
}) => {
  await page.clock.install()
  await signIn(page)
  await answer(page, '/api/base/manager/money/detail', { body: { code: 200, data: { total: 0 } } })
  await page.goto('/#/pages/my/wallet/recharge')
  await main(page).getByRole('radio', { name: '微信' }).click()
  await main(page).getByRole('button', { name: '充值 ￥50' }).click()
  await page.getByRole('button', { name: '成功', exact: true }).click()
  await expect(page.getByText('正在确认付款')).toBeVisible()
  await page.clock.fastForward(10_000)
  await expect(page.getByText('已付款，到账可能要等一会儿')).toBeVisible()
  await page.goBack()
  await page.goto('/#/pages/my/wallet/recharge')
  await main(page).getByRole('radio', { name: '微信' }).click()
  await main(page).getByRole('button', { name: '充值 ￥50' }).click()
  await expect(page.getByText(/的充值 ￥50.00 还没有结果，可能已经扣款/)).toBeVisible()
})

test('on an iPhone, a recharge shows in the balance, also if the user went back before it arrived', async ({
  page,
}) => {
  await signIn(page)
  await page.goto('/?platform=ios#/pages/my/wallet/balance')
  await main(page).getByRole('button', { name: '充值' }).click()
  const credit = await holdAnswer(page, '/api/api-base/apple/recharge')
  await main(page).getByText('30.00').click()
  await page.getByRole('button', { name: '成功', exact: true }).click()
  await expect(page.getByText('支付查询中')).toBeVisible()
  await page.goBack()
  await expect(main(page).getByText('￥0.00')).toBeVisible()
  await credit()
  await expect(main(page).getByText('￥30.00')).toBeVisible()
})

test("a stored receipt belongs to its buyer, and isn't sent for others", async ({ page }) => {
  const receipts = ['周德明', '罗建国'].map((name, i) => ({
    userId: seedId(name),
    payload: 'receipt',
    orderNo: `${i}`,
  }))
  await setStorage(page, { pendingPurchases: receipts })
  const sent: string[] = []
  page.on(
    'request',
    (request) => request.url().endsWith('/apple/recharge') && sent.push(request.postDataJSON().orderNo),
  )

  // Nothing is requested for visitors.
  await page.goto('/?platform=ios#/pages/my/wallet/recharge')
  await expect(main(page).getByText('30.00')).toBeVisible()
  expect(sent).toEqual([])
  await signIn(page)
  const asked = page.waitForResponse('**/apple/recharge')
  await page.reload()
  await asked
  expect(sent).toEqual(['1'])
})

test('a saved nickname stays when reloading failed, and a picture cropped meanwhile is saved, too', async ({
  page,
}) => {
  await signIn(page)
  await page.goto('/#/pages/my/personal-info')
  await main(page).getByText('昵称').click()
  await page.getByPlaceholder('请输入昵称').fill('塔上老周')
  const fail = await holdAnswer(page, '/api/kopt-user/endpoint/talent-detail', { lost: true })
  await main(page).getByRole('button', { name: '保存' }).click()
  await expect(main(page).getByText('塔上老周')).toBeVisible()

  await chooseFiles(main(page).getByText('个性头像'), 'public/static/seed/face-b.jpg')
  await main(page).getByRole('button', { name: '使用' }).click()
  await fail()
  await expect(main(page).locator('img[src*="/api/"]')).toBeVisible()
  await page.reload()
  await expect(main(page).getByText('塔上老周')).toBeVisible()
  await expect(main(page).locator('img[src*="/api/"]')).toBeVisible()
})
