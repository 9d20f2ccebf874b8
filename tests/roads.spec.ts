import type { Page } from '@playwright/test'
import { firstAccount, smsCode } from '../service/accounts'
import { seedId } from '../service/kit'
import { Mall } from '../src/api/mall'
import { UserCenter } from '../src/api/userCenter'
import {
  answer,
  callService,
  enterSmsCode,
  expect,
  letStaffDecide,
  otherPhone,
  signIn,
  tap,
  test,
  pickValues,
  returnToApp,
} from './kit'

async function enter(page: Page, phone: string) {
  await page.getByLabel('手机号').fill(phone)
  await page.getByLabel('密码', { exact: true }).fill(firstAccount.password)
  await tap(page, '立即登陆')
}

test('home links to every area, and going back restores its scroll position', async ({ page }) => {
  await signIn(page)
  await page.goto('/')
  await expect(page.getByRole('heading', { name: '资讯中心' })).toBeVisible()
  const entries = page.getByRole('navigation', { name: '服务' }).getByRole('link')
  const names = await entries.allInnerTexts()
  expect(names.length).toBeGreaterThan(10)
  for (const name of names) {
    await entries.filter({ hasText: name.trim() }).first().click()
    await expect(page, name).not.toHaveURL(/home\/home$|\/$/)
    await expect(
      page
        .getByRole('main')
        .or(page.getByRole('navigation', { name: '菜单' }))
        .first(),
      name,
    ).toBeVisible()
    await page.goBack()
    await expect(page, name).toHaveURL(/home\/home$/)
  }
})

test('a new user finds a job, writes the required CV, applies, and is invited', async ({ page, browser }) => {
  await page.goto('/')
  await tap(page, /去找工作/)
  await tap(page, /^资料员/)
  await tap(page, '投简历')
  await enter(page, '13800138003')
  await tap(page, '投简历')
  await expect(page.getByRole('alertdialog')).toContainText('请先完善简历基本信息和求职期望!')
  await page.getByRole('button', { name: '确定' }).click()

  await tap(page, '编辑基本信息')
  await page.getByLabel('姓名').fill('吴小梅')
  await tap(page, '女')
  await pickValues(page, '出生日期', '1999年')
  await pickValues(page, '现居地址', '贵州省')
  await tap(page, '保存')
  await tap(page, '编辑求职意向')
  await page.getByRole('main').getByLabel('期望岗位').click()
  await page.getByRole('main').getByText('现场管理').click()
  await tap(page, '资料员')
  await tap(page, '确定')
  await tap(page, '房屋建筑')
  await pickValues(page, '期望月薪', '5000元-8000元')
  await tap(page, '贵阳市')
  await tap(page, '保存')
  await expect(page.getByRole('heading', { name: '吴小梅' })).toBeVisible()
  await tap(page, '返回')
  await expect(page.getByRole('heading', { name: '岗位职责' })).toBeVisible()
  await tap(page, '投简历')
  await expect(page.getByText('简历已投递，请耐心等候回复哦~')).toBeVisible()

  const company = await otherPhone(browser, firstAccount.phone)
  await company.goto('/')
  await tap(company, /去找人才/)
  await tap(company, '我的')
  await tap(company, '切换到企业')
  await tap(company, /收到简历/)
  await tap(company, /吴小梅/)
  await tap(company, '面试邀请')
  await company.getByRole('textbox', { name: '面试职位' }).click()
  await tap(company, /^资料员/)
  await tap(company, '发出面试邀请')
  await expect(company.getByText('面试邀请成功！请等待人才反馈')).toBeVisible()

  await tap(page, '返回')
  await tap(page, '我的')
  await tap(page, /我的面试/)
  await tap(page, /贵阳砺垣建设工程有限公司/)
  await tap(page, '接受面试')
  await expect(page.getByRole('heading', { name: '待面试' })).toBeVisible()
  await page.goto('/#/pages/my/message/index')
  await expect(page.getByRole('main')).toContainText('贵阳砺垣建设工程有限公司邀请您面试')
})

