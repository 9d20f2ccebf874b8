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

/** Opens the payment sheet for a course. */
async function signUp(page: Page) {
  const buyer = { phone: '13800138003', password: 'kestova123' }
  await chooseTraining(page)
  await signIn(page, buyer)
  await page.goto('/#/pages/exam/mine/myCourse/index')
  await fillWallet(page, buyer)
  await tap(page, '添加课程')
  await page.getByRole('tab', { name: '八大员' }).click()
  await expect(main(page).getByRole('button', { name: /一级建造师《/ })).toHaveCount(0)
  await main(page)
    .getByRole('button', { name: /平法识图/ })
    .click()
  await tap(page, '立即报名')
  await tap(page, '提交订单')
}

test('who leaves the sign-up while paying finds the course bought', async ({ page }) => {
  await signUp(page)
  await answer(page, '/api/base/manager/pay', { late: 2000, times: 1 })
  await pay(page)
  await page.goBack()
  await page.goBack()
  await expect(page.getByText('刚才的付款已经成功')).toBeVisible()
  await expect(main(page).getByRole('button', { name: '立即报名' })).toHaveCount(0)
})

async function rechargeByWeChat(page: Page) {
  await tap(page, '充值')
  await main(page).getByRole('radio', { name: '微信' }).click()
  await tap(page, '充值 ￥50')
}
async function payFirstOrder(page: Page) {
  await payOrder(page, 0)
  await tap(page, byWeChat)
}
async function exchangePoints(page: Page) {
  await main(page).getByRole('article').filter({ hasText: '保温杯' }).click()
  await tap(page, '立即兑换')
  await choose(page, '藏青')
  await choose(page, '确认')
  await page.goBack()
  await expect(page.getByRole('dialog', { name: '立即兑换' })).toBeHidden()
}
const points = '/#/pages/mall/my/myIntegral/IntegralDetails/IntegralDetails'
/** Where it starts, what is asked of the service before the payment, and the taps up to there. */
const beginnings: [start: string, path: string, begin: (page: Page) => Promise<void>][] = [
  [unpaidOrders, '/api/mall-api/order/pay', payFirstOrder],
  ['/#/pages/my/wallet/balance', '/api/base/manager/add/money', rechargeByWeChat],
  [points, '/api/mall-api/order/submit', exchangePoints],
]
for (const [start, path, begin] of beginnings)
  test(`who leaves before the answer of ${path} stays where they are`, async ({ page }) => {
    await signIn(page)
    await page.goto(start)
    await answer(page, path, { late: 1500, times: 1 })
    const prepared = page.waitForResponse(`**${path}`)
    await begin(page)
    await page.goBack()
    await (await prepared).finished()
    await page.waitForTimeout(500)
    const question = page.getByRole('button', { name: '成功', exact: true })
    if (await question.count()) await question.click()
    await page.waitForTimeout(1000)
    expect(page.url()).toContain(start)
  })

/** Pays the order of a helmet without an answer, before the app knows its number. */
async function payAtOnce(page: Page) {
  await checkOut(page, '选择ABS 安全帽')
  let isMade = false
  page.on('response', (answer) => answer.url().endsWith('/order/submit') && (isMade = true))
  await page.route('**/mall-api/order/list*', async (route) => {
    if (isMade) await new Promise((resolve) => setTimeout(resolve, 1500))
    await route.fallback()
  })
  await tap(page, '提交订单')
  await answer(page, notify, gatewayTimeout)
  await tap(page, byWeChat)
  await choose(page, '成功')
  await choose(page, '知道了')
}

test('a payment right after the order holds back no other order', async ({ page }) => {
  await payAtOnce(page)
  await page.goto(unpaidOrders)
  await main(page).getByRole('article').filter({ hasText: '乳胶漆' }).getByRole('button', { name: '去付款' }).click()
  await tap(page, byWeChat)
  await expect(page.getByText('请选择支付结果')).toBeVisible()
})

test('a payment right after the order shows its result once it has arrived', async ({ page }) => {
  await payAtOnce(page)
  await page.waitForTimeout(2000)
  await tap(page, byWeChat)
  await expect(page.getByAltText('支付成功')).toBeVisible()
})

