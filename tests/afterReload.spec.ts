import type { Page } from '@playwright/test'
import { smsCode } from '../service/accounts'
import { seedId } from '../service/kit'
import {
  chooseFiles,
  answer,
  callService,
  chooseTraining,
  coverApp,
  enterSmsCode,
  expect,
  fillWallet,
  holdAnswer,
  leaveApp,
  main,
  pickValues,
  signIn,
  tap,
  test,
  typePayPassword,
  waitUntilIdle,
} from './kit'

interface Road {
  start: string
  /** Opens the picker or editor above the page. */
  open: (page: Page) => Promise<unknown>
  choose: (page: Page) => Promise<unknown>
  /** The choice, on the page below. */
  shown: (page: Page) => Promise<unknown>
}

const write = async (page: Page, text: string) => {
  await main(page).getByRole('textbox').fill(text)
  await tap(page, '保存')
}
const roads: Record<string, Road> = {
  'the text of a new entry': {
    start: 'talentFiles/list/workExperience',
    open: (page) => main(page).getByLabel('业绩荣誉').click(),
    choose: (page) => write(page, '组卷率=100% & 移交#1号楼'),
    shown: (page) => expect(main(page).getByLabel('业绩荣誉')).toHaveValue('组卷率=100% & 移交#1号楼'),
  },
  'the text of a form that loads its record': {
    start: 'TalentCenter/postManagement/postRelease',
    open: (page) => main(page).getByLabel('岗位职责').click(),
    choose: (page) => write(page, '夜间浇筑旁站'),
    shown: (page) => expect(main(page).getByLabel('岗位职责')).toHaveValue('夜间浇筑旁站'),
  },
  "a circle's members": {
    start: 'WorkplaceShow/circleMember/addCircle',
    open: (page) => main(page).getByLabel('圈子成员').click(),
    async choose(page) {
      await main(page).getByRole('checkbox').first().click()
      await tap(page, '完成')
    },
    shown: (page) => expect(main(page).getByLabel('圈子成员')).toHaveValue('1人'),
  },
  certificates: {
    start: 'my/userInfo/index',
    async open(page) {
      await tap(page, '展开更多')
      await main(page).getByLabel('持有证书').click()
    },
    async choose(page) {
      await tap(page, '二级建造师')
      await tap(page, '确定')
    },
    async shown(page) {
      await tap(page, '展开更多')
      await expect(main(page).getByLabel('持有证书')).toHaveValue('二级建造师')
    },
  },
}

for (const [what, { start, open, choose, shown }] of Object.entries(roads))
  test(`${what}, chosen after a reload, arrives and stays`, async ({ page }) => {
    await signIn(page)
    await page.goto(`/#/pages/${start}`)
    await open(page)
    await expect(page).not.toHaveURL(new RegExp(start))
    await leaveApp(page)
    await choose(page)
    await expect(page).toHaveURL(new RegExp(start))
    await shown(page)
    await leaveApp(page)
    await shown(page)
    await tap(page, '返回')
    await expect(page.getByText('离开后，填写的内容不会保留')).toBeVisible()
  })

const fill = (page: Page, row: string, text: string) => main(page).getByLabel(row).fill(text)
for (const [what, form, enter, row, text] of [
  [
    'a correction of what the service has',
    `CompanyCenter/enterpriseLibrary/form/certification?id=${seedId('company 1')}`,
    fill,
    '法定代表人',
    '袁岫山',
  ],
  [
    'a correction of a record',
    `CompanyCenter/mine/form/companyEdit?id=${seedId('company 0')}`,
    fill,
    '联系人姓名',
    '罗工',
  ],
  [
    'the name of a chosen region',
    'CompanyCenter/enterpriseTransfer/form/formTransfer',
    pickValues,
    '注册地区',
    '贵州省',
  ],
  ['the name of a chosen salary', 'myResume/list/jobSearch', pickValues, '期望月薪', '面议'],
] as const)
  test(`${what} is still there after a reload`, async ({ page }) => {
    await signIn(page)
    await page.goto(`/#/pages/${form}`)
    await enter(page, row, text)
    await leaveApp(page)
    await expect(main(page).getByLabel(row)).toHaveValue(new RegExp(text))
  })