test('"我的" leads to what no other page opens', async ({ page }) => {
  await signIn(page)
  for (const [start, rows] of [
    ['my/userPage', { 实名认证: '身份证号', 消息中心: '充值50.00元已到账' }],
    ['TalentCenter/index?type=我的', { 投递进度: '已投递', 职场秀: '今天大桥合龙', 切换到企业: '5个在招职位' }],
  ] as const)
    for (const [row, text] of Object.entries(rows)) {
      await page.goto(`/#/pages/${start}`)
      await tap(page, row)
      await expect(page.getByRole('main'), row).toContainText(text)
    }
  await tap(page, /职位管理/)
  await tap(page, /土建施工员/)
  await tap(page, '收到的简历')
  await expect(page.getByRole('article').first()).toContainText('投递岗位: 土建施工员')
})

test('a lawyer is consulted, and the chats are found again with the answers', async ({ page, browser }) => {
  await signIn(page)
  await page.goto('/#/pages/legalCenter/index/index')
  await tap(page, /陆明哲/)
  await tap(page, '咨询律师')
  await page.getByLabel('消息').fill('能看一下这份合同吗？')
  await tap(page, '发送')
  await page.goto('/#/pages/legalCenter/index/index')
  await tap(page, '我的')
  await tap(page, '律师咨询')
  const lawyer = await otherPhone(browser, '13800138005')
  await lawyer.goto('/')
  const reply = { roomId: seedId('consulting room'), contentType: 1, content: '意见写好了' }
  await callService(lawyer, '/api/legal/online/consulting/save', reply)
  await returnToApp(page)
  await expect(page.getByRole('button', { name: /黄文涛.*意见写好了/ })).toBeVisible()
  await tap(page, /陆明哲.*能看一下/)
  await expect(page.getByRole('log')).toContainText('能看一下这份合同吗？')
})

test('a student applies for an internship', async ({ page }) => {
  await signIn(page)
  await page.goto('/#/pages/ArchitectureSchool/index')
  await tap(page, '兼职实习')
  await page.getByRole('tab', { name: '实习' }).click()
  await tap(page, /质检实习生/)
  await tap(page, '投简历')
  await expect(page.getByText('简历已投递')).toBeVisible()
})

test('a newcomer finds no orders, applications or people but their own', async ({ page }) => {
  const newcomer = { phone: '13911112222', password: 'crane_77' }
  const { request } = page.context()
  const form = { phone: newcomer.phone }
  const ticket = await (await request.post('/api/kopt-user/endpoint/send-register', { form })).json()
  await request.post('/api/kopt-user/endpoint/register', { form: { ...newcomer, smsCode, smsId: ticket.data.id } })
  await signIn(page, newcomer)
  await page.goto('/')
  const address = { name: '小何', phone: newcomer.phone, regionCode: '52,5201,520102', address: '中山路1号' }
  await callService(page, Mall.addressAdd, address)
  await callService(page, UserCenter.resume02Save, { username: '小何', phone: newcomer.phone })
  for (const [path, text] of [
    ['mall/my/order/MyOrderList/MyOrderList', '还没有这样的订单'],
    ['TalentCenter/recruitmentManagement/index?index=1', '还没有投过简历'],
    ['TalentCenter/user/myFollow', '还没有关注'],
  ] as const) {
    await page.goto(`/#/pages/${path}`)
    await expect(page.getByRole('main')).toContainText(text)
  }
})

