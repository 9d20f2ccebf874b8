import { expect, signIn, test } from './kit'

test.use({ geolocation: { latitude: 26.647, longitude: 106.63 }, permissions: ['geolocation'] })

test('users can skip choosing a place, and do it later', async ({ page }) => {
  await page.goto('/#/examples?name=homeSections')
  await page.getByRole('button', { name: '贵阳市' }).click()
  const chooser = page.getByRole('dialog', { name: '选择地点' })
  await expect(chooser).toBeVisible()
  await page.goBack()
  await expect(chooser).toHaveCount(0)
  await expect(page.getByText('还没有选择地点')).toBeVisible()

  await page.getByRole('button', { name: '选择地点' }).click()
  await expect(chooser).toBeVisible()
  await page.goto('/#/pages/user/aboutus')
  await expect(page.getByRole('heading', { name: '关于我们' })).toBeVisible()
  await expect(chooser).toHaveCount(0)
  await page.goBack()

  await page.getByRole('button', { name: '选择地点' }).click()
  // Chinese maps shift GPS positions by about 500 metres.
  await chooser.getByRole('button', { name: '我的位置 北纬26.6433，东经106.6336' }).click()
  await expect(page.getByRole('main')).toContainText('我的位置')
  await page.goBack()
  await expect(page).toHaveURL(/homeSections$/)
})

test('documents and menu entries open, and documents can be bought', async ({ page }) => {
  await signIn(page)
  await page.goto('/#/examples?name=homeSections')
  await expect(page.getByRole('article')).toHaveCount(4)
  const free = page.getByRole('article').filter({ hasText: '深基坑支护' })
  await expect(free).toContainText('下载：862次')
  const saved = page.waitForEvent('download')
  await free.getByRole('button', { name: '下载' }).last().click()
  expect((await saved).suggestedFilename()).toBe('深基坑支护与降水专项施工方案.pdf')
  await expect(free).toContainText('下载：863次')
  await page.getByRole('button', { name: '购买' }).first().click()
  await expect(page.getByRole('dialog', { name: '订单支付' })).toContainText('高支模')
  await page.getByRole('button', { name: '关闭' }).click()

  await page.getByRole('button', { name: '工地直播' }).click()
  await expect(page.getByText('正在研发中，敬请期待！')).toBeVisible()
  await page.getByRole('button', { name: '交易中心' }).click()
  await expect(page).toHaveURL(/webPage\/webView\?url=https/)
})
