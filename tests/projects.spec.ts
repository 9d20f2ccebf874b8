import { firstAccount } from '../service/accounts'
import { ProjectCenter } from '../src/api/projectCenter'
import { answer, callService, expect, letStaffDecide, holdAnswer, otherPhone, signIn, test } from './kit'

const name = '湖滨栈道栏杆更换'

test('a project is posted, approved, awarded to a bidder, logged and completed', async ({ page, browser }) => {
  const main = page.getByRole('main')
  let posted = 0
  page.on('request', (request) => request.url().endsWith('/api/api-edu/engineering') && posted++)

  await signIn(page)
  await page.goto('/')
  await page.getByRole('button', { name: '发布需求' }).click()
  await main.getByRole('button', { name: '项目需求' }).click()
  await main.getByLabel('项目名称').fill('长'.repeat(31))
  await expect(page.getByText('最多只能输入30字')).toBeVisible()
  await expect(main.getByLabel('项目名称')).toHaveValue('长'.repeat(30))
  await main.getByLabel('项目名称').fill(name)
  await expect(main.getByLabel('项目类型'), 'the first one is the default').toHaveValue(/\S/)
  await main.getByRole('button', { name: '发布' }).click()
  await expect(page.getByText('请输入项目内容！')).toBeVisible()
  await main.getByLabel('项目内容').fill('木栏杆换成耐候钢，约四百米。<img src=x onerror="document.title=1">')
  await main.getByLabel('项目地区').click()
  await page.getByRole('button', { name: '确定' }).click()
  await main.getByRole('button', { name: '发布' }).dblclick()
  await expect(page.getByText('项目已提交，工作人员将尽快与您联系审核！')).toBeVisible()
  await expect(page).toHaveURL(/agMyDemand$/)
  expect(posted).toBe(1)
  const own = main.getByRole('article').filter({ hasText: name })
  await expect(own).toContainText('待审核')
  await expect(own).toContainText('面议')

  const provider = await otherPhone(browser, '13800138002')
  const theirs = provider.getByRole('main')
  await letStaffDecide(page)
  await provider.goto('/#/pages/project/project')
  await theirs.getByRole('searchbox').fill('湖滨 栈道')
  await theirs.getByRole('button', { name }).click()
  await theirs.getByRole('button', { name: '我要投标' }).click()
  await expect(provider.getByText('投标成功！')).toBeVisible()
  await expect(theirs.getByText('已有1人参与投标')).toBeVisible()
  const late = await otherPhone(browser, '13800138005')
  await late.goto(provider.url())
  const bid = late.getByRole('main').getByRole('button', { name: '我要投标' })
  await expect(bid).toBeVisible()

  await main.getByRole('tab', { name: '招标中' }).click()
  await own.getByRole('button', { name: '去选标' }).click()
  await answer(page, ProjectCenter.tenderChoose, { lost: true, arrives: true, times: 1 })
  for (const reply of ['取消', '确定']) {
    await main.getByRole('article').filter({ hasText: '杨秀芬' }).getByRole('button', { name: '选Ta中标' }).click()
    await page.getByRole('button', { name: reply, exact: true }).click()
  }
  await expect(page.getByText('选择成功！')).toBeVisible()
  await expect(main.getByRole('article').filter({ hasText: '杨秀芬' })).toContainText('已中标')
  await expect(main.getByRole('button', { name: '选Ta中标' })).toHaveCount(0)
  await bid.click()
  await expect(late.getByText('项目状态已变化')).toBeVisible()
  await expect(bid).toHaveCount(0)

  await provider.goto('/#/pages/ProjectCenter/myTender/agIndex')
  const won = theirs.getByRole('article').filter({ hasText: name })
  await expect(won).toContainText(firstAccount.phone)
  await won.getByRole('button', { name: '更新日志' }).click()
  await theirs.getByRole('textbox').fill('旧栏杆已拆除')
  await answer(provider, '/api/api-eng/engineering/log/submit', { lost: true, arrives: true, times: 1 })
  await theirs.getByRole('button', { name: '保存' }).click()
  await won.getByRole('button', { name }).click()
  await expect(theirs.getByText('旧栏杆已拆除'), 'once').toBeVisible()
  const engId = new URLSearchParams(provider.url().split('?')[1]).get('orderNo')
  for (let day = 1; day < 11; day++)
    await callService(provider, '/api/api-eng/engineering/log/submit', { engId, remark: `第${day}天` })
  await provider.reload()
  await expect(theirs.getByText('第10天')).toBeVisible()
  await expect(theirs.getByText('旧栏杆已拆除')).toBeVisible()

  await page.getByRole('button', { name: '返回' }).last().click()
  await expect(main.getByRole('button', { name: '去选标' }).first()).toBeVisible()
  await expect(own, 'the list below shows the selected bidder').toHaveCount(0)
  await main.getByRole('tab', { name: '进行中' }).click()
  await answer(page, ProjectCenter.engineeringFinish, { lost: true, arrives: true, times: 1 })
  await own.getByRole('button', { name: '点击完成' }).click()
  await page.getByRole('button', { name: '确定' }).click()
  await expect(page.getByText('已结束当前需求')).toBeVisible()
  await main.getByRole('tab', { name: '已结束' }).click()
  await expect(own).toContainText('杨秀芬')
  expect(await page.title(), "scripts in user input didn't run").not.toBe('1')
})

