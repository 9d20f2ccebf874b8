import type { Page } from '@playwright/test'
import {
  answer,
  chooseTraining,
  expect,
  fillWallet,
  gatewayTimeout,
  main,
  otherWindow,
  pay,
  refused,
  signIn,
  tap,
  test,
} from './kit'

const unpaidOrders = '/#/pages/mall/my/order/MyOrderList/MyOrderList?type=1'
const notify = '/api/mall-pay-notify'
const byWeChat = /^微信支付￥/
const choose = (page: Page, name: string) => page.getByRole('button', { name, exact: true }).click()
const payOrder = (page: Page, place: number) => main(page).getByRole('button', { name: '去付款' }).nth(place).click()

async function checkOut(page: Page, goods: string) {
  await signIn(page)
  await page.goto('/#/pages/mall/index')
  await tap(page, '购物车')
  await page.getByRole('checkbox', { name: goods }).click()
  await tap(page, /^去结算/)
  await expect(page.getByText('贵州省贵阳市观山湖区')).toBeVisible()
}
/** Pays the first order (504.00). The service hears of it two seconds after the app has given up. */
async function payWithoutAnswer(page: Page) {
  await signIn(page)
  await page.goto(unpaidOrders)
  await payOrder(page, 0)
  await answer(page, notify, gatewayTimeout)
  await tap(page, byWeChat)
  await choose(page, '成功')
  await choose(page, '知道了')
}

test("a checkout isn't reported as paid because one of its orders was paid before", async ({ page }) => {
  await checkOut(page, '全选')
  await tap(page, '提交订单')
  await expect(main(page).getByRole('button', { name: byWeChat })).toBeVisible()
  const window = await otherWindow(page)
  await window.goto(unpaidOrders)
  await payOrder(window, 0)
  await tap(window, byWeChat)
  await choose(window, '成功')
  await expect(window.getByAltText('支付成功')).toBeVisible()

  await page.goBack()
  await tap(page, '提交订单')
  await answer(page, notify, { lost: true, times: 1 })
  await tap(page, byWeChat)
  await choose(page, '成功')
  await expect(page.getByText('付款结果还没有确认')).toBeVisible()
})

test('a payment that arrived late shows its own sum, not that of an order cancelled meanwhile', async ({ page }) => {
  await payWithoutAnswer(page)
  const window = await otherWindow(page)
  await window.goto(unpaidOrders)
  await payOrder(window, 1)
  await tap(window, byWeChat)
  await choose(window, '取消')
  await page.waitForTimeout(2000)
  await tap(page, byWeChat)
  await expect(page.getByText('支付金额：￥504.00')).toBeVisible()
})

test('who leaves the cashier while it looks for an earlier payment stays where they are', async ({ page }) => {
  await payWithoutAnswer(page)
  await page.waitForTimeout(2000)
  await answer(page, '/api/mall-api/order/detail', { late: 1500, times: 1 })
  await tap(page, byWeChat)
  await page.goBack()
  await expect(page.getByText('刚才的付款已经成功')).toBeVisible()
  await expect(page).toHaveURL(/MyOrderList/)
})

test('after a restart at the cashier the checkout still knows its order', async ({ page }) => {
  await checkOut(page, '选择ABS 安全帽')
  await tap(page, '提交订单')
  await expect(main(page).getByRole('button', { name: byWeChat })).toBeVisible()
  const cashier = page.url()
  await page.reload()
  await expect(main(page).getByRole('button', { name: byWeChat })).toBeVisible()
  await page.goBack()
  await expect(page.getByText('贵州省贵阳市观山湖区')).toBeVisible()
  await tap(page, '提交订单')
  await expect(page).toHaveURL(cashier)
})

test('an order that was made without telling its number is not made again', async ({ page }) => {
  await checkOut(page, '选择ABS 安全帽')
  let sent = 0
  page.on('request', (request) => request.url().endsWith('/order/submit') && sent++)
  await answer(page, '/api/mall-api/order/submit', { body: { code: 200, data: null }, arrives: true, times: 1 })
  await tap(page, '提交订单')
  await expect(page).toHaveURL(/CashierDesk|MyOrderList/)
  expect(sent).toBe(1)
})

test('an order opens the cashier even if the list of orders hangs', async ({ page }) => {
  await checkOut(page, '选择ABS 安全帽')
  let isMade = false
  page.on('response', (answer) => answer.url().endsWith('/order/submit') && (isMade = true))
  await page.route('**/mall-api/order/list*', (route) => (isMade ? undefined : route.fallback()))
  await tap(page, '提交订单')
  await expect(page).toHaveURL(/CashierDesk/)
})

test('an Apple receipt is kept while the service is too busy to credit it', async ({ page }) => {
  await signIn(page)
  await page.goto('/?platform=ios#/pages/my/wallet/recharge')
  await answer(page, /apple\/recharge$/, { ...refused('操作过于频繁', 429), times: 1 })
  await main(page).getByText('30.00').click()
  await choose(page, '成功')
  await expect(page.getByText('操作过于频繁')).toBeVisible()
  await page.reload()
  await expect(page.getByText('上次的充值已到账')).toBeVisible()
})

test('a recharge that the user has seen in the wallet is not taken for the next one', async ({ page }) => {
  await signIn(page)
  await page.goto('/#/pages/my/wallet/balance')
  async function recharge() {
    await tap(page, '充值')
    await main(page).getByRole('radio', { name: '微信' }).click()
    await tap(page, '充值 ￥50')
  }
  await answer(page, '/api/pay-notify', gatewayTimeout)
  await recharge()
  await choose(page, '成功')
  await choose(page, '知道了')
  await page.waitForTimeout(2000)
  await page.goBack()
  await expect(main(page).getByText('￥50.00')).toBeVisible()
  await recharge()
  await choose(page, '再充值')
  await expect(page.getByText('请选择支付结果')).toBeVisible()
})

test('who leaves the sign-up while paying finds the course bought', async ({ page }) => {
  const buyer = { phone: '13800138003', password: 'kestova123' }
  await chooseTraining(page)
  await signIn(page, buyer)
  await page.goto('/#/pages/exam/mine/myCourse/index')
  await fillWallet(page, buyer)
  await tap(page, '添加课程')
  await page.getByRole('tab', { name: '八大员' }).click()
  // The old list has it at another place.
  await expect(main(page).getByText(/资料员上岗/)).toBeVisible()
  await main(page)
    .getByRole('button', { name: /平法识图/ })
    .click()
  await tap(page, '立即报名')
  await tap(page, '提交订单')
  await answer(page, '/api/base/manager/pay', { late: 2000, times: 1 })
  await pay(page)
  await page.goBack()
  await page.goBack()
  await expect(page.getByText('刚才的付款已经成功')).toBeVisible()
  await expect(main(page).getByRole('button', { name: '立即报名' })).toHaveCount(0)
})
