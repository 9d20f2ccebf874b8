import type { Page } from '@playwright/test'
import { firstAccount } from '../service/accounts'
import {
  answer,
  balanceOf,
  chooseFiles,
  expect,
  letStaffDecide,
  holdAnswer,
  fillWallet,
  holdRequest,
  nextExternalUrl,
  otherPhone,
  pickValues,
  refused,
  signIn,
  test,
  typePayPassword,
  lostAnswers,
} from './kit'

const button = (page: Page, name: string | RegExp) => page.getByRole('main').getByRole('button', { name, exact: true })
const orderOf = (page: Page, text: string) => page.getByRole('article').filter({ hasText: text })
const sayYes = (page: Page) => page.getByRole('button', { name: '确定', exact: true }).click()

/** The helmet in the cart (18.50), at checkout. */
async function checkOut(page: Page) {
  await signIn(page)
  await page.goto('/#/pages/mall/index')
  await button(page, '购物车').click()
  await page.getByRole('checkbox', { name: '选择ABS 安全帽' }).click()
  await button(page, '去结算(1)').click()
  await expect(page.getByText('贵州省贵阳市观山湖区')).toBeVisible()
}

test('goods go from the cart to an order that is paid, shipped and confirmed', async ({ page }) => {
  await signIn(page)
  await page.goto('/#/pages/mall/index')
  await button(page, '购物车').click()
  await page.getByRole('checkbox', { name: '选择ABS 安全帽' }).click()
  await page.getByRole('button', { name: '规格 黄色' }).click()
  await page.getByRole('button', { name: '白色', exact: true }).click()
  await page.getByRole('dialog').getByRole('button', { name: '增加' }).click()
  await sayYes(page)
  await expect(page.getByRole('main')).toContainText('合计：￥44.40')
  await button(page, '去结算(1)').click()
  await expect(page.getByText('x 2')).toBeVisible()
  await expect(page.getByRole('main')).toContainText('￥44.40')
  await page.reload()
  await expect(page.getByText('x 2')).toBeVisible()

  await page.getByText('不开发票').click()
  const invoice = page.getByRole('dialog', { name: '发票' })
  for (const choice of ['普通发票', '个人或事业单位'])
    await invoice.getByRole('button', { name: choice, exact: true }).click()
  await invoice.getByLabel('发票抬头').fill('罗建国 & 儿子')
  await page.goBack()
  await expect(invoice, 'going back closes the sheet and keeps the input').toBeHidden()
  await page.getByText('不开发票').first().click()
  await invoice.getByRole('button', { name: '确定' }).click()
  await expect(page.getByText('普通发票').first()).toBeVisible()
  await page.getByText('长岭北路').click()
  await page.getByText('库房 老陈').click()
  await page.getByText('麦架镇').click()
  await expect(page.getByText('长岭北路')).toBeVisible()
  await page.goBack()
  await expect(page.getByText('麦架镇建材路 9 号 A&B 库 #3 门'), 'opening the list changes nothing').toBeVisible()
  await button(page, '提交订单').click()

  const bill = page.waitForRequest('**/order/pay')
  await button(page, '微信支付￥44.40').click()
  expect((await bill).postDataJSON()).toMatchObject({ payWay: 3 })
  await page.getByRole('button', { name: '取消', exact: true }).click()
  await button(page, '微信支付￥44.40').click()
  await page.getByRole('button', { name: '成功', exact: true }).click()
  await expect(page.getByText('支付金额：￥44.40')).toBeVisible()
  await button(page, '我的订单').click()
  await expect(orderOf(page, '白色')).toContainText('待发货')
  await orderOf(page, '白色').getByRole('button').first().click()
  await expect(page.getByRole('main')).toContainText('罗建国 & 儿子')
  await expect(page.getByRole('main')).toContainText('A&B 库 #3 门')

  await page.goto('/#/pages/mall/my/order/MyOrderList/MyOrderList?type=3')
  await expect(button(page, '确认收货')).toHaveCount(2)
  let confirmed = 0
  page.on('request', (request) => request.url().endsWith('/confirm_logistics_take') && confirmed++)
  for (const reply of ['取消', '确定']) {
    await button(page, '确认收货').first().click()
    await page.getByRole('button', { name: reply, exact: true }).click()
  }
  await expect(button(page, '确认收货')).toHaveCount(1)
  expect(confirmed).toBe(1)
  await page.goto('/#/pages/mall/my/order/MyOrderList/MyOrderList')
  await orderOf(page, '交易完成').getByRole('button', { name: '申请退货' }).click()
  await expect(page.getByLabel('退货原因')).toBeVisible()
})

