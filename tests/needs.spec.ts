import type { Page } from '@playwright/test'
import { firstAccount } from '../service/accounts'
import { seedId } from '../service/kit'
import {
  chooseFiles,
  answer,
  expect,
  holdRequest,
  lostAnswers,
  otherPhone,
  pickValues,
  refused,
  signIn,
  test,
  waitUntilIdle,
} from './kit'

const [publisher, provider] = ['13800138000', '13800138001']
const need = (state: string) => seedId(`need ${state} 罗建国`)
const detail = (id: string) => `/#/pages/ProjectCenter/demandDetails/index?orderNo=${id}`
const form = (name: string, query: object) =>
  `/#/pages/ProjectCenter/formPage/${name}?${new URLSearchParams({ ...query })}`

/** Counts the app's writing requests to a path. */
function callsOf(page: Page, path: string) {
  const calls: Record<string, unknown>[] = []
  page.on('request', (request) => {
    if (request.method() === 'POST' && request.url().endsWith(path)) calls.push(request.postDataJSON())
  })
  return calls
}

async function fillRequest(page: Page) {
  const main = page.getByRole('main')
  await main.getByRole('button', { name: '申请验收' }).click()
  for (const [set, name] of [
    ['1、', 'avatar.png'],
    ['2、', 'avatar-a.png'],
  ]) {
    const add = main.getByRole('group', { name: set }).getByRole('button', { name: '上传文件' })
    await chooseFiles(add, `public/static/${name}`)
  }
  await expect(main.getByRole('paragraph').filter({ hasText: /avatar.*png/, hasNotText: '%' })).toHaveCount(2)
  return main.getByRole('button', { name: '确认提交' })
}
async function askAcceptance(page: Page) {
  await (await fillRequest(page)).dblclick()
  await expect(page.getByText('已提交，等待需求方验收')).toBeVisible()
  await page.goBack()
}

test('a project goes from the selected bid to the agreement, the accepted phase and the rating', async ({
  page,
  browser,
}) => {
  const main = page.getByRole('main')
  const yes = page.getByRole('button', { name: '确定' })
  const link = { name: '《补充需求协议》' }
  const entries = callsOf(page, '/log/save')
  await signIn(page)
  await page.goto(detail(need('waiting')))
  await expect(main.getByText(/ 23:59:59$/)).toHaveCount(2)
  const bid = main.getByRole('article').filter({ hasText: '周德明' })
  await bid.getByRole('button', { name: '选TA中标' }).click()
  await yes.click()
  await expect(page.getByText('选标成功！')).toBeVisible()

  await main.getByRole('button', { name: '发起协议' }).click()
  const send = main.getByRole('button', { name: /^确\s+认$/ })
  await send.click()
  await expect(page.getByText('请输入服务项目描述！')).toBeVisible()
  await main.getByLabel('服务项目').fill('清单编制')
  await pickValues(page, '开始日期')
  await pickValues(page, '结束日期')
  await send.click()
  await expect(page.getByText('请输入项目阶段！')).toBeVisible()
  await main.getByRole('button', { name: '+添加新的项目阶段' }).click()
  await main.getByLabel('项目阶段').fill('初稿')
  await main.getByLabel('具体内容及交付结果').fill('一份')
  await main.getByLabel('付款金额').fill('0')
  await main.getByLabel('所需工时').fill('5')
  await main.getByRole('button', { name: '确认添加' }).click()
  await expect(page.getByText('请输入付款金额！')).toBeVisible()
  await main.getByLabel('付款金额').fill('0.5')
  await main.getByRole('button', { name: '确认添加' }).click()
  await expect(main.getByRole('button', { name: '+添加新的项目阶段' })).toHaveCount(0)
  await send.click()
  await expect(main.getByRole('button', link)).toBeVisible()

  const other = await otherPhone(browser, provider)
  const theirs = other.getByRole('main')
  const theirEntries = callsOf(other, '/log/save')
  await other.goto(detail(need('waiting')))
  await theirs.getByRole('button', link).click()
  await expect(theirs.getByText(/^\d{4}-\d\d-\d\d$/), 'start and end').toHaveCount(2)
  await theirs.getByRole('button', { name: '确认并签署协议' }).click()
  await expect(theirs.getByText('已签署')).toBeVisible()
  await other.goBack()
  await askAcceptance(other)
  await theirs.getByRole('button', { name: '申请验收' }).click()
  await expect(theirs.getByText('已提交，等待需求方验收'), 'each phase is requested once').toBeVisible()
  await other.goBack()

  const decisions = callsOf(page, '/check/status')
  await page.reload()
  await main.getByRole('button', { name: '查看详情' }).click()
  await expect(main.getByRole('button', { name: /avatar/ }), 'the other file opens after the payment').toHaveText(
    'avatar.png',
  )
  await main.getByRole('button', { name: '拒绝验收' }).click()
  await page.getByRole('button', { name: '确认拒绝' }).click()
  await expect(main.getByText('您已拒绝验收')).toBeVisible()
  await expect(main.getByText('验收完成')).toHaveCount(0)

  await other.reload()
  await expect(theirs.getByText('拒绝理由：验收文件未达到我的要求')).toBeVisible()
  await askAcceptance(other)
  await page.reload()
  await main.getByRole('button', { name: '查看详情' }).first().click()
  await main.getByRole('button', { name: '确认验收' }).dblclick()
  await expect(main.getByText('您已确认验收并付款0.5元')).toBeVisible()
  expect(decisions).toHaveLength(2)

  await other.reload()
  await expect(theirs.getByText('需求方已确认验收并付款0.5元')).toBeVisible()
  await expect(theirs.getByText('服务打分'), "users can't rate themselves").toHaveCount(0)
  const scores = callsOf(page, '/roleservicemarkscore/save')
  await main.getByRole('radio').nth(3).click()
  await main.getByRole('checkbox', { name: '匿名评价' }).click()
  await main.getByRole('button', { name: '提交' }).click()
  await page.getByRole('button', { name: '知道了' }).click()
  await expect(main.getByText('评价成功')).toBeVisible()
  expect(scores).toMatchObject([{ score: 8, anonymoused: true }])
  expect(
    entries.map(({ logType }) => logType),
    'one for each step',
  ).toEqual([2, 1, 5])
  expect(theirEntries.map(({ logType }) => logType)).toEqual([2, 4, 4])
})

