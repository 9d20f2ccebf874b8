import type { Page } from '@playwright/test'
import { firstAccount, smsCode } from '../service/accounts'
import { seedId } from '../service/kit'
import {
  answer,
  expect,
  fillWallet,
  holdAnswer,
  leaveApp,
  main,
  setStorage,
  older,
  pay,
  refused,
  signIn,
  test,
} from './kit'

const newcomer = { ...firstAccount, phone: '13800138001' }

const video = (page: Page) => page.getByLabel('视频', { exact: true })
const seconds = (page: Page) => video(page).evaluate((video: HTMLVideoElement) => video.currentTime)

test('a live lesson plays by itself in full screen; an interrupted stream can be restarted', async ({ page }) => {
  const lesson = page.getByRole('article').filter({ hasText: '高支模专项方案' })
  const stream = '/api/files/documents/lesson.m3u8'
  await signIn(page)
  await page.goto('/#/pages/exam/course/live/index')
  await answer(page, stream, { status: 404, body: {}, times: 1 })
  await lesson.getByRole('button', { name: '进入直播' }).click()
  await expect(page.getByRole('alertdialog')).toContainText('视频没有播放出来')
  await page.getByRole('button', { name: '知道了' }).click()
  await page.getByRole('button', { name: '播放' }).click()
  await expect(page.getByText('第 1s 出现的弹幕')).toBeVisible()
  await expect(video(page)).not.toHaveAttribute('controls')
  await page.getByRole('button', { name: '返回' }).click()
  await expect(lesson).toBeVisible()
})

for (const [area, id] of [
  ['live', seedId('live 7')],
  ['demand', seedId('course 11')],
])
  test(`what one has bought is still there when the phone has dropped its page overnight: ${area}`, async ({
    page,
  }) => {
    await setStorage(page, { Authorization: 'expired', renewedAt: 1 })
    await signIn(page)
    const renew = await holdAnswer(page, '/api/user-api/auth/oauth/token', { arrives: true })
    const show = await holdAnswer(page, new RegExp(`${id}$`), { arrives: true })
    const asked = page.waitForRequest(`**/api-edu/*/${id}`)
    await page.goto(`/#/pages/exam/course/${area}/details?id=${id}`)
    await asked
    await renew()
    await show()
    await expect(main(page)).not.toContainText(/立即报名|这场直播现在不能观看/)
  })

test("streams play in browsers that don't support them natively", { tag: older }, async ({ page }) => {
  test.skip(process.env.ENGINE === 'safari', 'iPhones support them, and a busy machine makes this engine hang')
  await page.addInitScript(() => (HTMLMediaElement.prototype.canPlayType = () => ''))
  await signIn(page)
  await page.goto('/#/pages/exam/course/live/index')
  await page.getByRole('article').filter({ hasText: '招标投标的十个' }).getByRole('button', { name: '回放' }).click()
  await expect.poll(() => seconds(page)).toBeGreaterThan(1)
  await expect(video(page)).toHaveAttribute('src', /^blob:/)
})

test('a live stream has no end, so that it goes on live after a broken line', async ({ page }) => {
  await page.addInitScript(() => (HTMLMediaElement.prototype.canPlayType = () => ''))
  await page.route('**/lesson.m3u8*', async (route) => {
    const playlist = await (await route.fetch()).text()
    await route.fulfill({ contentType: 'application/vnd.apple.mpegurl', body: playlist.replace('#EXT-X-ENDLIST', '') })
  })
  await signIn(page)
  await page.goto('/#/pages/exam/course/live/index')
  const lesson = page.getByRole('article').filter({ hasText: '高支模专项方案' })
  await lesson.getByRole('button', { name: '进入直播' }).click()
  await expect.poll(() => video(page).evaluate((video: HTMLVideoElement) => video.duration === Infinity)).toBe(true)
})

test('a lesson goes on where it was when the phone has dropped the page', async ({ page }) => {
  await signIn(page)
  await page.goto(`/#/pages/exam/course/demand/details?id=${seedId('course 4')}`)
  const play = page.getByRole('button', { name: '播放', exact: true }).first()
  await play.click()
  await expect.poll(() => seconds(page)).toBeGreaterThan(2)
  await leaveApp(page)
  await play.click()
  await expect.poll(() => seconds(page), { intervals: [10] }).toBeGreaterThan(0)
  expect(await seconds(page)).toBeGreaterThan(2)
})

test('a course without an original price leaves the discount on others as it is', async ({ page }) => {
  const courses = [
    { id: '1', price: 10000 },
    { id: '2', price: 68000, originalPrice: 98000 },
  ]
  for (const course of courses)
    await answer(page, `/api/api-edu/course/${course.id}`, { body: { code: 200, data: course } })
  await page.goto(`/#/pages/exam/signup/index?data=${encodeURIComponent(JSON.stringify(courses))}`)
  await expect(page.getByText('已优惠300.00元')).toBeVisible()
})