test("an order isn't paid twice because another window began a checkout", async ({ page }) => {
  await checkOut(page, '选择ABS 安全帽')
  const listed = page.waitForResponse('**/mall-api/order/list*status=1*')
  await tap(page, '提交订单')
  await expect(main(page).getByRole('button', { name: byWeChat })).toBeVisible()
  await listed
  const window = await otherWindow(page)
  await window.goto('/#/pages/mall/index')
  await tap(window, '购物车')
  await window.getByRole('checkbox', { name: '全选' }).click()
  await tap(window, /^去结算/)
  await expect(window.getByText('贵州省贵阳市观山湖区')).toBeVisible()
  await answer(page, notify, { status: 504, body: {}, times: 1 })
  await tap(page, byWeChat)
  await choose(page, '成功')
  await choose(page, '知道了')
  await window.goto(unpaidOrders)
  await payOrder(window, 0)
  await tap(window, byWeChat)
  await expect(window.getByText('付款结果还没有确认')).toBeVisible()
})

test('who cannot pay from the wallet reads why', async ({ page }) => {
  await signIn(page)
  await page.goto(unpaidOrders)
  await payOrder(page, 0)
  await page.getByText('余额支付').click()
  await answer(page, '/api/base/paypwdmanager/detail', refused('操作过于频繁', 429))
  await tap(page, /^余额支付￥/)
  await expect(page.getByText('操作过于频繁')).toBeVisible()
})

/** Signs up for a course again, whose payment has arrived without an answer. */
async function signUpAgain(page: Page) {
  await signUp(page)
  await answer(page, '/api/base/manager/pay', gatewayTimeout)
  await pay(page)
  await choose(page, '知道了')
  await page.waitForTimeout(2000)
  await tap(page, '立即报名')
}

test('a course that was paid late is there after the message', async ({ page }) => {
  await signUpAgain(page)
  await tap(page, '提交订单')
  await expect(page.getByText('支付成功')).toBeVisible()
  await expect(main(page).getByRole('button', { name: '立即报名' })).toHaveCount(0)
})

test("a course that was added after a lost payment isn't reported as paid with it", async ({ page }) => {
  await signUpAgain(page)
  await tap(page, '选择报名课程 +')
  await main(page)
    .getByRole('button', { name: /法规数字考点/ })
    .click()
  await tap(page, '选好了')
  await tap(page, '提交订单')
  await expect(page.getByText(/成功|已经买过/)).toBeVisible()
  await expect(main(page).getByText('共 2 件')).toBeVisible()
})

const openCashier = async (page: Page) => {
  await checkOut(page, '选择ABS 安全帽')
  await tap(page, '提交订单')
  await expect(main(page).getByRole('button', { name: byWeChat })).toBeVisible()
}

test('who cancels an order and returns to the checkout orders again with one tap', async ({ page }) => {
  await openCashier(page)
  await page.goBack()
  const window = await otherWindow(page)
  await window.goto(unpaidOrders)
  const order = main(window).getByRole('article').filter({ hasText: 'ABS 安全帽' }).first()
  await order.getByRole('button', { name: '取消订单' }).click()
  const cancelled = window.waitForResponse('**/order/cancel')
  await choose(window, '确定')
  await cancelled
  await tap(page, '提交订单')
  await expect(main(page).getByRole('button', { name: byWeChat })).toBeVisible()
})

const noList = refused('操作过于频繁', 429)
test('an order can be paid although the list of orders is refused', async ({ page }) => {
  await checkOut(page, '选择ABS 安全帽')
  await answer(page, '/api/mall-api/order/list', noList)
  await tap(page, '提交订单')
  await tap(page, byWeChat)
  await expect(page.getByText('请选择支付结果')).toBeVisible()
})

test('the address can be changed although the list of orders is refused', async ({ page }) => {
  await openCashier(page)
  await page.goBack()
  await answer(page, '/api/mall-api/order/list', noList)
  await main(page).getByText('贵州省贵阳市观山湖区').click()
  await main(page)
    .getByRole('button', { name: /库房 老陈/ })
    .first()
    .click()
  await tap(page, '提交订单')
  await expect(page).toHaveURL(/CashierDesk/)
})

test('a slow list of orders is waited for once', async ({ page }) => {
  await checkOut(page, '选择ABS 安全帽')
  let asked = 0
  page.on('request', (request) => request.url().includes('/order/list?current=1&size=50') && asked++)
  await answer(page, '/api/mall-api/order/list', { late: 1500 })
  await tap(page, '提交订单')
  await tap(page, byWeChat)
  await expect(page.getByText('请选择支付结果')).toBeVisible()
  expect(asked).toBe(1)
})

test('an order is not paid again while the service has yet to hear of its payment', async ({ page }) => {
  await openCashier(page)
  await answer(page, notify, { body: {}, actsAfter: 5000, times: 1 })
  await tap(page, byWeChat)
  await choose(page, '成功')
  await tap(page, '我的订单')
  await payOrder(page, 0)
  await tap(page, byWeChat)
  await expect(page.getByText('不要重复付款')).toBeVisible()
})