const agreementOf = (state: string) => seedId(`agreement ${need(state)}`)
const review = (state: string) =>
  form('documentAcceptance', { id: seedId(`check 1 ${need(state)}`), parentId: need(state), type: 'true' })
const signing = form('signDemandAgreement', { parentId: need('agreement'), id: agreementOf('agreement') })
const revision = form('demandAgreement', { id: need('declined'), refused: agreementOf('declined') })
const send = { name: /^(确\s+认|确认并签署协议|确认验收)$/ }

// Each step is taken in one of these forms by the first person, and read by the second.
for (const [i, [what, state, address, path, people, text, times]] of (
  [
    ['agreement', 'declined', revision, 'agreement', [publisher, provider], '需求方发起了', 2],
    ['signature', 'agreement', signing, 'agreement/status', [provider, publisher], '中标方同意并签署了', 1],
    ['payment', 'asked', review('asked'), 'check/status', [publisher, provider], '需求方已确认验收并付款', 1],
  ] as const
).entries()) {
  const [fate, lost] = lostAnswers[i]!
  test(`after ${fate} and without a line, the ${what} gets its entry from another phone of its author`, async ({
    browser,
  }) => {
    const author = await otherPhone(browser, people[0])
    await author.goto(address)
    await expect(author.getByRole('button', send)).toBeVisible()
    await waitUntilIdle(author)
    await answer(author, /api-project-new/, { lost: true })
    await answer(author, `/api/api-project-new/${path}`, lost)
    await author.getByRole('button', send).click()
    await waitUntilIdle(author)
    await author.context().close()

    const phone = await otherPhone(browser, people[0])
    const entries = callsOf(phone, '/log/save')
    for (const visit of ['writes the entry', 'finds it']) {
      await phone.goto(detail(need(state)))
      await phone.reload()
      await expect.poll(() => entries.length, visit).toBe(1)
      await waitUntilIdle(phone)
    }
    const other = await otherPhone(browser, people[1])
    await other.goto(detail(need(state)))
    await expect(other.getByText(text)).toHaveCount(times)
    expect(entries).toHaveLength(1)
  })
}

