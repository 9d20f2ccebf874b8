import sharp from 'sharp'
import { TalentCenter } from '../src/api/talentCenter'
import { chooseFiles, compose, answer, expect, holdAnswer, main, refused, signIn, test } from './kit'

const rowsPath = '/api/examples/rows'

test('scrolling loads more rows, and the end of a list is marked', async ({ page }) => {
  await page.goto('/#/examples?name=lists')
  await expect(page.getByText('钢筋工 1 号')).toBeVisible()
  for (const last of ['20 号', '30 号', '37 号']) {
    await page.getByText(last).first().scrollIntoViewIfNeeded()
    await expect(page.getByText(last).first()).toBeVisible()
  }
  await expect(page.getByText('没有更多了')).toBeVisible()
})

test('a long list removes distant rows, and restores them when scrolling back', async ({ page }) => {
  await page.goto('/#/examples?name=lists&size=100&total=300')
  const first = page.getByText('钢筋工 1 号', { exact: true })
  for (const last of ['100 号', '200 号', '300 号']) await page.getByText(last).scrollIntoViewIfNeeded()
  await expect(first).toHaveCount(0)
  await page.getByRole('main').evaluate((layer) => layer.scrollTo(0, 0))
  await expect(first).toBeInViewport()
})

test('rows that failed to load can be retried', async ({ page }) => {
  await page.goto('/#/examples?name=lists&size=30')
  await expect(page.getByText('钢筋工 1 号')).toBeVisible()
  await answer(page, rowsPath, { lost: true })
  await page.getByText('木工 30 号').scrollIntoViewIfNeeded()
  const again = page.getByRole('button', { name: '没有加载出来，点这里重试' })
  await expect(again).toBeVisible()
  await page.unrouteAll()
  await again.click()
  await expect(page.getByText('木工 37 号')).toBeAttached()
})

test('what failed to load is there when the user comes back', async ({ page }) => {
  await signIn(page)
  await answer(page, '/api/mall/score/goods/score/detail', { lost: true, times: 1 })
  await page.goto('/#/pages/mall/my/myIntegral/IntegralDetails/IntegralDetails')
  await page.getByRole('button', { name: '兑换记录' }).click()
  await expect(page).toHaveURL(/ExchangeRecord/)
  await page.goBack()
  await expect(page.getByText(/积分有效期：截止\d/)).toBeVisible()
})

test('a record that is gone is not offered for loading again', async ({ page }) => {
  for (const gone of [
    'TalentCenter/position/positionDetile',
    'legalCenter/financialEncyclopedia/encyclopediaVideo',
    'WorkplaceShow/videoPlay/shortVideo',
    'WorkplaceShow/my/circleDetails',
  ]) {
    await page.goto(`/#/pages/${gone}?id=1`)
    await expect(main(page).getByText('内容不存在或已删除')).toBeVisible()
    await expect(main(page).getByRole('button', { name: '重新加载' })).toHaveCount(0)
  }
  await answer(page, TalentCenter.getPositionDetile, { body: { code: 200, data: '维护中' } })
  await page.goto('/#/pages/TalentCenter/position/positionDetile?id=2')
  await expect(main(page).getByRole('button', { name: '重新加载' })).toBeVisible()
})

test('tabs keep their rows and scroll position', async ({ page }) => {
  let asked = 0
  page.on('request', (request) => request.url().includes(rowsPath) && asked++)
  await page.goto('/#/examples?name=lists&total=14&size=20')
  const main = page.getByRole('main')
  await expect(page.getByText('钢筋工 8 号')).toBeVisible()
  await main.evaluate((layer) => layer.scrollTo(0, 100))
  await page.getByRole('tab', { name: '焊工' }).click()
  await expect(page.getByText('钢筋工 8 号')).toBeHidden()
  await page.getByRole('tab', { name: '全部' }).click()
  await expect(page.getByText('钢筋工 8 号')).toBeVisible()
  await expect.poll(() => main.evaluate((layer) => layer.scrollTop)).toBe(100)
  expect(asked).toBe(2)
})