test("an answer after going back updates the list, and doesn't close another page", async ({ page }) => {
  const main = page.getByRole('main')
  const back = page.getByRole('button', { name: '返回' }).last()
  await signIn(page)
  await page.goto('/#/pages/ProjectCenter/personalCenter/agMyDemand')
  const demand = main.getByRole('article').first()
  await demand.getByRole('button', { name: '去选标' }).click()
  const choose = await holdAnswer(page, '/api/api-eng/tender/choose')
  const select = main.getByRole('button', { name: '选Ta中标' }).first()
  await select.click()
  await page.getByRole('button', { name: '确定' }).click()
  await expect(select, 'looks pressed until the answer').toHaveCSS('opacity', '0.6')
  await back.click()
  await choose()
  await expect(demand).toContainText('进行中')

  const log = '/api/api-eng/engineering/log/submit'
  await page.goto('/#/pages/ProjectCenter/myTender/agIndex')
  await expect(main.getByText('还没有这样的投标')).toBeVisible()
  await page.goto('/#/pages/ProjectCenter/myTender/demandDescription?id=1')
  const save = await holdAnswer(page, log, { body: { code: 200, success: true, data: null } })
  await main.getByRole('textbox').fill('旧栏杆已拆除')
  await main.getByRole('button', { name: '保存' }).click()
  await back.click()
  await page.getByRole('button', { name: '离开' }).click()
  await save()
  await expect(page).toHaveURL(/agIndex$/)
})

test('a bidder can be chosen while the project is open, however the service numbers the states of bids', async ({
  page,
}) => {
  await signIn(page)
  const bid = { status: 1, engEngineering: { status: 3 }, engProvider: { userId: '1', providerName: '杨秀芬' } }
  await answer(page, ProjectCenter.tenderListes, { body: { code: 200, data: { records: [bid], pages: 1 } } })
  await page.goto('/#/pages/ProjectCenter/personalCenter/agBidderList?id=1')
  await expect(page.getByRole('button', { name: '选Ta中标' })).toBeVisible()
})

test('only providers can bid; others are asked to apply first, and visitors to sign in', async ({ page }) => {
  await page.goto('/#/pages/project/project')
  const main = page.getByRole('main')
  await main.getByRole('button', { name: '住宅楼土建结算审核' }).click()
  await main.getByRole('button', { name: '我要投标' }).click()
  await expect(page).toHaveURL(/loginRegister$/)

  await signIn(page)
  await page.reload()
  await page.getByRole('button', { name: '返回' }).last().click()
  await main.getByRole('button', { name: '我要投标' }).click()
  await expect(page.getByRole('alertdialog')).toContainText('您还未认证服务商，是否前去申请？')
  await page.getByRole('button', { name: '去申请' }).click()
  await expect(page).toHaveURL(/authentication\/index$/)
})

test("after a bid the list updates and keeps its position; after viewing it isn't reloaded", async ({ page }) => {
  const main = page.getByRole('main')
  const asked: string[] = []
  page.on('request', (request) => request.url().includes('/engineering/list') && asked.push(request.url()))
  await signIn(page, { ...firstAccount, phone: '13800138002' })
  await page.goto('/#/pages/project/project')
  await main.getByRole('article').nth(9).scrollIntoViewIfNeeded()
  await expect(main.getByRole('article').nth(10)).toBeAttached()
  const title = await main.getByRole('article').filter({ hasText: '招标中' }).last().getByRole('heading').innerText()
  const demand = main.getByRole('article').filter({ hasText: title })
  const bids = Number((await demand.innerText()).match(/(\d+)人投标/)?.[1] ?? 0)
  await demand.scrollIntoViewIfNeeded()
  const place = await main.evaluate((layer) => layer.scrollTop)

  await demand.click()
  await expect(main.getByRole('button', { name: '我要投标' })).toBeVisible()
  asked.length = 0
  await page.goBack()
  await expect(demand).toBeInViewport()
  expect(asked).toEqual([])

  await demand.click()
  await main.getByRole('button', { name: '我要投标' }).click()
  await expect(main.getByText(`已有${bids + 1}人参与投标`)).toBeVisible()
  await answer(page, ProjectCenter.engineeringList, { lost: true, times: 1 })
  await page.goBack()
  await demand.click()
  await expect(main.getByText(`已有${bids + 1}人参与投标`)).toBeVisible()
  await page.goBack()
  await expect(demand).toContainText(`${bids + 1}人投标`)
  expect(await main.evaluate((layer) => layer.scrollTop)).toBe(place)
})