test('a recruiter without a verified company claims one, and continues where they were', async ({ page }) => {
  const main = page.getByRole('main')
  const scaffolder = '13800138004'
  await page.goto('/')
  await tap(page, /去找人才/)
  await main.getByRole('navigation', { name: '菜单' }).getByRole('button', { name: '找工作' }).click()
  await tap(page, '岗位')
  await tap(page, '建筑工人')
  await tap(page, '架子工')
  await tap(page, '发布职位')
  await enter(page, scaffolder)
  await tap(page, '发布职位')
  await page.getByRole('button', { name: '立即认证' }).click()

  await tap(page, '企业认领')
  const claim = main.getByRole('dialog', { name: '企业认领' })
  await claim.getByRole('searchbox').fill('安顺硕桁')
  await claim.getByRole('button', { name: '安顺硕桁建筑劳务有限公司' }).click()
  await claim.getByRole('button', { name: '确定' }).click()
  await main.getByLabel('电话').fill(scaffolder)
  await enterSmsCode(page)
  // The service got the request, but the app got an error.
  await answer(page, '/api/org-api/company/authenticate', { status: 502, body: {}, arrives: true, times: 1 })
  await tap(page, '提交')
  await expect(page).toHaveURL(/CompanyCenter\/index$/)
  await expect(page.getByText('系统错误！')).toBeHidden()
  const claimed = main.getByRole('article').filter({ hasText: '安顺硕桁建筑劳务有限公司' })
  await expect(claimed.getByText('未认领')).toBeHidden()

  await page.goBack()
  await expect(main.getByRole('button', { name: '架子工班长' })).toBeVisible()
  await expect(main.getByRole('button', { name: '资料员' })).toHaveCount(0)
  await letStaffDecide(page)
  await tap(page, '发布职位')
  await expect(main.getByLabel('职位名称')).toBeVisible()
})

/** Lists which of these words are in the page, its address or the storage, even if hidden. */
const traces = (page: Page, words: string[]) =>
  page.evaluate((words) => {
    const fields = [...document.querySelectorAll<HTMLInputElement>('input, textarea')].map(({ value }) => value)
    const address = decodeURIComponent(location.href)
    const held = [document.body.textContent, ...fields, address, JSON.stringify(localStorage)].join()
    return words.filter((word) => held.includes(word))
  }, words)

test('signing out removes all personal data from pages, addresses and the storage', async ({ page }) => {
  const main = page.getByRole('main')
  const menu = (name: string) => main.getByRole('navigation', { name: '菜单' }).getByRole('button', { name }).click()
  const [strengths, job, message, draft] = ['带过三个总包项目', '毕节垣陌', '我好提前看图', '给杨工的草稿']
  const own = [firstAccount.phone, '138****8000', seedId('罗建国'), strengths, job, message, draft]

  await page.goto('/')
  await page.getByRole('button', { name: '我的', exact: true }).click()
  await enter(page, firstAccount.phone)
  await tap(page, '企业中心')
  await tap(page, '我的转让')
  await tap(page, /砚北/)
  await expect(main.getByText('电话咨询')).toBeVisible()
  await tap(page, '回到首页')
  await tap(page, /去找工作/)
  await menu('消息')
  await tap(page, /杨秀芬/)
  await expect(main.getByText(message)).toBeVisible()
  await page.getByLabel('消息').fill(draft)
  await tap(page, '返回')
  await tap(page, '返回')
  await tap(page, /编辑简历/)
  await tap(page, new RegExp(job))
  await expect(main.getByLabel('公司名称')).toHaveValue(new RegExp(job))
  await tap(page, '返回')
  await tap(page, '编辑个人优势')
  await expect(main.getByRole('textbox')).toHaveValue(new RegExp(strengths))
  expect((await traces(page, own)).length).toBeGreaterThan(4)
  await tap(page, '返回')
  await tap(page, '返回')
  await tap(page, '回到首页')
  await page.getByRole('button', { name: '我的', exact: true }).click()
  await tap(page, '退出登录')
  await expect(page).toHaveURL(/home\/home$/)
  expect(await traces(page, own)).toEqual([])

  for (const path of ['TalentCenter/index', 'user/agResume', 'list/personalProfile']) {
    await page.evaluate(() => history.forward())
    await expect(page).toHaveURL(new RegExp(path))
    await page.waitForLoadState('networkidle')
    // The browser sees the address before the app can remove the words.
    await expect.poll(() => traces(page, own), path).toEqual([])
  }
})