test('pictures that were not uploaded yet have to be added again', async ({ page }) => {
  await page.goto('/#/examples?name=forms')
  await page.route('**/put-file', () => {})
  await chooseFiles(main(page).getByRole('button', { name: '添加图片' }), [
    'public/static/avatar.png',
    'public/static/seed/chat-site.jpg',
  ])
  await expect(main(page).getByText('%')).toHaveCount(2)
  await leaveApp(page)
  await expect(page.getByText('有2个图片没有传完，请重新添加')).toBeVisible()
})

test('a text that the user has emptied stays empty', async ({ page }) => {
  await signIn(page)
  await page.goto(`/#/pages/TalentCenter/postManagement/postRelease?id=${seedId('post 0')}`)
  await main(page).getByLabel('岗位职责').click()
  const text = main(page).getByRole('textbox')
  await expect(text).toHaveCount(1)
  await expect(text).not.toHaveValue('')
  await text.fill('')
  await leaveApp(page)
  await expect(text).toHaveValue('')
  await tap(page, '保存')
  await expect(main(page).getByLabel('岗位职责')).toHaveValue('')
})

test('the address of an order stays the chosen one, also after a reload at the cashier', async ({ page }) => {
  const chosen = main(page).getByText('麦架镇建材路 9 号')
  await signIn(page)
  await page.goto('/#/pages/mall/index')
  await tap(page, '购物车')
  await main(page).getByRole('checkbox', { name: '选择ABS 安全帽' }).click()
  await leaveApp(page)
  await tap(page, '去结算(1)')
  await main(page).getByText('长岭北路').click()
  await expect(chosen).toBeVisible()
  await leaveApp(page)
  await chosen.click()
  await expect(main(page).getByText('商品信息')).toBeVisible()
  await expect(chosen).toBeVisible()

  await tap(page, '提交订单')
  await expect(main(page).getByText('微信支付').first()).toBeVisible()
  await leaveApp(page)
  await expect(main(page).getByText('微信支付').first()).toBeVisible()
  await page.goBack()
  await expect(main(page).getByText('商品信息')).toBeVisible()
  await expect(chosen).toBeVisible()

  await page.goBack()
  await tap(page, '购物车')
  await main(page).getByRole('checkbox', { name: /^选择/ }).first().click()
  await tap(page, '去结算(1)')
  await expect(main(page).getByText('长岭北路'), 'a new checkout starts with the default address').toBeVisible()
})

test('courses selected after a reload are in the basket', async ({ page }) => {
  await signIn(page)
  await page.goto('/#/pages/exam/signup/index')
  await tap(page, '选择报名课程 +')
  await expect(main(page).getByText('已选培训（0）')).toBeVisible()
  await leaveApp(page)
  const courses = main(page).locator('.course-chooser').getByRole('button', { name: /课时/, disabled: false })
  for (const course of [0, 1]) await courses.nth(course).click()
  await tap(page, '选好了')
  await expect(main(page).getByText('共 2 件')).toBeVisible()
  await leaveApp(page)
  await expect(main(page).getByText('共 2 件')).toBeVisible()
})

