import { answer, expect, keep, signIn, test } from './kit'

test("a company's counts open its people, each kind with its own rows", async ({ page }) => {
  const main = page.getByRole('main')
  await signIn(page)
  await keep(page, { type: 'center' })
  await page.goto('/#/pages/TalentCenter/index')
  await main.getByRole('button', { name: '切换到企业' }).click()
  await main.getByRole('button', { name: '面试邀请' }).click()
  await expect(main.getByRole('tab', { name: '面试邀请' })).toHaveAttribute('aria-selected', 'true')
  await expect(main.getByRole('button', { name: '陈开林' })).toContainText('已超时')
  // A tab that is chosen while the one before is still on its way shows its own rows.
  await answer(page, '/api/qv-api/talent-center/recruit-get-resume', { late: 600 })
  await main.getByRole('tab', { name: '收到简历' }).click()
  await main.getByRole('tab', { name: '收藏人才' }).click()
  await page.waitForTimeout(800)
  await expect(main.getByText('还没有收藏人才')).toBeVisible()
})