test('a form highlights its first error until the field changes, and keeps a picture that failed to upload', async ({
  page,
}) => {
  await page.goto('/#/examples?name=forms')
  await page.getByLabel('姓名').fill('罗建国')
  await page.getByRole('button', { name: '保存' }).click()
  await expect(page.getByText('手机号格式有误，请输入正确的手机号码！')).toBeVisible()

  await answer(page, '/api/base-api/oss/put-file', { lost: true, times: 1 })
  const picture = { name: 'site.png', mimeType: 'image/png', buffer: Buffer.from('no real picture') }
  await chooseFiles(page.getByRole('group', { name: '现场照片' }).getByRole('button', { name: '添加' }), [picture])
  await page.getByText('重试', { exact: true }).click()
  await expect(page.getByText('重试', { exact: true })).toBeHidden()
  await expect(page.getByRole('button', { name: '删除图片' })).toBeVisible()
})

test('a drawer closes when tapped beside, sheets report the choice, and a dialog copies an address', async ({
  page,
  context,
}) => {
  await context.grantPermissions(['clipboard-write'])
  await page.goto('/#/examples?name=sheets')
  await page.getByText('打开抽屉').click()
  const hint = page.getByText('点旁边关闭')
  await hint.click()
  await expect(hint).toBeVisible()
  await main(page).click({ position: { x: 20, y: 300 } })
  await expect(hint).toBeHidden()

  await page.getByText('选择科目').click()
  await page.getByRole('button', { name: '确定' }).click()
  await expect(page.getByRole('status')).toHaveText('建设工程经济')
  await page.getByText('分享', { exact: true }).click()
  await page.getByRole('button', { name: '微信朋友圈' }).click()
  await expect(page.getByRole('status')).toHaveText('微信朋友圈')
  await page.getByText('在官网操作').click()
  await page.getByRole('button', { name: '复制官网地址' }).click()
  await expect(page.getByRole('status')).toHaveText('复制成功')
})

test("a toast doesn't cover the row it refers to, even above a keyboard", async ({ page }) => {
  await page.setViewportSize({ width: 390, height: 380 })
  await page.goto('/#/examples?name=forms')
  await page.getByLabel('姓名').fill('罗建国')
  await page.getByLabel('手机号').fill('13911112222')
  await page.getByRole('button', { name: '保存' }).click()
  const toast = page.getByText('请选择工种！')
  await expect(toast).toBeVisible()
  const [over, row] = [await toast.boundingBox(), await page.getByRole('group', { name: '工种' }).boundingBox()]
  expect(over!.y + over!.height).toBeLessThan(row!.y)
})

test('the end of a long text stays above the bottom bar while it is being typed', async ({ page }) => {
  await signIn(page)
  await page.setViewportSize({ width: 390, height: 480 })
  await page.goto('/#/pages/ProjectCenter/postDemand/agRelease')
  const text = page.getByLabel('项目内容')
  await text.focus()
  await page.keyboard.insertText('一行\n'.repeat(20))
  for (let i = 0; i < 4; i++) {
    await compose(page, 'wancheng')
    await page.keyboard.insertText('工程完成以后三天之内验收')
  }
  const hidden = (field: HTMLElement) =>
    field.getBoundingClientRect().bottom - document.querySelector('.foot-bar')!.getBoundingClientRect().top
  await expect.poll(() => text.evaluate(hidden)).toBeLessThan(0)

  const next = page.getByPlaceholder('请输入预算金额')
  await next.click()
  await expect(next, 'stays where it was tapped').toBeInViewport()
})

test('screen readers and keyboards go on at what opens, and then where they were', async ({ page }) => {
  await page.goto('/#/pages/home/home')
  const link = main(page).getByRole('link', { name: '找企业' })
  await link.press('Enter')
  await expect(page).toHaveTitle('企业中心')
  await expect(main(page)).toBeFocused()
  await page.goBack()
  await expect(link).toBeFocused()

  await page.goto('/#/examples?name=forms')
  const row = main(page).getByRole('button', { name: '出生日期' })
  await row.press('Enter')
  await expect(page.locator('.van-picker-column__item--selected').first()).toBeFocused()
  await page.getByRole('button', { name: '确定' }).press('Enter')
  await expect(row).toBeFocused()
})