test('an order gets the invoice that was entered before the address', async ({ page }) => {
  await signIn(page)
  await page.goto('/#/pages/mall/index?type=购物车')
  await main(page).getByRole('checkbox', { name: '选择ABS 安全帽' }).click()
  await tap(page, '去结算(1)')
  await main(page).getByText('不开发票').click()
  const invoice = page.getByRole('dialog', { name: '发票' })
  for (const choice of ['普通发票', '企业']) await invoice.getByRole('button', { name: choice, exact: true }).click()
  await fill(page, '发票抬头', '贵阳砺垣建设工程有限公司')
  await leaveApp(page)
  await main(page).getByText('不开发票').click()
  await expect(invoice.getByLabel('发票抬头'), 'the tax number is in a chat').toHaveValue('贵阳砺垣建设工程有限公司')
  await fill(page, '税号', '91520115MA6DXXXX1K')
  await fill(page, '企业电话', '085188888888')
  await invoice.getByRole('button', { name: '确定' }).click()
  await main(page).getByText('长岭北路').click()
  await expect(page).toHaveURL(/AddressList/)
  await leaveApp(page)
  await main(page).getByText('麦架镇建材路 9 号').click()
  await expect(main(page).getByText('普通发票')).toBeVisible()

  await tap(page, '提交订单')
  await tap(page, /^微信支付￥/)
  await page.getByRole('button', { name: '成功', exact: true }).click()
  await tap(page, '我的订单')
  await main(page).getByRole('article').first().getByText('ABS 安全帽').click()
  await expect(main(page)).toContainText('91520115MA6DXXXX1K')
  await expect(main(page)).toContainText('麦架镇建材路 9 号')
})

/**
 * The phone drops the page while the payment app is open. The returned function tells the service about the payment, as the
 * provider does.
 */
async function leaveToPay(page: Page, button: string | RegExp) {
  const made = page.waitForResponse(/order\/pay|add\/money/)
  await tap(page, button)
  const { data } = await (await made).json()
  await expect(page.getByText('请选择支付结果')).toBeVisible()
  await leaveApp(page)
  return () => callService(page, (data.payData ?? data).replace('stand-in ', ''), {})
}

/** Resolves when the app hears that an order can't be paid any more, or no longer asks: it does so for ten seconds. */
const hearsOfEnd = (page: Page) =>
  page
    .waitForResponse(async (answer) => answer.url().includes('order/fresh') && !(await answer.json()).data, {
      timeout: 10_000,
    })
    .catch(() => {})

/** Orders a helmet for 18.50. */
async function openCashier(page: Page) {
  await signIn(page)
  await page.goto('/#/pages/mall/index?type=购物车')
  await main(page).getByRole('checkbox', { name: '选择ABS 安全帽' }).click()
  await tap(page, '去结算(1)')
  await tap(page, '提交订单')
}

test('a cashier that was dropped while the payment app was open waits for the payment, and shows the result', async ({
  page,
}) => {
  await openCashier(page)
  await main(page).getByRole('radio', { name: '支付宝支付' }).click()
  const notify = await leaveToPay(page, /^支付宝支付￥/)
  await expect(page.getByText('正在确认付款')).toBeVisible()
  await notify()
  await expect(main(page).getByText('支付方式：支付宝支付')).toBeVisible()
  await expect(main(page).getByText('支付金额：￥18.50')).toBeVisible()
})

test('who cancelled in the payment app can pay from the wallet at once', async ({ page }) => {
  await openCashier(page)
  await fillWallet(page)
  await leaveToPay(page, /^微信支付￥/)
  await main(page).getByRole('radio', { name: '余额支付' }).click()
  await tap(page, /^余额支付￥/)
  await page.getByRole('button', { name: '继续' }).click()
  const letGo = await holdAnswer(page, '/api/base/manager/pay', { arrives: true })
  const noticed = hearsOfEnd(page)
  await typePayPassword(page)
  await noticed
  await letGo()
  await expect(main(page).getByText('支付方式：余额支付')).toBeVisible()
})

