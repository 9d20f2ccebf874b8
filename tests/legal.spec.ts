import { expect, test } from './kit'

const home = '/#/pages/legalCenter/index/index'

test('each tab of the centre keeps its filter, its rows and its place', async ({ page }) => {
  const main = page.locator('main:not([inert])')
  const rows = main.getByRole('article')
  await page.goto(home)
  await main.getByRole('button', { name: '合同范本' }).click()
  await main.getByRole('button', { name: '范本分类' }).click()
  await page.getByRole('button', { name: '函件', exact: true }).click()
  await page.getByRole('button', { name: '确定' }).click()
  await expect(rows).toHaveCount(2)
  await main.getByRole('button', { name: '法律知识' }).click()
  await expect(rows.first()).toContainText('来源：')
  await main.evaluate((layer) => layer.scrollTo(0, 30))

  const asked: string[] = []
  page.on('request', (request) => request.url().includes('/api/') && asked.push(request.url()))
  await main.getByRole('button', { name: '合同范本' }).click()
  await expect(rows).toHaveText([/函/, /函/])
  await expect(main.getByRole('button', { name: '范本分类' })).toHaveAttribute('aria-pressed', 'true')
  await main.getByRole('button', { name: '法律知识' }).click()
  await expect.poll(() => main.evaluate((layer) => layer.scrollTop)).toBe(30)
  expect(asked).toEqual([])
})