test('pictures keep the order in which they were selected, and a tap enlarges them', async ({ page }) => {
  await page.goto('/#/examples?name=forms')
  await answer(page, '/api/base-api/oss/put-file', { lost: true, times: 1 })
  const picture = async (width: number) => {
    const drawn = sharp({ create: { width, height: 10, channels: 3, background: 'navy' } })
    return { name: `${width}.png`, mimeType: 'image/png', buffer: await drawn.png().toBuffer() }
  }
  await chooseFiles(page.getByRole('button', { name: '添加图片' }), await Promise.all([10, 20, 30].map(picture)))
  // The second and the third are there before the first.
  await expect(page.locator('figcaption')).toHaveText(['重试'])
  await page.getByRole('button', { name: '保存' }).click()
  const pictures = page.getByRole('button', { name: '查看图片' })
  await expect(pictures).toHaveCount(3)
  const widths = () =>
    pictures.locator('img').evaluateAll((shown) => shown.map((img) => (img as HTMLImageElement).naturalWidth))
  await expect.poll(widths).toEqual([10, 20, 30])
  await pictures.nth(1).click()
  await expect(page.getByText('2 / 3')).toBeVisible()
  await page.goBack()
  await expect(page.getByText('2 / 3')).toBeHidden()
})

test('a picture that is removed on its way holds up no other', async ({ page }) => {
  await page.goto('/#/examples?name=forms')
  await holdAnswer(page, '/api/base-api/oss/put-file')
  const picture = (name: string) => ({ name, mimeType: 'image/png', buffer: Buffer.from(name) })
  await chooseFiles(page.getByRole('button', { name: '添加图片' }), ['wrong.png', 'right.png'].map(picture))
  await page.getByRole('button', { name: '删除图片' }).first().click()
  await expect(page.getByRole('button', { name: '查看图片' })).toHaveCount(1)
})

test('photos are shrunk before they are uploaded, and a long screenshot stays readable', async ({ page }) => {
  await page.goto('/#/examples?name=forms')
  const sent = page.waitForRequest(/put-file/)
  const picture = sharp('look/pictures/photos/hero.png').resize(1080, 20_000, { fit: 'fill' })
  const buffer = await picture.jpeg({ quality: 100 }).toBuffer()
  await chooseFiles(page.getByRole('group', { name: '现场照片' }).getByRole('button', { name: '添加' }), [
    { name: 'chat.jpeg', mimeType: 'image/jpeg', buffer },
  ])
  expect(Number(await (await sent).headerValue('content-length'))).toBeLessThan(buffer.length / 4)
  await expect(page.getByRole('button', { name: '查看图片' }).locator('img')).toHaveJSProperty('naturalWidth', 412)
})

test('no form can be sent before an old phone has shrunk the photos for it', async ({ page }) => {
  await page.addInitScript(() => (HTMLImageElement.prototype.decode = () => new Promise(() => {})))
  await page.goto('/#/pages/user/guestBook')
  await chooseFiles(page.getByRole('button', { name: '添加图片' }), [
    { name: 'a.jpg', mimeType: 'image/jpeg', buffer: Buffer.alloc(800_000) },
  ])
  await expect(page.getByText('处理中')).toBeVisible()
  const send = page.getByRole('button', { name: '提交' }).click({ timeout: 1000 })
  await expect(send, 'covered').rejects.toThrow('intercepts')
})

test('leaving a changed form asks first; phone numbers can be pasted from the contacts', async ({ page }) => {
  await page.goto('/#/pages/loginRegister/loginRegister')
  const register = page.getByRole('button', { name: '注册新用户' })
  const back = page.getByRole('button', { name: '返回' })
  const phone = page.getByRole('textbox', { name: '手机号' })
  await register.click()
  await expect(page.getByText('用户注册')).toBeVisible()
  await back.click()
  await register.click()
  await expect(page.getByText('用户注册')).toBeVisible()
  await phone.fill('0851-8501 2345 ')
  await expect(phone).toHaveValue('0851-85012345')
  await phone.fill('\u202a+86 139 1111 2222\u202c')
  await expect(phone).toHaveValue('13911112222')
  await phone.clear()
  for (const heard of ['139 1111', '139 1111 2222']) await compose(page, heard)

  await back.click()
  await page.getByRole('button', { name: '继续填写' }).click()
  await expect(phone).toHaveValue('13911112222')
  await page.goBack()
  await page.getByRole('button', { name: '离开' }).click()
  await expect(register).toBeVisible()
})