for (const [what, fate] of [...lostAnswers, ['a lost entry', undefined]] as const)
  test(`after ${what}, the money is released once, and the log says so`, async ({ page }) => {
    const decisions = callsOf(page, '/check/status')
    await signIn(page)
    await page.goto(review('asked'))
    if (fate) await answer(page, '/api/api-project-new/check/status', fate)
    else await answer(page, '/api/api-project-new/log/save', { lost: true, times: 1 })
    await page.getByRole('button', send).click()
    await expect(page.getByText('您已确认验收并付款')).toHaveCount(1)
    await expect(page.getByText('网络错误')).toHaveCount(0)
    expect(decisions).toHaveLength(1)
  })

test('a rating that was saved despite an error shows, and is not asked for again', async ({ page }) => {
  await signIn(page)
  await page.goto(detail(need('finished')))
  await answer(page, '/api/api-project-new/roleservicemarkscore/save', {
    body: { code: 500, msg: '系统繁忙' },
    arrives: true,
  })
  await page.getByRole('radio').nth(3).click()
  await page.getByRole('button', { name: '提交' }).click()
  await page.getByRole('button', { name: '知道了' }).click()
  await expect(page.getByText('评价成功')).toBeVisible()
  await expect(page.getByText('您对服务费满意吗？')).toHaveCount(0)
})

test('a payment without an entry appears although the next phase was requested, and so does the next payment', async ({
  page,
  browser,
}) => {
  const other = await otherPhone(browser, provider)
  await signIn(page)
  await page.goto(review('asked'))
  await answer(page, /log/, { lost: true, times: 3 })
  await page.getByRole('button', send).click()
  await expect(page.getByText('交易完成')).toBeVisible()
  await other.goto(detail(need('asked')))
  await askAcceptance(other)

  await page.reload()
  await expect(page.getByText('您已确认验收并付款')).toHaveCount(1)
  await page.getByRole('button', { name: '查看详情' }).first().click()
  await page.getByRole('button', send).click()
  await expect(page.getByText('您已确认验收并付款')).toHaveCount(2)
})

test('after a chat the publisher sees what the provider has done meanwhile', async ({ page, browser }) => {
  const other = await otherPhone(browser, provider)
  await signIn(page)
  await page.goto(detail(need('signed')))
  await page.getByRole('button', { name: '发消息' }).click()
  await expect(page).toHaveURL(/chat/)
  await other.goto(detail(need('signed')))
  await askAcceptance(other)
  await page.goBack()
  await expect(page.getByText('申请验收')).toBeVisible()
})

test('nothing is added to a complete log, whichever entry comes first', async ({ page, browser }) => {
  const other = await otherPhone(browser, provider)
  await signIn(page)
  await page.route('**/api-project-new/log?*', async (route) => {
    const response = await route.fetch()
    const json = await response.json()
    json.data.records.reverse()
    await route.fulfill({ response, json })
  })
  for (const phone of [page, other]) {
    const entries = callsOf(phone, '/log/save')
    for (const state of ['declined', 'phase', 'finished']) {
      await phone.goto(detail(need(state)))
      await phone.reload({ waitUntil: 'networkidle' })
    }
    expect(entries).toEqual([])
  }
})

test('a decision that arrives after its timeout can be sent again, and counts once', async ({ page }) => {
  const entries = callsOf(page, '/log/save')
  await signIn(page)
  await page.goto(review('asked'))
  const arrive = await holdRequest(page, '/api/api-project-new/check/status')
  await page.getByRole('button', send).click()
  await expect(page.getByText('系统错误！')).toBeVisible()
  // It has looked for the decision, and not found it.
  await waitUntilIdle(page)
  await arrive()
  await page.getByRole('button', send).click()
  await expect(page.getByText('这一步之前已经完成')).toBeVisible()
  await expect(page.getByText('您已确认验收并付款')).toHaveCount(1)
  expect(entries).toHaveLength(1)
})

test('a provider refuses an agreement', async ({ browser }) => {
  const page = await otherPhone(browser, provider)
  await page.goto(signing)
  await page.getByRole('button', { name: '取消协议' }).click()
  await expect(page.getByText('已拒绝')).toBeVisible()
})

