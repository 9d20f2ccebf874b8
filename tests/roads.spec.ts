import { expect, signIn, test } from './kit'

test('home leads to every area, and each back to where home was left', async ({ page }) => {
  await signIn(page)
  await page.goto('/')
  await expect(page.getByRole('heading', { name: '资讯中心' })).toBeVisible()
  const entries = page.getByRole('navigation', { name: '服务' }).getByRole('link')
  const names = await entries.allInnerTexts()
  expect(names.length).toBeGreaterThan(10)
  for (const name of names) {
    await entries.filter({ hasText: name.trim() }).first().click()
    await expect(page, name).not.toHaveURL(/home\/home$|\/$/)
    await expect(
      page
        .getByRole('main')
        .or(page.getByRole('navigation', { name: '菜单' }))
        .first(),
      name,
    ).toBeVisible()
    await page.goBack()
    await expect(page, name).toHaveURL(/home\/home$/)
  }
})