test('after paying for a course all its videos play', async ({ page }) => {
  const main = page.getByRole('main').filter({ visible: true })
  const course = main.getByRole('button', { name: /平法识图/ })
  await signIn(page, newcomer)
  await page.goto('/#/pages/exam/mine/myCourse/index')
  await fillWallet(page, newcomer)
  await main.getByRole('button', { name: '添加课程' }).click()
  await page.getByRole('tab', { name: '八大员' }).click()
  await expect(main.getByRole('button', { name: /一级建造师《/ })).toHaveCount(0)
  await answer(page, /\/api-edu\/course\/\d+$/, { ...refused('服务维护中'), times: 1 })
  await course.click()
  await expect(main.getByText('免费')).toHaveCount(0)
  await main.getByRole('button', { name: '重新加载' }).click()

  await main.getByRole('button', { name: '播放', exact: true }).click()
  await expect.poll(() => seconds(page)).toBeGreaterThan(0)
  await main.getByRole('button', { name: /第2讲/ }).click()
  await expect(page.getByRole('alertdialog')).toContainText('该视频需要报名才能播放')
  await page.getByRole('alertdialog').getByRole('button', { name: '立即报名' }).click()

  // Adds and removes a second course.
  await main.getByRole('button', { name: '选择报名课程' }).click()
  await expect(main.getByRole('button', { name: /招标投标案例/ }), 'a free course').toBeDisabled()
  await main.getByRole('button', { name: /法规数字考点/ }).click()
  await main.getByRole('button', { name: '选好了' }).click()
  await expect(main.getByText('共 2 件')).toContainText('￥118.90')
  await expect(main.getByText('已优惠279.10元')).toBeVisible()
  await main.getByRole('button', { name: '提交订单' }).click()
  await expect(page.getByRole('dialog', { name: '订单支付' })).toContainText('￥118.90')
  await page.goBack()
  await main.getByRole('button', { name: '选择报名课程' }).click()
  await expect(main.getByText('已选培训（2）')).toBeVisible()
  await main
    .getByRole('button', { name: /法规数字考点/ })
    .first()
    .click()
  await main.getByRole('button', { name: '选好了' }).click()
  await main.getByRole('button', { name: '提交订单' }).dblclick()
  await answer(page, /\/api-edu\/course\/\d+$/, { lost: true, times: 1 })
  await pay(page)

  await main.getByRole('button', { name: '重新加载' }).click()
  await expect(main.getByRole('button', { name: '播放', exact: true })).toBeVisible()
  await expect(main.getByRole('button', { name: '立即报名' })).toHaveCount(0)
  await main.getByRole('button', { name: /第2讲/ }).click()
  await expect.poll(() => seconds(page)).toBeGreaterThan(0)
  await page.goBack()
  await expect(course).toContainText('已报名')
  await expect(course).not.toContainText('￥')
  await page.goBack()
  await expect(course).toContainText('继续学习')
})

test('a company requests group training', async ({ page }) => {
  const submit = page.getByRole('button', { name: '提交' })
  await page.goto('/#/pages/exam/signup/groupSignup')
  await submit.click()
  await expect(page.getByText('请输入公司名称')).toBeVisible()
  await page.getByLabel('公司名称').fill('黔筑建设工程有限公司')
  await page.getByLabel('联系电话').fill('1380013800')
  await page.getByRole('button', { name: '获取验证码' }).click()
  await expect(page.getByText('请输入正确的联系电话')).toBeVisible()
  await page.getByLabel('联系电话').fill('13800138000')
  await page.getByRole('button', { name: '获取验证码' }).click()
  await expect(page.getByText(/重新获取\d+s/)).toBeVisible()
  await page.getByLabel('验证码').fill('999999')
  await submit.click()
  await expect(page.getByText('短信验证码错误或已失效')).toBeVisible()
  await page.getByLabel('验证码').fill(smsCode)
  await submit.dblclick()
  await expect(page.getByRole('alertdialog')).toContainText('报名成功')
  await page.getByRole('button', { name: '我知道了' }).click()
  await expect(page.getByLabel('公司名称')).toHaveValue('')
  await page.getByRole('button', { name: '返回' }).click()
  await expect(page, "leaving doesn't ask about unsaved input").not.toHaveURL(/groupSignup/)
})