test('who cancelled in the payment app, and then the order, does not read that it is paid', async ({ page }) => {
  await signIn(page)
  await page.goto('/#/pages/mall/my/order/MyOrderList/MyOrderList?type=1')
  await main(page).getByRole('button', { name: '去付款' }).first().click()
  await leaveToPay(page, /^微信支付￥/)
  await expect(page.getByText('正在确认付款')).toBeVisible()
  await page.goBack()
  await main(page).getByRole('button', { name: '取消订单' }).first().click()
  const noticed = hearsOfEnd(page)
  await page.getByRole('button', { name: '确定', exact: true }).click()
  await noticed
  await waitUntilIdle(page)
  expect(await page.getByText(/已经成功|已经支付/).count()).toBe(0)
})

test('a recharge page that was dropped, too; the money can be spent, and the next recharge is no question', async ({
  page,
}) => {
  await signIn(page)
  await page.goto('/#/pages/my/wallet/balance')
  await tap(page, '充值')
  await main(page).getByRole('radio', { name: '微信' }).click()
  const notify = await leaveToPay(page, '充值 ￥50')
  await expect(page.getByText('正在确认付款')).toBeVisible()
  await notify()
  await expect(page.getByText('充值成功')).toBeVisible()
  await tap(page, '返回')
  await expect(main(page).getByText('50.00')).toBeVisible()
  await answer(page, '/api/base/manager/money/detail', { body: { code: 200, data: { total: 0 } } })
  await tap(page, '充值')
  await main(page).getByRole('radio', { name: '微信' }).click()
  await tap(page, '充值 ￥50')
  await expect(page.getByText('请选择支付结果')).toBeVisible()
})

test('who goes back from such a page sees the recharge arrive', async ({ page }) => {
  await signIn(page)
  await page.goto('/#/pages/my/wallet/balance')
  await tap(page, '充值')
  await main(page).getByRole('radio', { name: '微信' }).click()
  const notify = await leaveToPay(page, '充值 ￥50')
  await expect(page.getByText('正在确认付款')).toBeVisible()
  await page.goBack()
  await expect(main(page).getByText('0.00')).toBeVisible()
  await notify()
  await expect(main(page).getByText('50.00')).toBeVisible()
})

test('a code for the payment password still counts after reading it in another app', async ({ page }) => {
  await signIn(page)
  await page.goto('/#/pages/my/wallet/balance')
  const notice = main(page).getByRole('button', { name: '您尚未设置支付密码' })
  await notice.click()
  async function typePassword() {
    await expect(main(page).getByLabel('验证码')).toHaveValue('')
    await fill(page, '验证码', smsCode)
    await tap(page, '下一步')
    await fill(page, '设置密码', '246810')
  }
  await typePassword()
  await tap(page, '确认')
  await expect(page.getByText('短信验证码错误或已失效'), 'no code was requested').toBeVisible()
  await leaveApp(page)
  await enterSmsCode(page)
  await leaveApp(page)
  await typePassword()
  await coverApp(page)
  const kept = await page.evaluate(() => JSON.stringify(history.state))
  expect(kept).not.toMatch(new RegExp(`${smsCode}|246810`))
  await tap(page, '确认')
  await expect(main(page).getByRole('button', { name: '充值' })).toBeVisible()
  await expect(notice).toHaveCount(0)
})

test('a password is never kept, also when its field is out of sight', async ({ page }) => {
  await page.goto('/#/pages/loginRegister/loginRegister')
  await fill(page, '手机号', '13800138000')
  await fill(page, '密码', 'kestova123')
  await main(page).getByText('使用手机登陆').click()
  await leaveApp(page)
  await main(page).getByText('使用账号登陆').click()
  await expect(main(page).getByLabel('手机号')).toHaveValue('13800138000')
  await expect(main(page).getByLabel('密码')).toHaveValue('')
})

