import type { Page } from '@playwright/test'
import { answer, expect, signIn, test } from './kit'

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
