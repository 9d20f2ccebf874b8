import type { Page } from '@playwright/test'
import {
  answer,
  balanceOf,
  callService,
  chooseTraining,
  expect,
  fillWallet,
  holdAnswer,
  holdRequest,
  main,
  otherWindow,
  pay,
  refused,
  setPayPassword,
  signIn,
  tap,
  test,
  typePayPassword,
  waitUntilIdle,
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
const openCashier = async (page: Page) => {
  await checkOut(page, '选择ABS 安全帽')
  await tap(page, '提交订单')
  await expect(main(page).getByRole('button', { name: byWeChat })).toBeVisible()
}
async function rechargeByWeChat(page: Page) {
  await tap(page, '充值')
  await main(page).getByRole('radio', { name: '微信' }).click()
  const order = page.waitForRequest(/add\/money$/)
  await tap(page, '充值 ￥50')
  expect((await order).postDataJSON()).toMatchObject({ payType: 2, payWay: 3 })
}

test('recharge, spend, recharge: each time the money is there, and nobody is asked', async ({ page }) => {
  await signIn(page)
  await page.goto('/#/pages/my/wallet/balance')
  for (const balance of ['50.00', '82.00']) {
    await rechargeByWeChat(page)
    await choose(page, '成功')
    await expect(page).toHaveURL(/history/)
    await page.goBack()
    await expect(main(page).getByText(balance)).toBeVisible()
    if (balance === '82.00') break
    await setPayPassword(page)
    await page.goto('/#/pages/TechnologyCenter/newIndex')
    const row = main(page).getByRole('article').filter({ hasText: '塔式起重机安装拆卸方案' })
    await row.getByRole('button', { name: '购买' }).click()
    await pay(page)
    await expect(row.getByRole('button', { name: '下载', exact: true })).toBeVisible()
    await page.goto('/#/pages/my/wallet/balance')
  }
})

test('the payment sheet shows a recharge, also if the user comes back before it arrives', async ({ page }) => {
  await signIn(page)
  // There may be no wallet before the first recharge.
  await answer(page, '/api/base/manager/money/detail', { body: { code: 200, data: null }, times: 1 })
  await page.goto('/#/pages/TechnologyCenter/newIndex')
  await main(page).getByRole('button', { name: '购买' }).first().click()
  await tap(page, '钱包余额不足，请充值')
  await main(page).getByRole('radio', { name: '微信' }).click()
  const arrive = await holdRequest(page, '/api/pay-notify', { body: { code: 200, success: true, data: null } })
  await tap(page, '充值 ￥50')
  await choose(page, '成功')
  await expect(page.getByText('正在确认付款')).toBeVisible()
  await page.goBack()
  await expect(main(page).getByText('余额 0.00')).toBeVisible()
  await arrive()
  await expect(main(page).getByText('余额 50.00')).toBeVisible()
})

test('the same goods go to two addresses: two orders, paid one after the other', async ({ page }) => {
  await openCashier(page)
  await tap(page, byWeChat)
  await choose(page, '成功')
  await expect(page.getByAltText('支付成功')).toBeVisible()
  await page.goBack()
  await main(page).getByText('贵州省贵阳市观山湖区').click()
  await main(page)
    .getByRole('button', { name: /库房 老陈/ })
    .first()
    .click()
  await tap(page, '提交订单')
  await tap(page, byWeChat)
  await choose(page, '成功')
  await tap(page, '我的订单')
  await main(page).getByRole('tab', { name: '待发货' }).click()
  const helmets = main(page).getByRole('article').filter({ hasText: 'ABS 安全帽' })
  await expect(helmets.filter({ hasText: '待发货' })).toHaveCount(2)
})

test('after paying by WeChat "我的订单" no longer offers to pay', async ({ page }) => {
  await openCashier(page)
  await tap(page, byWeChat)
  await choose(page, '成功')
  await expect(page.getByText('正在确认付款')).toBeVisible()
  await tap(page, '我的订单')
  const order = main(page).getByRole('article').first()
  await expect(order).toContainText('ABS 安全帽')
  await expect(order).toContainText('待发货')
})

/**
 * Pays the first order (504.00) by WeChat without an answer. The service hears of it when the returned function is called.
 */
async function payWithoutAnswer(page: Page) {
  await signIn(page)
  await page.goto(unpaidOrders)
  await fillWallet(page)
  const arrive = await holdRequest(page, notify)
  await payOrder(page, 0)
  await tap(page, byWeChat)
  const [, order] = /data=(\d+)/.exec(page.url())!
  await choose(page, '成功')
  await expect(page.getByText('付款还没有结果')).toBeVisible()
  await choose(page, '知道了')
  await expect(main(page).getByRole('button', { name: '去付款' })).toHaveCount(4)
  return async () => {
    await arrive()
    await expect.poll(() => callService(page, `/api/mall-api/order/fresh?orderNo=${order}`)).toBeNull()
  }
}
const question = '的付款 ￥504.00 还没有结果，可能已经扣款。要继续吗？'

test('after a payment without an answer the user decides, also when paying from the wallet', async ({ page }) => {
  await payWithoutAnswer(page)
  await payOrder(page, 0)
  await page.getByText('余额支付').click()
  const keypad = page.getByText('请输入支付密码')
  await tap(page, /^余额支付￥/)
  await expect(page.getByText(question)).toBeVisible()
  await choose(page, '不用了')
  await expect(keypad).toBeHidden()
  await tap(page, /^余额支付￥/)
  await choose(page, '继续')
  await expect(keypad).toBeVisible()
})

test('who gives up waiting for the wallet is asked before WeChat takes money for the same order', async ({ page }) => {
  await signIn(page)
  await page.goto(unpaidOrders)
  await setPayPassword(page)
  await payOrder(page, 0)
  await page.getByText('余额支付').click()
  await tap(page, /^余额支付￥/)
  const letGo = await holdAnswer(page, '/api/base/manager/pay', { body: { code: 200, data: null } })
  await typePayPassword(page)
  await page.goBack()
  await payOrder(page, 0)
  await tap(page, byWeChat)
  await expect(page.getByText(question)).toBeVisible()
  await choose(page, '不用了')
  await letGo()
  await expect(page.getByText('刚才的付款已经成功')).toBeVisible()
  // The order itself may not say so yet.
  await tap(page, byWeChat)
  await expect(page.getByText(question)).toBeVisible()
})

test('a payment that has arrived meanwhile shows its result, and is no question for the next order', async ({
  page,
}) => {
  const arrive = await payWithoutAnswer(page)
  await arrive()
  await payOrder(page, 0)
  await expect(main(page).getByText('支付金额：￥504.00')).toBeVisible()
  await page.goBack()
  await expect(main(page).getByRole('button', { name: '去付款' })).toHaveCount(3)
  await payOrder(page, 0)
  await tap(page, byWeChat)
  await expect(page.getByText('请选择支付结果')).toBeVisible()
})

test('who leaves the cashier while it asks about an earlier payment stays where they are', async ({ page }) => {
  await payWithoutAnswer(page)
  await payOrder(page, 1)
  await expect(main(page).getByRole('button', { name: byWeChat })).toBeVisible()
  const letGo = await holdAnswer(page, '/api/mall-api/order/fresh')
  await tap(page, byWeChat)
  await page.goBack()
  await letGo()
  await expect(page).toHaveURL(/MyOrderList/)
  await expect(page.getByRole('alertdialog')).toBeHidden()
})

test('the rest of a checkout can be paid after one of its orders', async ({ page }) => {
  await checkOut(page, '全选')
  await tap(page, '提交订单')
  const all = await main(page).getByRole('button', { name: byWeChat }).textContent()
  const window = await otherWindow(page)
  await window.goto(unpaidOrders)
  await payOrder(window, 0)
  await tap(window, byWeChat)
  await choose(window, '成功')
  await expect(window.getByAltText('支付成功')).toBeVisible()

  await page.goBack()
  await tap(page, '提交订单')
  const rest = main(page).getByRole('button', { name: byWeChat })
  await expect(rest).toBeVisible()
  await expect(rest).not.toHaveText(all!)
  await rest.click()
  await choose(page, '成功')
  await expect(page.getByAltText('支付成功')).toBeVisible()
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

test('Apple was paid: the receipt is kept whatever the service says, and keeps nobody from buying', async ({
  page,
}) => {
  await signIn(page)
  await page.goto('/?platform=ios#/pages/my/wallet/recharge')
  const buy = async () => {
    await main(page).getByText('30.00').click()
    await choose(page, '成功')
  }
  for (const refusal of [refused('操作过于频繁'), refused('系统繁忙', 500)]) {
    await answer(page, /apple\/recharge$/, { ...refusal, times: 1 })
    await buy()
    await expect(page.getByText('已付款，还没有到账')).toBeVisible()
    await choose(page, '知道了')
  }
  await buy()
  await expect(page).toHaveURL(/history/)
  expect(await balanceOf(page)).toBe(3000)
  await page.goto('/?platform=ios#/pages/my/wallet/recharge')
  await expect(page.getByText('上次的充值已到账')).toBeVisible()
  expect(await balanceOf(page)).toBe(9000)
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
  const letGo = await holdAnswer(page, '/api/base/manager/pay')
  await pay(page)
  await page.goBack()
  await page.goBack()
  await letGo()
  await expect(page.getByText('刚才的付款已经成功')).toBeVisible()
  await expect(main(page).getByRole('button', { name: '立即报名' })).toHaveCount(0)
})

test('who may have paid for a course already is asked before paying again', async ({ page }) => {
  await signUp(page)
  const arrive = await holdRequest(page, '/api/base/manager/pay')
  await pay(page)
  await choose(page, '知道了')
  await waitUntilIdle(page)
  await arrive()
  const balance = await balanceOf(page)
  await tap(page, '立即报名')
  await tap(page, '提交订单')
  await choose(page, '立即支付')
  await expect(page.getByText(/的付款 ￥.* 还没有结果，可能已经扣款。要继续吗？/)).toBeVisible()
  await choose(page, '不用了')
  expect(await balanceOf(page)).toBe(balance)
})

test('the payment sheet pays what it shows, even if the answer to another payment comes late', async ({ page }) => {
  await signIn(page)
  await page.goto('/#/pages/TechnologyCenter/newIndex')
  await fillWallet(page)
  const sheet = page.getByRole('dialog', { name: '订单支付' })
  const buy = (title: string) =>
    main(page).getByRole('article').filter({ hasText: title }).getByRole('button', { name: '购买' }).click()
  await buy('塔式起重机安装拆卸方案')
  const letGo = await holdAnswer(page, '/api/base/manager/pay', refused('支付密码错误', 40033))
  await pay(page)
  await sheet.getByRole('button', { name: '关闭' }).click()
  await buy('屋面防水工程检验批质量验收记录')
  await expect(sheet.getByText('5.00')).toBeVisible()
  await letGo()
  await expect(page.getByText('密码错误，是否重新输入密码')).toBeHidden()
  await pay(page)
  await expect(page.getByText('支付成功')).toBeVisible()
  expect(await balanceOf(page)).toBe(5000 - 500)
})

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
    const letGo = await holdAnswer(page, path)
    await begin(page)
    await page.goBack()
    await letGo()
    await expect(page.getByRole('alertdialog')).toBeHidden()
    expect(page.url()).toContain(start)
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

test('who cancels an order and returns to the checkout is asked whether to order again', async ({ page }) => {
  await openCashier(page)
  await page.goBack()
  const window = await otherWindow(page)
  await window.goto(unpaidOrders)
  const order = main(window).getByRole('article').filter({ hasText: 'ABS 安全帽' }).first()
  await order.getByRole('button', { name: '取消订单' }).click()
  const cancelled = window.waitForResponse('**/order/cancel')
  await choose(window, '确定')
  await cancelled
  // An invoice may be meant for the first order.
  await tap(page, /不开发票/)
  const invoice = page.getByRole('dialog', { name: '发票' })
  for (const choice of ['普通发票', '个人或事业单位']) await invoice.getByRole('button', { name: choice }).click()
  await invoice.getByLabel('发票抬头').fill('罗建国')
  await invoice.getByRole('button', { name: '确定' }).click()
  await tap(page, '提交订单')
  await choose(page, '再下一单')
  await expect(main(page).getByRole('button', { name: byWeChat })).toBeVisible()
})

test('an order can be paid although the list of orders is refused', async ({ page }) => {
  await checkOut(page, '选择ABS 安全帽')
  await answer(page, '/api/mall-api/order/list', refused('操作过于频繁', 429))
  await tap(page, '提交订单')
  await tap(page, byWeChat)
  await expect(page.getByText('请选择支付结果')).toBeVisible()
})
