import { answer, expect, test } from './kit'

test('the filter bar reports all menus whenever one closes', async ({ page }) => {
  await page.goto('/#/examples')
  await page.getByText('filter', { exact: true }).click()
  const button = (name: string) => page.getByRole('button', { name, exact: true })
  const last = page.getByRole('listitem').first()

  await button('注册地区').click()
  await button('遵义市').click()
  await button('桐梓县').click()
  await expect(last).toHaveText('[["5203","520322"],[null],[[],[]]]')
  await expect(button('注册地区')).toBeHidden()

  // Selected, but not confirmed before another menu opens.
  await button('筛选').first().click()
  await button('本科').click()
  await button('企业类型').click()
  await expect(page.getByRole('listitem')).toHaveCount(1)
  await button('专业承包').click()
  await expect(last).toHaveText('[["5203","520322"],["2"],[[],[]]]')
  await button('筛选').first().click()
  await button('大专').click()
  await button('确定').click()
  await expect(last).toHaveText('[["5203","520322"],["2"],[["4"],[]]]')

  await button('桐梓县').click()
  await page.goBack()
  await expect(button('遵义市')).toBeHidden()
  await expect(page).toHaveURL(/name=filter$/)
  await expect(page.getByRole('listitem')).toHaveCount(4)

  await page.getByPlaceholder('输入关键字').fill('桥')
  await expect(last).toHaveText('[[],[],[]] input')
  await button('注册地区').click()
  await button('注册地区').click()
  await expect(last).toHaveText('[[null,null],[null],[[],[]]]')
})

test('filter entries that failed to load can be retried in the open menu', async ({ page }) => {
  await answer(page, '/api/projectapi/base/paramsregion/areaCodesCitys', { lost: true })
  let lost = 0
  page.on('requestfailed', () => lost++)
  await page.goto('/#/examples?name=filter')
  await expect.poll(() => lost).toBe(1)
  await page.getByRole('button', { name: '注册地区' }).click()
  await expect.poll(() => lost).toBe(2)
  await expect(page.getByText('选项还没有加载出来')).toBeVisible()
  await page.unrouteAll({ behavior: 'wait' })
  await page.getByRole('button', { name: '重新加载' }).click()
  await page.getByRole('button', { name: '贵阳市' }).click()
  await expect(page.getByRole('button', { name: '南明区' })).toBeVisible()
})

test('tabs highlight and report the selected entry', async ({ page }) => {
  await page.goto('/#/examples?name=strips')
  await expect(page.getByRole('tab', { name: '资料代理' })).toHaveAttribute('aria-selected', 'true')
  const toast = page.getByRole('status')
  for (const [name, reported] of [
    ['招聘代理', '2'],
    ['合同范本', '3'],
    ['全部', '全部'],
  ] as const) {
    await page.getByRole('tab', { name }).click()
    await expect(toast).toHaveText(reported)
    await expect(page.getByRole('tab', { name })).toHaveAttribute('aria-selected', 'true')
  }
})
