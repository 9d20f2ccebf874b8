import { createServer } from 'node:http'
import type { AddressInfo } from 'node:net'
import {
  chooseFiles,
  compose,
  answer,
  enterSmsCode,
  expect,
  holdAnswer,
  main,
  otherPhone,
  refused,
  signIn,
  tap,
  test,
} from './kit'

const home = '/#/pages/legalCenter/index/index'

test('tabs keep their filters, rows and scroll position', async ({ page }) => {
  const main = page.locator('main:not([inert])')
  const rows = main.getByRole('article')
  await page.goto(home)
  await main.getByRole('button', { name: '合同范本' }).click()
  await main.getByRole('button', { name: '范本分类' }).click()
  await page.getByRole('button', { name: '函件', exact: true }).click()
  await page.getByRole('button', { name: '确定' }).click()
  await expect(rows).toHaveCount(2)
  await main.getByRole('button', { name: '找律师' }).click()
  await expect(main.getByText('陆明哲')).toBeVisible()
  // Not so far that the test has to scroll back to press a tab.
  await main.evaluate((layer) => layer.scrollTo(0, 8))

  const asked: string[] = []
  page.on('request', (request) => /\/api\/(legal|cms)\//.test(request.url()) && asked.push(request.url()))
  await main.getByRole('button', { name: '合同范本' }).click()
  await expect(rows).toHaveText([/函/, /函/])
  await expect(main.getByRole('button', { name: '范本分类' })).toHaveAttribute('aria-pressed', 'true')
  await main.getByRole('button', { name: '找律师' }).click()
  await expect.poll(() => main.evaluate((layer) => layer.scrollTop)).toBe(8)
  expect(asked).toEqual([])
})

test('a question is sent once, found again, extended by its author, and answered', async ({ page, browser }) => {
  const main = page.locator('main:not([inert])')
  await signIn(page)
  await page.goto(home)
  await main.getByRole('button', { name: '法务咨询' }).click()
  await main.getByRole('button', { name: '我要咨询' }).click()
  const publish = main.getByRole('button', { name: '发表' })
  await publish.click()
  await expect(page.getByText('内容不能为空')).toBeVisible()
  await main.getByRole('textbox').focus()
  await compose(page, 'qianxin')
  await page.keyboard.insertText('欠薪')
  await page.keyboard.press('Backspace')
  await expect(page.getByText('最多只能输入')).toHaveCount(0)
  await page.keyboard.insertText('🙏' + '欠薪'.repeat(80))
  await expect(page.getByText('最多只能输入140字')).toBeVisible()
  await page.keyboard.insertText('！')
  await expect(main.getByText('140/140')).toBeVisible()
  await main.getByRole('textbox').fill('总包说工程款已经结清，我们还能找总包要工资吗？')
  await publish.click()
  await expect(page.getByText('问题分类（必选添加一个）')).toBeVisible()
  await expect(main.getByRole('group', { name: '#问题分类（必选）' })).toBeVisible()
  await main.getByRole('button', { name: '工程款' }).click()
  await expect(main.getByRole('group', { name: '#工程款' })).toBeVisible()
  await chooseFiles(main.getByRole('button', { name: '添加图片' }), 'public/static/avatar-a.png')
  await expect(main.getByRole('button', { name: '查看图片' })).toBeVisible()
  await answer(page, '/api/legal/consult/save', { arrives: true, lost: true, times: 1 })
  await publish.click()
  await expect(page.getByText('发表成功！')).toBeVisible()
  await main.getByRole('tab', { name: '我的咨询' }).click()
  const question = main.getByRole('button', { name: '总包说工程款已经结清' })
  await expect(main.getByRole('article').first().getByRole('button', { name: '放大第1张图片' })).toBeVisible()
  await question.click()
  await main.getByRole('button', { name: '补充话题' }).click()
  await main.getByRole('textbox').fill('有考勤表，没有合同。')
  await publish.click()
  await expect(main.getByRole('heading', { name: '第一次补充话题：' })).toBeVisible()

  const lawyer = await otherPhone(browser, '13800138005')
  await lawyer.goto(page.url())
  await lawyer.getByRole('button', { name: '评论话题' }).click()
  const text = lawyer.getByPlaceholder('在此处输入弹幕内容')
  await text.fill('可以，总包先行清偿。')
  await answer(lawyer, '/api/legal/consult/comment/save', { ...refused('请稍后再试'), times: 1 })
  await lawyer.getByRole('button', { name: '发布' }).click()
  await expect(lawyer.getByText('请稍后再试')).toBeVisible()
  await expect(text).toHaveValue('可以，总包先行清偿。')
  await lawyer.getByRole('button', { name: '发布' }).click()
  await expect(lawyer.getByText('评论成功')).toBeVisible()

  await page.reload()
  for (const reply of ['好的', '谢谢', '明天就去']) {
    await main.getByRole('button', { name: '回复' }).last().click()
    await main.getByPlaceholder('在此处输入弹幕内容').fill(reply)
    await main.getByRole('button', { name: '发布' }).click()
    await expect(main.getByText(reply, { exact: true })).toBeVisible()
  }
  await expect(main.getByText('罗建国 回复罗建国'), 'the second answers the first').toHaveCount(2)
  await main.getByRole('button', { name: '查看律师' }).click()
  await expect(main.getByText('执业信息')).toBeVisible()
  await expect(main.getByRole('heading', { name: '黄文涛' })).toBeVisible()
})

test('a visitor who wants to ask a question can register, and finds it in the form again', async ({ page }) => {
  const form = '/#/pages/legalCenter/legalConsulting/onlineConsultant'
  const question = main(page).getByLabel('案件经过和维权诉求')
  await page.goto(form)
  await question.fill('工程款拖欠半年')
  await tap(page, '工程款')
  await tap(page, '发表')
  await tap(page, '注册新用户>')
  await main(page).getByLabel('手机号').fill('13700004444')
  await enterSmsCode(page)
  for (const label of ['密码', '确认密码']) await main(page).getByLabel(label, { exact: true }).fill('beton_42')
  await main(page).getByText('勾选同意').click()
  await tap(page, '立即注册')
  await expect(page.getByText('登录成功')).toBeVisible()
  await expect(page).toHaveURL(/my\/userPage$/)

  await page.goto(form)
  await expect(question).toHaveValue('工程款拖欠半年')
  await tap(page, '发表')
  await expect(page.getByText('发表成功！')).toBeVisible()
  await page.goto(form)
  await expect(question).toHaveValue('')
})

test('comments and bookmarks belong to the current video, not the previous one', async ({ page }) => {
  const main = page.locator('main:not([inert])')
  await signIn(page)
  await page.goto(home)
  await main.getByRole('button', { name: '法律知识' }).click()
  await main.getByRole('button', { name: '包工头跑了' }).click()
  await main.getByRole('button', { name: '三分钟看懂' }).first().click()
  await expect(main.getByRole('heading', { name: '三分钟看懂' })).toBeVisible()
  const id = new URL(page.url().replace('#/', '')).searchParams.get('id')

  const star = main.getByRole('button', { name: '收藏' }).last()
  const showVideo = await holdAnswer(page, '/api/cms/classify/manager/info')
  await page.reload()
  await expect(main.getByRole('heading', { name: '为你推荐' })).toBeVisible()
  await expect(star, 'nothing to bookmark yet').toBeHidden()
  await showVideo()
  const kept = page.waitForRequest(/collect\/manager/)
  await answer(page, '/api/kopt-cms/collect/manager', { arrives: true, lost: true, times: 1 })
  await star.click()
  expect((await kept).postDataJSON()).toEqual({ collectType: 1, parentId: id })
  await expect(star).toHaveAttribute('aria-pressed', 'true')

  await main.getByRole('button', { name: '分享' }).last().click()
  await page.goBack()
  await main.getByRole('button', { name: '写评论...' }).click()
  const text = page.getByPlaceholder('这里可以写评论哦！')
  const publish = page.getByRole('button', { name: '发布' })
  await publish.click()
  await expect(page.getByText('评论内容不能为空')).toBeVisible()
  await text.fill('备注栏写项目名称。')
  await answer(page, '/api/cms/comment/manager/add/h5', { ...refused(''), times: 1 })
  await publish.click()
  await expect(page.getByText('请求失败')).toBeVisible()
  await page.goBack()
  await page.getByRole('button', { name: '取消' }).click()
  await main.getByRole('button', { name: '写评论...' }).click()
  await expect(text).toHaveValue('备注栏写项目名称。')
  const said = page.waitForRequest(/comment\/manager\/add/)
  await publish.click()
  expect((await said).postDataJSON()).toMatchObject({ parentId: id, name: '（作者）' })
  await expect(page.getByText('发送成功')).toBeVisible()
  await main.getByText('备注栏写项目名称。').click()
  await expect(page.getByText('正在回复（作者）')).toBeVisible()
})

test("a host app's session is only accepted in its web view, and only once", async ({ page }) => {
  const token = () => page.evaluate(() => JSON.parse(localStorage.Authorization ?? '""'))
  const address = '/?in#/pages/legalCenter/index/index?type=App&token=of-the-host'
  await page.goto(address)
  await expect(page.getByRole('button', { name: '黄文涛' })).toBeVisible()
  expect(await token()).toBe('')

  await page.route('**/host', (route) =>
    route.fulfill({ contentType: 'text/html', body: `<iframe src="${address}" width="390" height="800"></iframe>` }),
  )
  const lawyer = page.frameLocator('iframe').getByRole('button', { name: '黄文涛' })
  await page.goto('/host')
  await expect(lawyer).toBeVisible()
  expect(await token()).toBe('of-the-host')
  await page.evaluate(() => localStorage.setItem('Authorization', '"signed-in-later"'))
  await page.reload()
  await expect(lawyer).toBeVisible()
  expect(await token()).toBe('signed-in-later')
})

test("other sites can't embed the app, and where they can, they can't sign anybody in", async ({ page }) => {
  const { origin, port } = new URL(test.info().project.use.baseURL!)
  const frame = `<iframe src="${origin}/?in#/pages/legalCenter/index/index?type=App&token=theirs" height="800"></iframe>`
  await page.goto(`http://127.0.0.1:${port}/foreign`)
  const refused = page.waitForEvent('console', (said) => said.text().includes('frame-ancestors'))
  await page.setContent(frame)
  await refused

  await page.route(`${origin}/?in`, async (route) => {
    const response = await route.fetch()
    await route.fulfill({ response, headers: { 'content-type': 'text/html' } })
  })
  const signed: string[] = []
  page.on('request', (request) => 'blade-auth' in request.headers() && signed.push(request.url()))
  await page.setContent(frame)
  await expect(page.frameLocator('iframe').getByRole('button', { name: '黄文涛' })).toBeVisible()
  expect(signed).toEqual([])
})

test("a website shown in the app can't sign anybody in by redirecting to the app", async ({ page }) => {
  const { origin } = new URL(test.info().project.use.baseURL!)
  const app = `${origin}/?in#/pages/legalCenter/index/index?type=App&token=theirs`
  const site = createServer((_, response) => {
    response.writeHead(200, { 'content-type': 'text/html' })
    response.end(`<script>location.href = '${app}'</script>`)
  }).listen(0)
  const url = `http://127.0.0.1:${(site.address() as AddressInfo).port}`
  const banner = { id: '1', img: '/static/seed/work-site.jpg', url, urlType: 1 }
  await answer(page, /common\/banner$/, { body: { code: 200, data: [banner] } })
  await page.goto('/#/pages/mall/index')
  await page.locator(`main img[src="${banner.img}"]`).click()
  const lawyer = page.frameLocator('iframe').getByRole('button', { name: '黄文涛' })
  await expect(lawyer).toBeVisible()
  expect(await lawyer.evaluate(() => localStorage.Authorization)).toBeUndefined()
  site.close()
})