test('who leaves the form before the answer finds one entry', async ({ browser }) => {
  const page = await otherPhone(browser, provider)
  const entries = callsOf(page, '/log/save')
  await page.goto(detail(need('agreement')))
  await page.getByRole('button', { name: '《补充需求协议》' }).click()
  let letGo = () => {}
  const held = new Promise<void>((resolve) => (letGo = resolve))
  await page.route('**/agreement/status', async (route) => {
    const response = await route.fetch()
    await held
    await route.fulfill({ response })
  })
  await page.getByRole('button', send).click()
  const isMissed = page.waitForResponse(/agreement\/list/)
  await page.goto(detail(need('agreement')))
  await isMissed
  letGo()
  await expect(page.getByText('您已确认并签署了')).toBeVisible()
  await page.reload()
  await expect(page.getByText('您已确认并签署了')).toBeVisible()
  expect(entries).toHaveLength(1)
})

test('a request for acceptance can be sent again after an error, and appears once', async ({ browser }) => {
  const page = await otherPhone(browser, provider)
  await page.goto(detail(need('signed')))
  const button = await fillRequest(page)
  for (const path of ['check', 'log/save']) {
    await answer(page, `/api/api-project-new/${path}`, { ...refused('稍后再试'), arrives: path === 'check', times: 1 })
    await button.click()
    await expect(page.getByText('稍后再试')).toBeVisible()
  }
  await button.click()
  await expect(page.getByText('已提交，等待需求方验收')).toBeVisible()
  await page.goBack()
  await expect(page.getByText('你申请对方验收')).toHaveCount(1)
})

test('only the provider can sign, and only the client can pay, whatever the address contains', async ({
  page,
  browser,
}) => {
  const other = await otherPhone(browser, provider)
  await signIn(page)
  for (const [address, text, right, wrong] of [
    [signing, '项目阶段与支付方式', other, page],
    [review('asked'), '3、申请验收金额', page, other],
  ] as const) {
    for (const phone of [right, wrong]) await phone.goto(address)
    await expect(right.getByRole('button', send)).toBeVisible()
    await expect(wrong.getByText(text)).toBeVisible()
    await expect(wrong.getByRole('button', send)).toHaveCount(0)
  }
})

test('without a phase nothing can be requested, and a deposit shows whether it was paid', async ({ page }) => {
  const main = page.getByRole('main')
  await signIn(page)
  await page.goto(form('applicationForAcceptance', { id: need('chosen') }))
  await expect(page.getByText('现在没有可以申请验收的项目阶段')).toBeVisible()

  await page.goto(form('bond', {}))
  const ordered = page.waitForRequest('**/bond/pay')
  const pay = async (choice: string) => {
    await main.getByLabel('本次缴纳金额').fill('200')
    await main.getByRole('button', { name: /^确\s+认$/ }).click()
    await page.getByRole('alertdialog').getByRole('button', { name: choice }).click()
  }
  for (const [choice, told] of [
    ['取消', '付款没有完成，保证金未缴纳'],
    ['成功', '保证金缴纳成功！'],
  ] as const) {
    await pay(choice)
    await expect(page.getByText(told)).toBeVisible()
  }
  expect((await ordered).postDataJSON()).toMatchObject({ payWay: '2', quitUrl: '' })
  await answer(page, '/api/bond-pay-notify', { lost: true, times: 1 })
  await pay('成功')
  await expect(page.getByText('付款还没有结果')).toBeVisible()
})

