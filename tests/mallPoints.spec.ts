import type { Page, Request } from '@playwright/test'
import { formatDate } from '../src/utils/chinaTime'
import { chooseFiles, answer, expect, main, signIn, test, pickValues, lostAnswers } from './kit'

const button = (page: Page, name: string | RegExp, exact = true) => main(page).getByRole('button', { name, exact })
const tick = (page: Page, name: string | RegExp) => main(page).getByRole('checkbox', { name })
const sure = (page: Page) => page.getByRole('alertdialog').getByRole('button', { name: '确定' }).click()

test.beforeEach(({ page }) => signIn(page))

test('followed goods are removed one by one or all at once, and the others move up', async ({ page }) => {
  await page.goto('/#/pages/mall/my/GoodsOn/GoodsOn')
  const rows = main(page).getByRole('article')
  await expect(main(page).getByText('共16条关注')).toBeVisible()
  const names = async () => (await rows.allTextContents()).toSorted()
  await rows.last().scrollIntoViewIfNeeded()
  await expect(rows).toHaveCount(16)
  const all = await names()

  await page.reload()
  await button(page, '编辑').click()
  await button(page, '取消关注').click()
  await expect(page.getByText('请选择需要取消关注的数据')).toBeVisible()
  for (const i of [0, 1, 2]) await rows.nth(i).click()
  const gone = (await rows.allTextContents()).slice(0, 3)
  await button(page, '取消关注').click()
  await sure(page)
  await expect(main(page).getByText('共13条关注')).toBeVisible()
  await rows.last().scrollIntoViewIfNeeded()
  await expect(rows).toHaveCount(13)
  expect(await names()).toEqual(all.filter((name) => !gone.includes(name)))

  await tick(page, '全选').click()
  await button(page, '取消关注').click()
  await sure(page)
  await expect(main(page).getByText('您还没有任何收藏内容哦')).toBeVisible()
  await expect(tick(page, '全选')).not.toBeChecked()
})

test('all footprints of a day are selected at once; after a lost answer the list is reloaded', async ({ page }) => {
  await page.goto('/#/pages/mall/my/BrowsingHistory/BrowsingHistory')
  await button(page, '管理').click()
  const day = tick(page, /浏览/).first()
  await day.click()
  const name = await day.textContent()
  await tick(page, '￥').first().click()
  await expect(day).not.toBeChecked()
  await tick(page, '￥').first().click()
  await expect(day).toBeChecked()

  await answer(page, '/api/mall/user/footprint/remove', { lost: true, arrives: true, times: 1 })
  await button(page, '删除').click()
  await sure(page)
  await expect(main(page).getByText('共23条足迹')).toBeVisible()
  await expect(main(page).getByText(name!)).toHaveCount(0)
})

test('tapping a question shows its answers; it links to its goods, and can be deleted', async ({ page }) => {
  await page.goto('/#/pages/mall/my/MyFaq/MyFaq')
  const first = main(page).getByRole('article').first()
  await first.getByRole('button').nth(1).click()
  await expect(first.getByAltText('答').first()).toBeVisible()
  await first.getByRole('button').first().click()
  await expect(page).toHaveURL(/GoodsDetails/)
  await page.goBack()

  await button(page, '编辑').click()
  const count = Number(
    (await main(page)
      .getByText(/共\d+条提问/)
      .textContent())!.match(/\d+/),
  )
  await first.getByRole('button').first().click()
  await button(page, '删除提问').click()
  await sure(page)
  await expect(main(page).getByText(`共${count - 1}条提问`)).toBeVisible()
})

const openGoods = async (page: Page, keyword: string) => {
  const data = encodeURIComponent(JSON.stringify({ keyword }))
  await page.goto(`/#/pages/mall/home/SearchGoodsList/SearchGoodsList?data=${data}`)
  await main(page).getByRole('article').filter({ hasText: keyword }).first().click()
}

