import { answer, expect, fillWallet, nextExternalUrl, older, pay, refused, signIn, test } from './kit'

test('loans are filtered by amount; for members the first tap shows the phone number, the next one calls it', async ({
  page,
}) => {
  const main = page.locator('main:not([inert])')
  await page.goto('/#/pages/BankingCenter/index')
  await page.getByRole('button', { name: '贷款', exact: true }).click()
  const rows = main.getByRole('button', { name: '服务地区：' })
  await expect(rows).toHaveCount(6)
  const asked: string[] = []
  page.on('request', (request) => request.url().includes('/product/list') && asked.push(request.url()))
  for (const amount of ['100万及以下', '500万及以上', '全部']) {
    await main
      .getByRole('button', { name: /贷款额度|万及|^全部$/ })
      .first()
      .click()
    await main.getByText(amount, { exact: true }).last().click()
    await expect(rows).toHaveCount(amount === '全部' ? 6 : amount === '100万及以下' ? 5 : 1)
  }
  const quotas = asked
    .map((url) => new URL(url).searchParams)
    .map((sent) => [sent.get('quotaLow'), sent.get('quotaHigh')])
  expect(quotas).toEqual([
    ['100', null],
    [null, '600'],
    ['', null],
  ])

  await signIn(page)
  await page.reload()
  await page.getByRole('button', { name: '贷款', exact: true }).click()
  await rows.first().click()
  await answer(page, '/api/finance/product/look', { lost: true, times: 1 })
  const see = main.getByRole('button', { name: '查看联系方式' })
  await see.click()
  await expect(page.getByText('网络错误，请重试')).toBeVisible()
  await see.click()
  const left = nextExternalUrl(page)
  await main.getByRole('button', { name: /^联系他:0851-/ }).click()
  expect(await left).toMatch(/^tel:0851-/)
})

test('an application reports its first error, keeps its input after a failure, and is sent once', async ({ page }) => {
  const sent: unknown[] = []
  page.on('request', (request) => request.url().endsWith('/product/save') && sent.push(request.postDataJSON()))
  await page.goto('/#/pages/BankingCenter/index')
  await page.getByRole('button', { name: '履约保函' }).click()
  await page.getByRole('button', { name: '申请金融服务' }).click()
  const act = page.getByRole('button', { name: '立即申请' })
  await act.click()
  await expect(page.getByText('请输入企业名称！')).toBeVisible()
  await page.getByLabel('企业名称').fill('黔岫幕墙')
  await page.getByLabel('姓名/称呼').fill('罗工')
  await page.getByLabel('手机号').fill('0851 856')
  await act.click()
  await expect(page.getByText('请输入正确的手机号！')).toBeVisible()
  await page.getByLabel('手机号').fill('0851-85600000')
  await answer(page, '/api/finance/product/save', { ...refused(''), times: 1 })
  await act.click()
  await expect(page.getByText('申请提交失败')).toBeVisible()
  await act.dblclick()
  await expect(page.getByText('申请提交成功')).toBeVisible()
  await expect(page).toHaveURL(/contain\/details/)
  expect(sent).toHaveLength(2)
})

test("a service's video only plays in full screen, and pauses when the user leaves it", async ({ page }) => {
  const main = page.locator('main:not([inert])')
  const standing = () => main.getByLabel('视频').evaluate((video: HTMLVideoElement) => video.paused)
  await page.goto('/#/pages/financialCenter/index/index')
  await main.getByRole('button', { name: '播放视频' }).first().click()
  await page.waitForFunction(() => document.fullscreenElement)
  await page.evaluate(() => document.exitFullscreen!())
  await expect.poll(standing).toBe(true)
  await expect(main.getByText('跨区域涉税事项办理')).toBeVisible()

  await page.route('**/*.mp4', (route) => route.abort())
  await page.goto('/#/pages/financialCenter/index/index')
  await main.getByRole('button', { name: '播放视频' }).first().click()
  await expect(page.getByText('视频没有播放出来')).toBeVisible()
  await page.waitForFunction(() => !document.fullscreenElement)
  await page.unrouteAll()
})

test(
  'a template is found by category, bought with the wallet, and listed in 我的',
  { tag: older },
  async ({ page }) => {
    const main = page.locator('main:not([inert])')
    await signIn(page)
    await page.goto('/#/pages/financialCenter/index/index')
    await fillWallet(page)
    await page.getByRole('button', { name: '财税范本' }).click()
    await main.getByRole('button', { name: '范本分类' }).click()
    await main.getByRole('button', { name: '台账', exact: true }).click()
    await main.getByRole('button', { name: '确定' }).click()
    const rows = main.getByRole('article')
    await expect(rows).toHaveCount(2)
    const all = main.getByRole('button', { name: '全部' })
    await main.getByRole('button', { name: '范本分类' }).click()
    await all.click()
    await expect(rows).toHaveCount(7)
    await expect(all).toHaveAttribute('aria-pressed', 'true')
    const priced = rows.filter({ hasText: '农民工工资专户台账' })
    await priced.getByRole('button', { name: '购买' }).click()
    await pay(page)
    await expect(priced.getByRole('button', { name: '下载', exact: true })).toBeVisible()
    await page.getByRole('button', { name: '我的', exact: true }).click()
    await expect(rows).toHaveText([/农民工工资专户台账/])
  },
)

test('news are searched while typing and by category; external pages open in the browser', async ({ page }) => {
  const main = page.locator('main:not([inert])')
  const rows = main.getByRole('article')
  await page.goto('/#/pages/InformationCentre/index')
  await expect(rows.first()).toBeVisible()
  await main.getByRole('tab', { name: '政策法规' }).click()
  await expect(rows).toHaveCount(3)
  await main.getByPlaceholder('请输入文本').fill('许可证')
  await expect(rows).toHaveCount(1)
  const asked = page.context().waitForEvent('request', (request) => request.url().startsWith('http://www.example.com'))
  const popup = page.waitForEvent('popup')
  await rows.getByRole('button').first().click()
  await asked
  await (await popup).close()

  await main.getByPlaceholder('请输入文本').fill('')
  await rows.filter({ hasText: '示范文本' }).getByRole('button').first().click()
  await expect(main.getByText('浏览量：')).toBeVisible()
  const download = page.waitForEvent('download')
  await main.getByRole('button', { name: '附件下载' }).click()
  await expect(page.getByText('下载成功')).toBeVisible()
  await download
})
