import type { Page } from '@playwright/test'
import { Mall } from '../src/api/mall'
import { answer, expect, main, refused, signIn, tap, test, lostAnswers } from './kit'

const goods = (page: Page, name: string | RegExp) => main(page).getByRole('article').filter({ hasText: name })
const buy = (page: Page) => page.getByRole('button', { name: '加入购物车' })

test('goods are found by name (even with special characters), by category, and by price', async ({ page }) => {
  await page.goto('/#/pages/mall/index')
  await page.getByRole('button', { name: '搜索' }).click()
  const box = page.getByRole('searchbox')
  await expect(box).toBeVisible()
  await main(page).getByText('搜索', { exact: true }).click()
  await expect(page.getByText('请输入搜索内容')).toBeVisible()
  const asked = page.waitForRequest(/goods\/list/)
  await box.fill('100% a&b=#1')
  await box.press('Enter')
  expect(new URL((await asked).url()).searchParams.get('keyword')).toBe('100% a&b=#1')
  await expect(main(page).getByText('没有找到这样的商品')).toBeVisible()
  await page.goBack()
  await expect(main(page).getByRole('button', { name: '100% a&b=#1' })).toBeVisible()

  await page.goBack()
  await page.getByRole('navigation', { name: '菜单' }).getByRole('button', { name: '分类' }).click()
  await main(page).getByRole('button', { name: '安全帽' }).click()
  await main(page).getByRole('button', { name: '价格' }).click()
  const prices = async () => (await main(page).locator('.price-text').allTextContents()).map((text) => +text.slice(1))
  await expect.poll(async () => (await prices()).length).toBeGreaterThan(1)
  await expect.poll(async () => (await prices()).toSorted((a, b) => a - b)).toEqual(await prices())
  await goods(page, 'V 型透气').click()
  await expect(main(page).getByRole('heading', { name: /V 型透气/ })).toBeVisible()
})

for (const [what, fate] of lostAnswers)
  test(`goods are added to the cart once, also after ${what}; a visitor signs in first`, async ({ page }) => {
    const list = `/#/pages/mall/home/SearchGoodsList/SearchGoodsList?data=${encodeURIComponent('{"keyword":"V 型透气"}')}`
    await page.goto(list)
    await goods(page, 'V 型透气').click()
    await buy(page).click()
    await expect(page).toHaveURL(/loginRegister$/)

    await signIn(page)
    await page.goto(list)
    await page.reload()
    await goods(page, 'V 型透气').click()
    await buy(page).click()
    const sheet = page.getByRole('dialog', { name: '选择规格' })
    await sheet.getByRole('button', { name: '白色' }).click()
    await answer(page, '/api/mall-api/cart/reload', fate)
    await sheet.getByRole('button', { name: '确定' }).click()
    await expect(page.getByText('加入购物车成功')).toBeVisible()
    await main(page).getByRole('button', { name: '购物车', exact: true }).click()
    await expect(main(page).getByRole('button', { name: '规格 白色' })).toBeVisible()
    await expect(main(page).getByRole('group', { name: '数量' }).first()).toHaveText('1')
  })

test('a rejected follow is reverted, and an accepted one changes the count in the list below', async ({ page }) => {
  await signIn(page)
  await page.goto('/#/pages/mall/home/SearchGoodsList/SearchGoodsList')
  const row = main(page).getByRole('article').first()
  const followers = Number((await row.innerText()).match(/(\d+)已收藏/)![1])
  await row.click()
  const follow = main(page).getByRole('button', { name: '关注' })
  const before = (await follow.getAttribute('aria-pressed'))!
  await answer(page, '/api/mall/user/collect', { ...refused('服务维护中'), times: 1 })
  await follow.click()
  await expect(page.getByText('服务维护中')).toBeVisible()
  await expect(follow).toHaveAttribute('aria-pressed', before)
  await follow.click()
  await expect(follow).not.toHaveAttribute('aria-pressed', before)
  await page.goBack()
  await expect(row).toContainText(`${followers + (before === 'true' ? -1 : 1)}已收藏`)
})