test('a measuring appointment is booked once, even if the answer was lost, and shows its details later', async ({
  page,
}) => {
  await openGoods(page, '断桥铝系统窗')
  await answer(page, '/api/mall/mall/measure/detail', { lost: true, times: 1 })
  await main(page).getByText('预约测量').first().click()
  await expect(button(page, '重新加载')).toBeVisible()
  await expect(button(page, '提交')).toBeHidden()
  await button(page, '重新加载').click()
  await pickValues(page, '测量时间')
  await main(page).getByLabel('小区与楼栋').fill('云岭湾 3 栋 & "5=6" 100%')
  await button(page, '客厅').click()
  await button(page, '阳台').click()
  await button(page, '19层以上').click()

  await answer(page, '/api/mall/mall/measure/save', { lost: true, arrives: true, times: 1 })
  await button(page, '提交').click()
  await expect(page).toHaveURL(/GoodsDetails\/GoodsDetails/)

  await page.goto('/#/pages/mall/my/myAppointment/appointmentList/index')
  const measurings = main(page).getByRole('button', { name: /^预约测量/ })
  await expect(main(page).getByRole('article').first()).toContainText('预约测量')
  await expect(main(page).getByRole('article').nth(1)).toContainText('预约看车')
  await measurings.first().click()
  for (const text of ['云岭湾 3 栋 & "5=6" 100%', '客厅，阳台', '19层以上'])
    await expect(main(page).getByText(text, { exact: true })).toBeVisible()
})

test('a viewing is booked with name, phone number and a custom model', async ({ page }) => {
  await openGoods(page, '挖掘机')
  await main(page).getByText('预约看车').first().click()
  await button(page, '确定提交').click()
  await expect(page.getByText('请输入您的称呼')).toBeVisible()
  await main(page).getByLabel('您的称呼').fill('罗工')
  await main(page).getByLabel('联系电话').fill('1380013800')
  await button(page, '确定提交').click()
  await expect(page.getByText('请输入正确的电话号码')).toBeVisible()
  await main(page).getByLabel('联系电话').fill('0851-84812260')
  await button(page, '其他').click()
  await main(page).getByPlaceholder('请输入').last().fill('带破碎锤的')
  const sent = page.waitForRequest(/lookcar\/save/)
  await button(page, '确定提交').click()
  expect((await sent).postDataJSON()).toMatchObject({ skuValue: '带破碎锤的', contactsMobile: '0851-84812260' })
  expect((await sent).postDataJSON()).not.toHaveProperty('skuId')
  await expect(page.getByText('提交成功')).toBeVisible()
})

test('machines can be viewed at the same time: each viewing is booked, also after one got no answer', async ({
  page,
}) => {
  const booked: string[] = []
  page.on(
    'response',
    (response) => response.url().endsWith('/lookcar/save') && booked.push(response.request().postDataJSON().name),
  )
  const book = async (machine: string) => {
    await openGoods(page, machine)
    await main(page).getByText('预约看车').first().click()
    await main(page).getByLabel('您的称呼').fill('罗工')
    await main(page).getByLabel('联系电话').fill('13800138000')
    await pickValues(page, '看车时间')
    await button(page, '确定提交').click()
  }
  await answer(page, '/api/mall/lookcar/save', { lost: true, times: 1 })
  await book('挖掘机')
  await expect(page.getByText('网络错误，请重试')).toBeVisible()
  await book('压路机')
  await expect(page.getByText('提交成功', { exact: true })).toBeVisible()
  await book('挖掘机')
  await page.getByRole('button', { name: '再提交' }).click()
  await expect.poll(() => booked).toEqual([expect.stringContaining('压路机'), expect.stringContaining('挖掘机')])
})

test('deleting one appointment keeps the selection of the others', async ({ page }) => {
  await page.goto('/#/pages/mall/my/myAppointment/appointmentList/index')
  const rows = main(page).getByRole('article')
  await rows.nth(1).getByRole('checkbox').click()
  const kept = await rows.nth(1).textContent()
  await rows.first().getByRole('button', { name: '删除' }).click()
  await sure(page)
  await expect(rows.first()).toHaveText(kept!)
  await expect(rows.first().getByRole('checkbox')).toBeChecked()
  await expect(rows.nth(1).getByRole('checkbox')).not.toBeChecked()
})