test('a rejected agreement keeps its data for the next version, separately from other projects', async ({ page }) => {
  const main = page.getByRole('main')
  await signIn(page)
  await page.goto(detail(need('declined')))
  await main.getByRole('button', { name: '《补充需求协议》' }).first().click()
  await expect(main.getByLabel('服务项目')).toHaveValue(/\S/)
  await main.getByRole('button', { name: '一次性支付' }).click()
  await expect(page.getByText('有存在多个项目阶段, 请先删除其它多余的项目阶段！')).toBeVisible()
  await main.getByLabel('服务项目').fill('全套图纸')
  await main.getByRole('button', { name: '修改并交付成果' }).click()
  await main.getByRole('button', { name: '修改', exact: true }).click()
  await expect(main.getByLabel('项目阶段')).toHaveValue(/\S/)
  await page.reload()
  await expect(main.getByLabel('项目阶段')).toHaveValue(/\S/)
  await main.getByLabel('项目阶段').fill('交付图纸')
  await page.goBack()
  // The input is kept, but no phase loses its amount.
  await main.getByRole('button', { name: '交付图纸' }).click()
  await main.getByRole('button', { name: '修改', exact: true }).click()
  const amount = main.getByLabel('付款金额')
  const agreed = await amount.inputValue()
  await amount.press('End')
  for (let digits = agreed.length; digits; digits--) await amount.press('Backspace')
  await expect(amount).toHaveValue('')
  await page.goBack()
  await page.getByRole('button', { name: '离开' }).click()
  await expect(main.getByText(`${agreed}元`, { exact: true })).toBeVisible()
  await expect(main.getByLabel('服务项目')).toHaveValue('全套图纸')
  await main.getByRole('button', { name: /^确\s+认$/ }).click()
  await expect(main.getByRole('button', { name: '发消息' })).toBeVisible()
  await main.getByRole('button', { name: '《补充需求协议》' }).nth(1).click()
  await expect(main.getByText('已拒绝'), 'sent once').toBeVisible()

  await page.goto(form('demandAgreement', { id: need('chosen') }))
  await expect(main.getByRole('button', { name: '+添加新的项目阶段' })).toBeVisible()
  await expect(main.getByRole('button', { name: '交付图纸' })).toHaveCount(0)
})

test("a phase that was being edited during a restart becomes the agreement's first phase", async ({ page }) => {
  const main = page.getByRole('main')
  await signIn(page)
  await page.goto(form('projectPhase', { index: 1, name: need('chosen') }))
  const phase = { 项目阶段: '初稿', 具体内容及交付结果: '一份', 付款金额: '500', 所需工时: '5' }
  for (const [label, text] of Object.entries(phase)) await main.getByLabel(label).fill(text)
  await main.getByRole('button', { name: '确认添加' }).click()
  await expect(page).toHaveURL(/home$/)
  await page.goto(form('demandAgreement', { id: need('chosen') }))
  await expect(main.getByRole('button', { name: '初稿' })).toBeVisible()
})

test('a bid that arrived unseen counts when it is sent again, changed or from another page', async ({ page }) => {
  await signIn(page, { ...firstAccount, phone: provider })
  const bid = async (text: string) => {
    await page.getByLabel('投标理由').fill(text)
    await page.getByRole('button', { name: '提交' }).click()
  }
  await page.goto(detail(need('open')))
  await page.getByRole('button', { name: '我要投标' }).click()
  await answer(page, '/api/api-project-new/bid', { lost: true, arrives: true, times: 1 })
  await answer(page, '/api/api-project-new/bid/list', { lost: true, times: 1 })
  await bid('做过三个同类项目')
  await expect(page.getByText('网络错误，请重试')).toBeVisible()
  for (const text of ['做过四个同类项目', '做过五个同类项目']) {
    await bid(text)
    await expect(page.getByText('投标成功')).toBeVisible()
    await expect(page.getByText('做过三个同类项目')).toBeVisible()
    await page.goto(`/#/pages/ProjectCenter/submissionProposal/index?id=${need('open')}`)
    await page.reload()
  }
})

test('a need that home lists among the projects opens its own page, without an error', async ({ page }) => {
  await page.goto(`/#/pages/ProjectCenter/projectDetails/index?orderNo=${need('open')}`)
  await expect(page).toHaveURL(/demandDetails/)
  await expect(page.getByRole('main').getByText('招标中').first()).toBeVisible()
  expect(await page.getByText('没有找到').count()).toBe(0)
})

test("the button to bid is hidden until the user's own bids are loaded", async ({ page }) => {
  await signIn(page, { ...firstAccount, phone: provider })
  await answer(page, '/api/api-project-new/bid/list', { lost: true, times: 1 })
  await page.goto(detail(need('waiting')))
  await page.getByRole('button', { name: '重新加载' }).click()
  await expect(page.getByText('您已投标，请耐心等待投标结果')).toBeVisible()
})