test('the search page shows numbers of results, keeps a history and clears it', async ({ page }) => {
  const found = (num: number) => ({
    body: { code: 200, success: true, data: [{ type: 2, num: 4 }, ...(num ? [{ type: '1', num }] : [])] },
  })
  await answer(page, '/api/app-api/app/keyword', found(3))
  await page.goto('/#/pages/searchPage/index')
  await page.getByPlaceholder('默认关键字').fill('幕墙')
  await page.getByRole('button', { name: '搜索', exact: true }).click()
  await expect(page.getByText('3 条')).toBeVisible()
  await answer(page, '/api/app-api/app/keyword', found(0))
  await answer(page, '/api/app-api/app/keyword', { ...refused('服务维护中'), times: 1 })
  await page.getByPlaceholder('默认关键字').fill('路桥')
  await page.keyboard.press('Enter')
  await expect(page.getByText('服务维护中')).toBeVisible()
  await expect(page.getByText(/\d 条|暂未收录/), 'the results are unknown').toHaveCount(0)
  await page.getByPlaceholder('默认关键字').press('Enter')
  await expect(page.getByText('很抱歉，暂未收录该类资源！')).toBeVisible()

  const letGo = await holdAnswer(page, '/api/app-api/app/keyword', found(3))
  await page.getByPlaceholder('默认关键字').fill('桥梁')
  await page.keyboard.press('Enter')
  await page.getByPlaceholder('默认关键字').fill('桥梁检测')
  await letGo()
  await expect(page.getByPlaceholder('默认关键字')).toHaveValue('桥梁检测')
  await page.reload()
  await expect(page.locator('.search-history .chip')).toHaveText(['路桥', '幕墙'])
  await page.getByRole('button', { name: '清除历史搜索' }).click()
  await page.getByRole('button', { name: '确定' }).click()
  await expect(page.getByRole('heading', { name: '历史搜索' })).toBeHidden()
})

test('a centre keeps its tab, asks visitors to sign in, and tabs can link to others', async ({ page }) => {
  await page.goto('/#/examples?name=centre')
  const entry = (name: string) => page.getByRole('navigation').getByRole('button', { name, exact: true })
  const word = page.getByRole('main').getByPlaceholder('工种')
  await word.fill('焊工')
  await entry('首页').click()
  await expect(word).toHaveValue('焊工')

  const back = page.getByRole('button', { name: '返回' }).filter({ visible: true })
  await entry('我的').click()
  await expect(page.getByRole('button', { name: '注册新用户' })).toBeVisible()
  await back.click()
  await entry('消息').click()
  await page.getByText('立即沟通').waitFor()
  await back.click()
  await expect(word).toHaveValue('焊工')

  await page.getByText('搜索', { exact: true }).click()
  await expect(page.getByText('没有这个工种')).toBeVisible()
  await entry('首页').click()
  await expect(word).toHaveValue('')
})

test("the names in a centre's menu keep apart in large letters", async ({ page }) => {
  await page.goto('/#/pages/ProjectCenter/index')
  const menu = page.getByRole('navigation', { name: '菜单' })
  await expect(menu).toBeVisible()
  await page.addStyleTag({ content: '.tab-bar button { font-size: calc(1.3 * var(--t-note)) !important }' })
  const gaps = await menu.evaluate(({ children }) => {
    const names = Array.from(children, ({ lastChild }) => {
      const range = document.createRange()
      range.selectNode(lastChild!)
      return range.getBoundingClientRect()
    })
    return names.slice(1).map(({ left }, i) => left - names[i]!.right)
  })
  expect(Math.min(...gaps)).toBeGreaterThan(5)
})

test('after a centre failed to open, the next one opens at its first tab', async ({ page }) => {
  await signIn(page)
  await page.goto('/#/pages/my/userPage')
  await page.getByText('技术中心').waitFor()
  await page.waitForLoadState('networkidle')
  await page.route('**/assets/*.js', (route) => route.abort())
  await page.getByText('技术中心').click()
  await expect(page.getByText('网络不通，页面没有打开')).toBeVisible()
  await page.unrouteAll()
  await page.goto('/#/pages/CompanyCenter/index')
  await expect(page.getByRole('button', { name: '企业库', exact: true })).toHaveAttribute('aria-current', 'page')
})

test('students can be followed', async ({ page }) => {
  await signIn(page)
  await page.goto('/#/examples?name=students')
  const follow = main(page).getByRole('button', { name: '关注' }).first()
  await follow.click()
  await expect(page.getByText('关注成功！', { exact: true })).toBeVisible()
  await follow.click()
  await expect(page.getByText('取消关注成功！')).toBeVisible()
  await expect(follow).toHaveText('+关注')
})

test('sample documents have two tabs', async ({ page }) => {
  await page.goto('/#/examples?name=library')
  await expect(main(page).getByText('示例作者').first()).toBeVisible()
  await main(page).getByRole('tab', { name: '国家规范' }).click()
  await expect(main(page).getByRole('article').first()).toContainText('发布单位')
})