/** The app no longer gives up on an answer, however long the test takes to let it go. */
const waitForever = (page: Page) =>
  page.evaluate(() => {
    const { setTimeout } = window
    const wait = (act: () => void, ms = 0, ...sent: []) => (ms < 3000 ? setTimeout(act, ms, ...sent) : 0)
    Object.assign(window, { setTimeout: wait })
  })

test('after fast changes to a quantity the last one counts, even if the first answer is late; a refused one goes', async ({
  page,
}) => {
  await signIn(page)
  await page.goto('/#/pages/mall/index')
  await button(page, '购物车').click()
  const saved = '/api/mall-api/cart/reload'
  await waitForever(page)
  const saveFirst = await holdAnswer(page, saved)
  const count = page.getByRole('group', { name: '数量' }).nth(1)
  const answered = Promise.all(
    [2, 4].map((sum) =>
      page.waitForResponse(
        (answer) => answer.url().includes(saved) && answer.request().postDataJSON().goodsSum === sum,
      ),
    ),
  )
  for (let i = 0; i < 3; i++) await count.getByRole('button', { name: '增加' }).click()
  await saveFirst()
  await answered
  await page.reload()
  await button(page, '购物车').click()
  await expect(count).toHaveText('4')
  await answer(page, saved, { ...refused('库存不足'), times: 1 })
  await count.getByRole('button', { name: '增加' }).click()
  await expect(page.getByText('库存不足')).toBeVisible()
  await expect(count).toHaveText('4')
})

test('goods are removed from the cart only after their last change has arrived', async ({ page }) => {
  await signIn(page)
  await page.goto('/#/pages/mall/index')
  await button(page, '购物车').click()
  const arrived: string[] = []
  page.on('requestfinished', (request) => arrived.push(...(request.url().match(/reload$|remove$/) ?? [])))
  await waitForever(page)
  const save = await holdAnswer(page, '/api/mall-api/cart/reload')
  await page.getByRole('group', { name: '数量' }).nth(1).getByRole('button', { name: '增加' }).click()
  await page.getByRole('checkbox', { name: '选择ABS 安全帽' }).click()
  await button(page, '编辑').click()
  await button(page, '删除').click()
  await sayYes(page)
  await save()
  await expect(page.getByRole('group', { name: '数量' })).toHaveText(['3', '2', '6'])
  expect(arrived).toEqual(['reload', 'remove'])
})

test("a change in the cart that hangs doesn't hold up the other changes, nor the order with its new quantity", async ({
  page,
}) => {
  await signIn(page)
  await page.goto('/#/pages/mall/index')
  await button(page, '购物车').click()
  await holdAnswer(page, '/api/mall-api/cart/reload')
  const helmet = page.getByRole('checkbox', { name: '选择ABS 安全帽' })
  await helmet.click()
  const counts = page.getByRole('group', { name: '数量' })
  for (const row of [1, 2]) await counts.nth(row).getByRole('button', { name: '增加' }).click()
  await expect(counts).toHaveText(['3', '2', '3', '6'])
  await button(page, '去结算(1)').click()
  await expect(page.getByText('x 2')).toBeVisible()
  await button(page, '提交订单').click()
  await expect(button(page, '微信支付￥37.00')).toBeVisible()
  for (const below of ['提交订单', '去结算(0)']) {
    await page.goBack()
    await expect(button(page, below)).toBeVisible()
  }
  await expect(helmet).toHaveCount(0)
  await expect(counts).toHaveText(['3', '3', '6'])
})