for (const [what, fate] of lostAnswers)
  test(`points are exchanged for goods once, also after ${what} to the payment`, async ({ page }) => {
    await page.goto('/#/pages/mall/my/myIntegral/IntegralDetails/IntegralDetails')
    const figure = main(page).locator('.price-text').first()
    const balance = async () => parseFloat((await figure.textContent()) ?? '')
    await expect.poll(balance).toBeGreaterThan(0)
    const before = await balance()
    await main(page).getByRole('article').filter({ hasText: '保温杯' }).click()
    await button(page, '立即兑换').click()
    const sheet = page.getByRole('dialog', { name: '立即兑换' })
    const yes = sheet.getByRole('button', { name: '确认' })
    await yes.click()
    await expect(page.getByText('请选择商品规格')).toBeVisible()
    await sheet.getByRole('button', { name: '藏青' }).click()
    await sheet.getByRole('button', { name: '增加' }).click()
    await expect(sheet.getByText('240积分')).toBeVisible()

    await sheet.getByRole('button', { name: /长岭北路/ }).click()
    await main(page)
      .getByRole('button', { name: /库房 老陈/ })
      .first()
      .click()
    await expect(sheet.getByText('麦架镇建材路 9 号 A&B 库 #3 门')).toBeVisible()

    await answer(page, '/api/mall-api/order/pay', fate)
    await yes.click()
    await expect(page.getByText('付款还没有结果')).toBeVisible()
    await page.getByRole('button', { name: '知道了' }).click()
    // The exchanges, the newest first.
    await expect(main(page).getByText('x2')).toBeVisible()
    await page.goBack()
    await yes.click()
    await expect(page.getByText('刚才的兑换已经成功。要再兑换一次吗？')).toBeVisible()
    await page.getByRole('button', { name: '不用了' }).click()
    await sheet.getByRole('button', { name: '关闭' }).click()
    await expect(sheet).toBeHidden()
    await page.goBack()
    await expect.poll(balance).toBe(before - 240)
  })

test('points are exchanged twice without a question', async ({ page }) => {
  await page.goto('/#/pages/mall/my/myIntegral/IntegralDetails/IntegralDetails')
  async function exchange() {
    await main(page).getByRole('article').filter({ hasText: '保温杯' }).click()
    await button(page, '立即兑换').click()
    const sheet = page.getByRole('dialog', { name: '立即兑换' })
    await sheet.getByRole('button', { name: '藏青' }).click()
    await sheet.getByRole('button', { name: '确认' }).click()
    await expect(main(page).getByText('本次兑换使用了：120积分')).toBeVisible()
  }
  await exchange()
  await button(page, '继续兑换').click()
  await exchange()
})

test('the list of points is filtered by period or dates', async ({ page }) => {
  await page.goto('/#/pages/mall/my/myIntegral/IntegralRecord/IntegralRecord')
  const asked = async (word: string, act: () => Promise<void>) => {
    // The next page for the previous filter may still be loading.
    const isIt = (request: Request) => !!request.postData()?.includes(word)
    const [request] = await Promise.all([page.waitForRequest(isIt), act()])
    return request.postDataJSON()
  }
  await button(page, '选择日期').click()
  const calendar = page.getByRole('dialog')
  const range = await asked('startTime', () => calendar.getByRole('button', { name: '确定' }).click())
  expect(range).toMatchObject({
    startTime: expect.stringMatching(/ 00:00:00$/),
    endTime: formatDate(Date.now(), 'yyyy-MM-dd 23:59:59'),
  })
  expect(range).not.toHaveProperty('timeLog')
  await expect(main(page).getByText(/^[\d-]{10}--[\d-]{10}$/)).toBeVisible()
  const months = await asked('3M', () => main(page).getByRole('tab', { name: '3个月' }).click())
  expect(months).toEqual({ current: 1, size: 10, timeLog: '3M' })
})

test('a purchase is reviewed once, with a picture, and the review shows in the list', async ({ page }) => {
  await page.goto('/#/pages/mall/my/MyEvaluate/MyEvaluate')
  await main(page).getByRole('tab', { name: '待评价' }).click()
  const review = button(page, '评价').first()
  await review.click()
  await button(page, '给1星').click()
  await expect(main(page).getByText('很差')).toBeVisible()
  await main(page).getByLabel('分享你的使用体验吧').fill('角上有磕碰 & 少一片')
  await expect(main(page).getByText('已写11个字')).toBeVisible()
  await chooseFiles(button(page, '添加图片'), 'public/static/mall/ask.png')
  await expect(button(page, '查看图片')).toBeVisible()

  await answer(page, '/api/mall/user/comment/save', { lost: true, arrives: true, times: 1 })
  await button(page, '提交').click()
  const first = main(page).getByRole('article').first()
  await expect(first).toContainText('角上有磕碰 & 少一片')
  await expect(first.getByRole('img', { name: '1星' })).toBeVisible()
  await expect(first.getByRole('button', { name: '放大第1张图片' })).toBeVisible()

  await first.getByRole('button', { name: '删除订单' }).click()
  await sure(page)
  await expect(main(page).getByText('角上有磕碰 & 少一片')).toHaveCount(0)
})