test('orders are paid, cancelled and deleted; an unreadable one stays in the list', async ({ page }) => {
  const order = (name: string) => page.getByRole('article').filter({ hasText: name })
  await signIn(page)
  await page.goto('/#/pages/exam/mine/order/live')
  await fillWallet(page)
  await page.getByRole('tab', { name: '待支付' }).click()
  await order('成本与进度').getByRole('button', { name: '付款' }).click()
  const sent = page.waitForRequest('**/live/pay')
  await pay(page)
  expect(Object.fromEntries(new URLSearchParams((await sent).postData()!))).toEqual({
    orderNo: expect.any(String),
    title: expect.stringContaining('成本与进度'),
    price: '1990',
    banlance: '5000',
    payUrl: 'livePay',
    payWay: '9',
  })
  await expect(page.getByText('支付成功')).toBeVisible()
  await expect(order('成本与进度')).toHaveCount(0)

  await page.goto('/#/pages/exam/mine/order/library')
  await expect(page.getByRole('heading', { name: '资料订单' })).toBeVisible()
  await page.getByRole('tab', { name: '待支付' }).click()
  const name = '法规数字考点一页纸'
  await answer(page, '/api/api-edu/materialkit/cancel', { arrives: true, lost: true, times: 1 })
  await order(name).getByRole('button', { name: '取消订单' }).click()
  await expect(order(name)).toHaveCount(0)
  await page.getByRole('tab', { name: '已关闭' }).click()
  await expect(order(name)).not.toContainText('合计')
  await order(name).getByRole('button', { name: '删除' }).click()
  await expect(order(name)).toHaveCount(0)

  const odd = {
    id: '1',
    orderNo: '16',
    title: '旧订单',
    createTime: '2026-03-24 09:00:00',
    orderStatus: 7,
    realPrice: 0,
  }
  const orders = [
    { ...odd, detail: '[{"name":' },
    { ...odd, realPrice: null },
  ]
  await answer(page, /\/order\/(course|live|material)$/, { body: { code: 200, data: { records: orders, pages: 1 } } })
  for (const kind of ['course', 'live', 'library']) {
    await page.goto(`/#/pages/exam/mine/order/${kind}`)
    await expect(page.getByRole('main').filter({ visible: true }).getByText('合计：￥')).toHaveText([
      '合计：￥0.00',
      '合计：￥0',
    ])
  }
})

test('lessons and courses are found by name, and the search history keeps the word', async ({ page }) => {
  const main = page.getByRole('main').filter({ visible: true })
  const older = ['塔吊', '钢筋', '网络计划', '造价', '消防', '防水', '测量', '安全', '法规', '合同']
  await setStorage(page, { searchHistory: older })
  await page.goto('/#/pages/exam/search/index')
  await expect(main.getByRole('button', { name: '防水' })).toHaveCount(0)
  await main.getByRole('button', { name: '展开全部' }).click()
  await expect(main.getByRole('button', { name: '合同' })).toBeVisible()

  const field = main.getByPlaceholder('搜课程/直播')
  await field.fill('招标投标')
  await field.press('Enter')
  await expect(main.getByRole('article')).toHaveCount(1)
  await main.getByRole('tab', { name: '课程' }).click()
  await expect(main.getByRole('button', { name: /招标投标案例/ })).toBeVisible()
  await field.fill('网络计划')
  await field.press('Enter')
  await expect(main.getByRole('button', { name: /双代号网络计划/ })).toBeVisible()
  await expect(main.getByRole('button', { name: /招标投标案例/ })).toHaveCount(0)

  await page.reload()
  await main.getByRole('button', { name: '展开全部' }).click()
  await expect(main.getByRole('button', { name: /^(招标投标|塔吊|合同)$/ })).toHaveText(['招标投标', '塔吊'])
})

test('buying a kit only charges for unpaid files, and downloads are available offline', async ({ page }) => {
  const main = page.getByRole('main').filter({ visible: true })
  const entry = (name: string) => main.getByRole('article').filter({ hasText: name })
  await signIn(page, newcomer)
  await page.goto('/#/pages/exam/mine/myLibrary/index')
  await fillWallet(page, newcomer)
  await main.getByRole('button', { name: '获取更多资料' }).click()
  const kit = entry('建筑实务案例突破')
  await kit.getByRole('button', { name: '展开' }).click()
  await entry('网络计划计算表').getByRole('button', { name: '￥9.90' }).click()
  await pay(page)
  await expect(kit).toContainText('￥19.90')
  await kit.getByRole('button', { name: '全部购买' }).click()
  await expect(page.getByRole('dialog')).toContainText('￥19.90')
  const load = await holdAnswer(page, '/api/api-edu/materialkit')
  await pay(page)
  const bought = entry('案例背景分类讲义').getByRole('button', { name: '￥19.90' })
  await expect(bought, 'a tap would buy it once more').toHaveCSS('pointer-events', 'none')
  await load()
  await expect(kit.getByRole('button', { name: '全部购买' })).toHaveCount(0)

  await page.goBack()
  await kit.getByRole('button', { name: '展开' }).click()
  const save = entry('采分点清单').getByRole('button', { name: '下载', exact: true })
  const file = '/api/api-edu/materialkit/download'
  await answer(page, file, { ...refused('请先购买这份资料'), times: 1 })
  await save.click()
  await expect(page.getByText('下载失败')).toBeVisible()
  // Downloading a document again replaces it. Another document with the same name gets a new name.
  for (const changed of [false, false, true]) {
    if (changed) await answer(page, file, { body: { 清单: '另一份' }, times: 1 })
    const saved = page.waitForEvent('download')
    await save.click()
    await saved
  }

  await page.route('**/api/**', (route) => route.abort())
  await page.getByRole('tab', { name: '已下载' }).click()
  await expect(main.getByRole('article')).toHaveText([/采分点清单\(2\)\.txt/, /采分点清单\.txt大小：174 B/])
  await entry('采分点清单.txt').getByRole('button').click()
  await expect(page.getByRole('dialog')).toContainText('塔吊限位器灵敏')
})