test('an exam goes on at its question, and is handed in', async ({ page }) => {
  await signIn(page)
  await chooseTraining(page)
  await page.goto('/#/pages/exam/index?PageCur=3')
  await tap(page, /随机模考/)
  await tap(page, '开始考试')
  const question = (number: number) => main(page).getByRole('article', { name: `第${number}题`, exact: true })
  for (const number of [1, 2]) await question(number).getByRole('radio').first().click()
  await expect(question(3)).toBeInViewport({ ratio: 0.9 })
  await leaveApp(page)
  await expect(question(3)).toBeInViewport({ ratio: 0.9 })
  await expect(question(2).getByRole('radio').first()).toBeChecked()
  await tap(page, '交卷')
  await page.getByRole('button', { name: '确定交卷' }).click()
  await expect(main(page).getByText('已做 2')).toBeVisible()
  await tap(page, '返回')
  await expect(page).toHaveURL(/exam\/index\?PageCur=3$/)
  expect(await page.evaluate(() => history.state.depth), 'the exam is not below').toBe(0)
})

test("a centre's tab, a list's tab, filters, a search and a half-written message stay", async ({ page }) => {
  const tab = (name: string) => main(page).getByRole('tab', { name })
  await signIn(page)
  await page.goto('/#/pages/CompanyCenter/index')
  await tap(page, '企业转让')
  await tab('企业求购').click()
  await leaveApp(page)
  await expect(tab('企业求购')).toHaveAttribute('aria-selected', 'true')

  await page.goto('/#/pages/legalCenter/index/index')
  await tap(page, '法律知识')
  await tab('劳动').click()
  await tap(page, '案件分析')
  await leaveApp(page)
  await expect(tab('全部'), 'each tab has a choice of its own').toHaveAttribute('aria-selected', 'true')
  await tap(page, '法律知识')
  await expect(tab('劳动')).toHaveAttribute('aria-selected', 'true')

  await page.goto('/#/pages/personnel/personnel')
  await main(page).getByPlaceholder('请输入意向').fill('造价')
  const people = main(page).locator('.talent-msg')
  await expect(people).toHaveCount(2)
  await tap(page, '持有证书')
  await tap(page, '注册建造师')
  await tap(page, '一级建造师')
  await expect(people).toHaveCount(0)
  await leaveApp(page)
  await expect(main(page).getByText('没有找到这样的人才')).toBeVisible()
  await expect(main(page).getByRole('button', { name: '一级建造师' })).toBeVisible()
  await expect(main(page).getByPlaceholder('请输入意向')).toHaveValue('造价')

  await page.goto('/#/pages/my/chat/index')
  await main(page).getByRole('textbox', { name: '消息' }).fill('发票开错了')
  await leaveApp(page)
  await expect(main(page).getByRole('textbox', { name: '消息' })).toHaveValue('发票开错了')
})

test('what was sent or left on purpose does not come back', async ({ page }) => {
  await signIn(page)
  const name = main(page).getByLabel('公司名称')
  await page.goto('/#/pages/talentFiles/talentFiles')
  await page.goto('/#/pages/talentFiles/list/workExperience')
  await name.fill('黔灵建设')
  await leaveApp(page)
  await expect(name).toHaveValue('黔灵建设')
  await tap(page, '返回')
  await page.getByRole('button', { name: '离开' }).click()
  await expect(name).toHaveCount(0)
  await page.goForward()
  await expect(name).toHaveValue('')

  await page.goto(`/#/pages/CompanyCenter/enterpriseLibrary/module/leaveMessage?companyId=${seedId('company 1')}`)
  const message = main(page).getByLabel('留言')
  await message.fill('月底能进场吗？')
  await leaveApp(page)
  await expect(message).toHaveValue('月底能进场吗？')
  const letGo = await holdAnswer(page, '/api/api-org/online/message')
  await tap(page, '提交')
  await leaveApp(page, async () => {
    await letGo()
    await expect(page.getByText('你已成功给企业留言！')).toBeVisible()
    await expect.poll(() => page.evaluate(() => history.state.contents)).toBe('{}')
  })
  await expect(name, 'the page below, because the answer came while the user was in another app').toHaveValue('')
})