test('users can order even if loading the address failed at first', async ({ page }) => {
  await signIn(page)
  await page.goto('/#/pages/mall/index')
  await button(page, '购物车').click()
  await page.getByRole('checkbox', { name: '选择ABS 安全帽' }).click()
  await answer(page, '/api/mall-api/addr/list', { lost: true, times: 1 })
  await button(page, '去结算(1)').click()
  await expect(page.getByText('点击添加收货地址')).toBeVisible()
  await button(page, '提交订单').click()
  await expect(button(page, '微信支付￥18.50')).toBeVisible()
})

for (const [what, fate] of lostAnswers)
  test(`nothing is ordered or paid twice after ${what}`, async ({ page }) => {
    await checkOut(page)
    await fillWallet(page)
    await answer(page, '/api/mall-api/order/submit', fate)
    await button(page, '提交订单').click()

    await page.getByText('余额支付').click()
    await answer(page, '/api/base/manager/pay', fate)
    await button(page, '余额支付￥18.50').click()
    await expect(page.getByText('请输入支付密码')).toBeVisible()
    await typePayPassword(page)
    await expect(page.getByText('付款还没有结果')).toBeVisible()
    await page.getByRole('button', { name: '知道了' }).click()
    await expect(orderOf(page, '实付款￥18.50')).toContainText('待发货')
    expect(await balanceOf(page)).toBe(3150)
  })

/** Pays for the helmet in the cashier. */
async function payFromWallet(page: Page) {
  await page.getByText('余额支付').click()
  await button(page, '余额支付￥18.50').click()
  await typePayPassword(page)
}

test('an order is paid from the wallet once, however often it is tried while the service is still working', async ({
  page,
}) => {
  await checkOut(page)
  await fillWallet(page)
  await button(page, '提交订单').click()
  const arrive = await holdRequest(page, '/api/base/manager/pay')
  await payFromWallet(page)
  await page.getByRole('button', { name: '知道了' }).click()
  await button(page, '去付款').first().click()
  await payFromWallet(page)
  await expect(page.getByText('支付方式：余额支付')).toBeVisible()
  await arrive()
  expect(await balanceOf(page)).toBe(3150)
})

for (const [what, fate] of lostAnswers)
  test(`a paid order keeps its latest address, also after ${what}`, async ({ page }) => {
    await checkOut(page)
    await button(page, '提交订单').click()
    await expect(button(page, '微信支付￥18.50')).toBeVisible()
    await page.goBack()
    await page.getByText('贵州省贵阳市观山湖区').first().click()
    await button(page, /库房 老陈/)
      .first()
      .click()
    await answer(page, '/api/mall-api/order/submit', fate)
    await button(page, '提交订单').click()
    await button(page, '微信支付￥18.50').click()
    await page.getByRole('button', { name: '成功', exact: true }).click()
    await button(page, '我的订单').click()
    await orderOf(page, '待发货').first().getByText('ABS 安全帽').click()
    await expect(page.getByRole('main').getByText(/麦架镇建材路 9 号/)).toBeVisible()
  })

test("leaving while an order is being sent doesn't open the cashier, but shows a message", async ({ page }) => {
  await checkOut(page)
  const submit = await holdAnswer(page, '/api/mall-api/order/submit')
  await button(page, '提交订单').click()
  await page.goBack()
  await submit()
  await expect(page.getByText('订单已经提交，请到“我的订单”付款')).toBeVisible()
  await expect(button(page, /^去结算/)).toBeVisible()
})