test('the map opens at a machine, with all the others in view, also those at the same place', async ({ page }) => {
  const at = (id: string, name: string, coordinate?: unknown[]) => ({
    id,
    name,
    goodsNature: 2,
    price: 100,
    coordinate,
  })
  const yard = [106.62, 26.67, '白云区机械市场']
  const data = [
    at('1', '<i>推土机</i>', yard),
    at('2', '履带式挖掘机二十吨位', yard),
    at('3', '履带式挖掘机二十吨位的'),
    at('4', '塔吊', [1, 2]),
    at('5', '压路机', [106.1, 25.17, '望谟县机械市场']),
  ]
  const list = '/api/mall-api/goods/list/coordinate'
  await answer(page, list, { body: { code: 200, data } })
  const library = /tileMap-[^/]+js$/
  await page.route(library, (route) => route.abort())
  await page.goto('/#/pages/mall/home/lbsMap/index?id=2')
  const again = main(page).getByRole('button', { name: '重新加载' })
  await expect(again).toBeVisible()
  await page.unroute(library)
  await again.click()
  const mark = main(page).getByRole('button', { name: '履带式挖掘机二十吨位' })
  await expect(goods(page, '履带式挖掘机二十吨位')).toContainText('白云区机械市场')
  await expect(main(page).locator('.leaflet-marker-icon')).toHaveCount(2)
  const [map, pin] = [await main(page).locator('.goods-map').boundingBox(), await mark.first().boundingBox()]
  expect(Math.abs(pin!.x + pin!.width / 2 - map!.x - map!.width / 2)).toBeLessThan(2)
  expect(Math.abs(pin!.y + pin!.height - map!.y - map!.height / 2)).toBeLessThan(2)
  await mark.first().click()
  await expect(goods(page, '推土机')).toContainText('￥1.00')
  await expect(main(page).getByRole('tooltip', { name: '<i>推土机</i>' })).toBeVisible()
  await main(page).getByRole('button', { name: '压路机' }).click()
  await expect(goods(page, '压路机')).toContainText('望谟县机械市场')

  await answer(page, list, { body: { code: 200, data: data.slice(0, 2) } })
  await page.reload()
  await expect(main(page).getByText('3 km'), 'a single place is shown with its surroundings').toBeVisible()
})

test('unavailable goods show a message and a link to others', async ({ page }) => {
  await page.goto('/#/pages/mall/index')
  await expect(main(page).getByText('热销推荐')).toBeVisible()
  await page.goto('/#/pages/mall/home/Error/index')
  await expect(main(page).getByText('该商品已下架，或跑路了~')).toBeVisible()
  await main(page).getByRole('button', { name: '看看其他的' }).click()
  await expect(main(page).getByRole('article').first()).toBeVisible()
  await page.goBack()
  await expect(main(page).getByText('热销推荐')).toBeVisible()
})

test('a question is sent once, and stays in the input after an error', async ({ page }) => {
  await signIn(page)
  const data = JSON.stringify({ goodsId: '1' })
  const goods = { id: '1', name: '挖掘机 A&B', goodsNature: 2 }
  await answer(page, '/api/mall-api/goods/detail', { body: { code: 200, data: goods } })
  await page.goto(`/#/pages/mall/home/GoodsDetails/questionAnswering/index?data=${encodeURIComponent(data)}`)
  await expect(main(page).getByText('【二手】挖掘机 A&B')).toBeVisible()
  const field = main(page).getByPlaceholder(/向官方提出/)
  const send = main(page).getByRole('button', { name: '确定' })
  await field.fill('三个字')
  await send.click()
  await expect(page.getByText('请输入4-40字的内容')).toBeVisible()
  await answer(page, '/api/mall/user/faq/save', { ...refused('服务维护中'), times: 1 })
  await field.fill('能不能送到工地？')
  await send.click()
  await expect(page.getByText('服务维护中')).toBeVisible()
  await expect(field).toHaveValue('能不能送到工地？')
})

test('"−" brings the cart down to what is left', async ({ page }) => {
  await signIn(page)
  const row = { id: '1', skuId: '2', name: '手套', goodsSum: 8, price: 100, skus: [{ id: '2', stock: 3 }] }
  await answer(page, Mall.cartList, { body: { code: 200, data: [row] } })
  await page.goto('/#/pages/mall/index?type=购物车')
  const saved = page.waitForRequest(`**${Mall.cartReload}`)
  await tap(page, '减少')
  expect((await saved).postDataJSON()).toMatchObject({ goodsSum: 3 })
})
