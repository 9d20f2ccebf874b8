import type { Page } from '@playwright/test'
import { answer, expect, signIn, test, turn } from './kit'

const main = (page: Page) => page.getByRole('main')
const button = (page: Page, name: string | RegExp, exact = true) => main(page).getByRole('button', { name, exact })
const tick = (page: Page, name: string | RegExp) => main(page).getByRole('checkbox', { name })
const sure = (page: Page) => page.getByRole('alertdialog').getByRole('button', { name: '确定' }).click()

test.beforeEach(({ page }) => signIn(page))

test('follows are let go one by one or all at once, and those behind them move up', async ({ page }) => {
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

test('a day of footprints is ticked as a whole; a removal without an answer is looked up', async ({ page }) => {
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

test('a question shows its answers at a tap, leads to its goods, and can be deleted', async ({ page }) => {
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
  await main(page).getByRole('article').first().click()
}

test('a measuring is booked once, even if its answer was lost, and tells later what was filled in', async ({
  page,
}) => {
  await openGoods(page, '断桥铝系统窗')
  await answer(page, '/api/mall/mall/measure/detail', { lost: true, times: 1 })
  await main(page).getByText('预约测量').first().click()
  await expect(button(page, '提交')).toBeHidden()
  await button(page, '重新加载').click()
  await turn(page, '测量时间')
  await main(page).getByLabel('小区与楼栋').fill('云岭湾 3 栋 & "5=6" 100%')
  await button(page, '客厅').click()
  await button(page, '阳台').click()
  await button(page, '19层以上').click()

  await answer(page, '/api/mall/mall/measure/save', { lost: true, arrives: true, times: 1 })
  await button(page, '提交').click()
  await expect(page.getByText('网络错误，请重试')).toBeVisible()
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

test('a viewing is booked with a name and a number, for a model of one’s own words', async ({ page }) => {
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

test('an appointment goes by its own bin, and the others stay chosen', async ({ page }) => {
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
