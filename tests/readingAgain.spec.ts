import type { Page } from '@playwright/test'
import { chooseTraining, expect, signIn, test } from './kit'

test.beforeEach(async ({ page }) => {
  await signIn(page)
  await chooseTraining(page)
})

const button = (page: Page, name: string | RegExp) => page.getByRole('main').getByRole('button', { name, exact: true })
const bar = (page: Page, name: string) =>
  page.getByRole('navigation', { name: '答题' }).getByRole('button', { name }).click()
const slide = (page: Page, number: number) => page.getByRole('article', { name: `第${number}题`, exact: true })
const shows = (page: Page, number: number) => expect(slide(page, number)).toBeInViewport({ ratio: 0.5 })

test('an attempt is found again: an open exam goes on, one that is over is read again, and done once more', async ({
  page,
}) => {
  const main = page.getByRole('main')
  const card = page.getByRole('dialog', { name: '答题卡' })
  await page.goto('/#/pages/exam/index?PageCur=3')
  await button(page, '模考记录').click()
  await button(page, '随机模考').click()
  await button(page, '历年真题').click()

  const open = main.getByRole('article').first()
  const over = main.getByRole('article').filter({ hasText: '2024年' })
  await expect(open).toContainText('18分钟前 答题：15道')
  await expect(open.getByRole('button', { name: '查看解析' })).toBeDisabled()
  await open.getByRole('button', { name: '继续' }).click()
  await expect(slide(page, 1).getByRole('radio', { checked: true })).toHaveCount(1)
  await page.goBack()
  await page.getByRole('alertdialog').getByRole('button', { name: '退出考试' }).click()

  await over.getByRole('button', { name: '查看解析' }).click()
  await expect(slide(page, 1)).toContainText('1 / 40')
  await bar(page, '答题卡')
  await expect(card).toContainText('共40道 288')
  await card.getByRole('button', { name: '20', exact: true }).click()
  await shows(page, 20)
  await button(page, '错题解析').click()
  await expect(slide(page, 1)).toContainText('1 / 8')
  await bar(page, '下一题')
  await shows(page, 2)
  await page.goBack()

  await over.getByRole('button', { name: '报告' }).click()
  await expect(page.getByText('已做 36')).toBeVisible()
  await button(page, '再做一次').click()
  await expect(slide(page, 1)).toContainText('1 / 40')
  await expect(main.getByRole('time')).toBeVisible()
  await expect(slide(page, 1).getByRole('radio', { checked: true })).toHaveCount(0)
})