test("a bid that never arrived isn't reported as successful because of somebody else's", async ({ page }) => {
  const main = page.getByRole('main')
  await signIn(page, { ...firstAccount, phone: '13800138002' })
  await page.goto('/#/pages/project/project')
  await main
    .getByRole('article')
    .filter({ hasText: '招标中' })
    .filter({ hasText: /[1-9]人投标/ })
    .first()
    .click()
  await answer(page, ProjectCenter.tenderSubmit, { lost: true, times: 1 })
  await main.getByRole('button', { name: '我要投标' }).click()
  await expect(page.getByText('网络错误，请重试')).toBeVisible()
  await main.getByRole('button', { name: '我要投标' }).click()
  await expect(page.getByText('投标成功！')).toBeVisible()
})

test('searching clears the filters, and filtering clears the search', async ({ page }) => {
  const main = page.getByRole('main')
  const rows = main.getByRole('article')
  await answer(page, '/api/api-edu/engineering/list', { lost: true, times: 1 })
  await page.goto('/#/pages/project/project')
  await main.getByRole('button', { name: '重新加载' }).click()
  await expect(rows.nth(9)).toBeVisible()

  await main.getByRole('searchbox').fill(' 塔 吊 ')
  await expect(rows).toHaveCount(1)
  await main.getByRole('button', { name: '招标状态' }).click()
  await main.getByRole('button', { name: '进行中', exact: true }).last().click()
  await expect(main.getByRole('searchbox')).toHaveValue('')
  await expect(rows.first()).toContainText('进行中')
  await main.getByRole('button', { name: '项目类型' }).click()
  await main.getByRole('button', { name: '工程设计', exact: true }).click()
  await main.getByRole('button', { name: '建筑设计', exact: true }).click()
  await expect(rows).toHaveCount(1)
  await main.getByRole('searchbox').fill('吊')
  await expect(main.getByRole('button', { name: '招标状态' })).toBeVisible()
  await expect(rows).toHaveCount(2)
})

test('types without sub-types can be selected, both as a filter and in a new project', async ({ page }) => {
  const main = page.getByRole('main')
  const data = [
    { dictKey: '9', dictValue: '零星用工', children: null },
    { dictKey: '5', dictValue: '工程设计', children: [{ dictKey: '501', dictValue: '建筑设计' }] },
  ]
  await answer(page, '/api/base-api/dict/dictionary-tree', { body: { code: 200, success: true, data } })
  await signIn(page)
  await page.goto('/#/pages/project/project')
  await main.getByRole('button', { name: '项目类型' }).click()
  const asked = page.waitForRequest((request) => request.url().includes('categoryId=9'))
  await main.getByRole('button', { name: '零星用工' }).click()
  await asked

  await page.getByRole('button', { name: '发布需求' }).click()
  await main.getByRole('button', { name: '项目需求' }).click()
  await main.getByLabel('项目名称').fill(name)
  await main.getByLabel('项目内容').fill('两名力工，三天')
  await main.getByLabel('项目地区').click()
  await page.getByRole('button', { name: '确定' }).click()
  const posted = page.waitForRequest((request) => request.url().endsWith('/api/api-edu/engineering'))
  await main.getByRole('button', { name: '发布' }).click()
  expect((await posted).postDataJSON()).toMatchObject({ categoryId: '9,9', categoryName: '零星用工' })
})

test('the details of a project are collected with its labels', async ({ page }) => {
  const add = page.getByRole('button', { name: '添加' })
  await page.goto('/#/examples?name=projectRelease')
  await add.click()
  await expect(page.getByText('请输入服务标签！')).toBeVisible()
  for (const label of ['土建', '测量', '土建']) {
    await page.getByLabel('服务标签').fill(label)
    await add.click()
  }
  await page.getByRole('button', { name: '删除测量' }).click()
  await page.getByRole('button', { name: '月结' }).click()
  await expect(page.getByText('"payWay": 4')).toContainText('[ "土建", "土建" ]')
})
