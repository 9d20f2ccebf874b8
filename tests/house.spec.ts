import { expect, test } from './kit'

test('tapping a tab scrolls to its section, and scrolling highlights the tab', async ({ page }) => {
  await page.clock.install()
  await page.setViewportSize({ width: 390, height: 400 })
  await page.goto('/#/pages/house/bridalChamber/info')
  const main = page.locator('main:not([inert])')
  const top = (name: string) =>
    main.getByRole('heading', { name }).evaluate((heading) => heading.parentElement!.getBoundingClientRect().top)
  await main.getByRole('tab', { name: '建筑规划' }).click()
  await expect.poll(() => top('建筑规划')).toBeCloseTo(100, -1)
  await expect(main.getByRole('tab', { selected: true })).toHaveText('建筑规划')

  await page.clock.runFor(800)
  await main.evaluate((layer) => layer.scrollTo(0, layer.scrollHeight))
  await expect(main.getByRole('tab', { selected: true })).toHaveText('预售许可证')
  await main.evaluate((layer) => layer.scrollBy(0, -500))
  await expect(main.getByRole('tab', { selected: true })).not.toHaveText('预售许可证')

  // On tall phones the last sections can't be scrolled to the top.
  await page.setViewportSize({ width: 390, height: 844 })
  await main.evaluate((layer) => layer.scrollTo(0, layer.scrollHeight))
  await expect(main.getByRole('tab', { selected: true })).toHaveText('预售许可证')
})

test("filters don't change the houses, details open, and a star lasts until the page closes", async ({ page }) => {
  await page.goto('/#/pages/house/secondHandHouse/index')
  const main = page.locator('main:not([inert])')
  const rows = main.getByRole('button', { name: '元/m²' })
  await main.getByRole('button', { name: '满十年', exact: true }).click()
  await expect(rows).toHaveCount(6)
  for (const pressed of ['false', 'false']) {
    await rows.first().click()
    const star = main.getByRole('button', { name: '关注' })
    await expect(star).toHaveAttribute('aria-pressed', pressed)
    await star.click()
    await expect(star).toHaveAttribute('aria-pressed', 'true')
    await page.goBack()
  }
})