test('going back from the cashier to correct the address changes the order', async ({ page }) => {
  await checkOut(page)
  await button(page, '提交订单').click()
  await expect(button(page, '微信支付￥18.50')).toBeVisible()
  await page.goBack()
  await page.getByText('贵州省贵阳市观山湖区').first().click()
  await button(page, '编辑罗建国').click()
  await page.getByLabel('详细地址').fill('长岭北路 30 号西门')
  await pickValues(page, '所在地区', '云岩区')
  const saved = page.waitForRequest(/addr\/submit$/)
  await button(page, '保存').click()
  expect((await saved).postDataJSON()).toMatchObject({ regionCode: '52,5201,520103' })
  await page.getByText('长岭北路 30 号西门').click()
  await button(page, '提交订单').click()
  await button(page, '微信支付￥18.50').click()
  await page.getByRole('button', { name: '成功', exact: true }).click()
  await button(page, '我的订单').click()
  await orderOf(page, '待发货').first().getByText('ABS 安全帽').click()
  await expect(page.getByRole('main').getByText(/长岭北路 30 号西门/)).toBeVisible()
})

for (const [what, fate] of lostAnswers)
  test(`goods in one checkout are ordered once after ${what}`, async ({ page }) => {
    await signIn(page)
    await page.goto('/#/pages/mall/index')
    await button(page, '购物车').click()
    await page.getByRole('checkbox', { name: '全选' }).click()
    await button(page, /^去结算/).click()
    let sent = 0
    page.on('request', (request) => request.url().endsWith('/order/submit') && sent++)
    await answer(page, '/api/mall-api/order/submit', fate)
    await button(page, '提交订单').click()
    await expect(page.getByText('订单已经提交，请到“我的订单”付款')).toBeVisible()
    await expect(page).toHaveURL(/MyOrderList/)
    expect(sent).toBe(1)
  })

test("a lost refund request isn't reported as sent when the seller has shipped meanwhile", async ({ page }) => {
  await signIn(page)
  await page.goto('/#/pages/mall/my/order/MyOrderList/MyOrderList?type=2')
  await button(page, '申请退款').first().click()
  const shipped = { payStatus: 1, orderStatus: 0, logisticsStatus: 1 }
  await answer(page, '/api/mall-api/order/apply_refund_amount', { lost: true, times: 1 })
  page.on('requestfailed', () =>
    answer(page, '/api/mall-api/order/detail', { body: { code: 200, data: shipped }, times: 1 }),
  )
  await button(page, '提交').click()
  await expect(page.getByText('网络错误，请重试')).toBeVisible()
  await expect(page.getByText('提交成功')).toHaveCount(0)
})

test("returning to the cashier during a payment doesn't pay twice", async ({ page }) => {
  await checkOut(page)
  await fillWallet(page)
  await button(page, '提交订单').click()
  const letGo = await holdAnswer(page, '/api/base/manager/pay')
  await payFromWallet(page)
  await expect(page.getByText('请输入支付密码')).toBeHidden()
  await page.goBack()
  await button(page, '提交订单').click()
  await payFromWallet(page)
  await expect(page.getByText('支付方式：余额支付')).toBeVisible()
  await letGo()
  expect(await balanceOf(page)).toBe(3150)
})

test('after leaving during a payment users see the result, and the paid order in the list', async ({ page }) => {
  await signIn(page)
  await page.goto('/#/pages/mall/my/order/MyOrderList/MyOrderList?type=1')
  const unpaid = button(page, '去付款')
  await unpaid.first().click()
  await button(page, '微信支付￥504.00').click()
  const letGo = await holdAnswer(page, '/api/mall-pay-notify')
  await page.getByRole('button', { name: '成功', exact: true }).click()
  await page.goBack()
  await expect(unpaid).toHaveCount(4)
  await letGo()
  await expect(page.getByText('刚才的付款已经成功')).toBeVisible()
  await expect(unpaid).toHaveCount(3)
})

test('a cashier that failed to load its order can be retried', async ({ page }) => {
  await signIn(page)
  await page.goto('/#/pages/mall/my/order/MyOrderList/MyOrderList?type=1')
  await answer(page, '/api/mall-api/order/fresh', { lost: true, times: 1 })
  await button(page, '去付款').first().click()
  await button(page, '重新加载').click()
  await expect(button(page, '微信支付￥504.00')).toBeVisible()
})

for (const [what, fate] of lostAnswers)
  test(`refunds are requested and withdrawn, also with ${what}: the page and the list show the current state`, async ({
    page,
  }) => {
    await signIn(page)
    await page.goto('/#/pages/mall/my/order/MyOrderList/MyOrderList?type=2')
    await page.getByText('激光测距仪').click()
    await expect(page).toHaveURL(/OrderDetails/)
    await button(page, '申请退款').click()
    await page.getByLabel('退款原因').fill('买多了，请驳回')
    await answer(page, '/api/mall-api/order/apply_refund_amount', fate)
    await button(page, '提交').click()
    await expect(page.getByText('退款申请时间')).toBeVisible()
    await button(page, '撤销退款申请').click()
    await sayYes(page)
    await expect(page.getByText('等待商家发货中')).toBeVisible()
    await page.goBack()
    await expect(page.getByText('激光测距仪')).toBeVisible()
  })

test('goods are returned and refunded; if the seller rejects the parcel, the reason shows', async ({ page }) => {
  await signIn(page)
  await page.goto('/#/pages/mall/my/order/MyOrderList/MyOrderList?type=3')
  await orderOf(page, '工具箱').getByRole('button', { name: '申请退货' }).click()
  await page.getByLabel('退货原因').fill('尺寸不合')
  await chooseFiles(button(page, '添加图片'), 'public/static/mall/ask.png')
  await expect(button(page, '查看图片')).toBeVisible()
  const asked = page.waitForRequest('**/apply_logistics_refund')
  await button(page, '提交').click()
  expect((await asked).postDataJSON().refundGoodsReasonImage).toContain('/api/files/')
  await expect(page).toHaveURL(/MyOrderList/)

  await page.goto('/#/pages/mall/my/order/MyOrderList/MyOrderList?type=5')
  await orderOf(page, '抗菌给水管').getByRole('button', { name: '撤销退货申请' }).click()
  await sayYes(page)
  await expect(orderOf(page, '抗菌给水管')).toBeHidden()
  for (const [goods, company, end] of [
    ['工具箱', '顺丰', '退货退款成功'],
    ['扳手', '驳回快递', '退货失败'],
  ] as const) {
    await letStaffDecide(page)
    await page.reload()
    await orderOf(page, goods).getByRole('button', { name: '已寄回' }).click()
    await button(page, '提交').click()
    await expect(page.getByText('请输入快递公司')).toBeVisible()
    await page.getByLabel('快递公司').fill(company)
    await page.getByLabel('快递单号').fill('SF100200300')
    await button(page, '提交').click()
    await expect(page).toHaveURL(/MyOrderList/)
    await letStaffDecide(page)
    await page.reload()
    await expect(orderOf(page, goods)).toContainText(end)
  }
  await orderOf(page, '扳手').getByText('扳手').click()
  const dialled = nextExternalUrl(page)
  await button(page, '联系客服').click()
  expect(await dialled).toMatch(/^tel:/)
})

test('an order that was changed on another phone is up to date on its page, and in the list after going back', async ({
  page,
  browser,
}) => {
  const list = '/#/pages/mall/my/order/MyOrderList/MyOrderList?type=3'
  await signIn(page)
  await page.goto(list)
  await expect(orderOf(page, '工具箱')).toBeVisible()
  const other = await otherPhone(browser, firstAccount.phone)
  await other.goto(list)
  await orderOf(other, '工具箱').getByRole('button', { name: '确认收货' }).click()
  await sayYes(other)
  await expect(orderOf(other, '工具箱')).toHaveCount(0)

  await orderOf(page, '工具箱').getByText('工具箱').click()
  await expect(button(page, '去评价')).toBeVisible()
  await page.goBack()
  await expect(orderOf(page, '工具箱')).toHaveCount(0)
})
