import type { Page } from '@playwright/test'
import { firstAccount, smsCode } from '../service/accounts'
import { seedId } from '../service/kit'
import { $api } from '../src/api/global'
import {
  chooseFiles,
  answer,
  enterSmsCode,
  expect,
  letStaffDecide,
  holdAnswer,
  setStorage,
  nextExternalUrl,
  main,
  refused,
  returnToApp,
  signIn,
  tap,
  test,
  waitUntilIdle,
} from './kit'

const companies = (page: Page) => main(page).getByRole('article')
const listPath = '/api/org/company/list'
const library = 'pages/CompanyCenter/enterpriseLibrary'

async function search(page: Page, name: string) {
  await main(page).getByRole('searchbox', { name: '企业名称' }).fill(name)
  await main(page).getByText('搜索', { exact: true }).click()
}
async function picture(page: Page, label: string) {
  await chooseFiles(main(page).getByRole('group', { name: label }).getByRole('button', { name: '添加图片' }), [
    { name: 'scan.png', mimeType: 'image/png', buffer: Buffer.from('scan') },
  ])
}
async function decided(page: Page, text: string) {
  await expect(main(page).getByText('我们将尽快完成审核，请耐心等待…')).toBeVisible()
  await letStaffDecide(page)
  await returnToApp(page, '09:00:00')
  await expect(main(page).getByText(text)).toBeVisible()
}

test('a visitor finds a company and its details; a member bookmarks, messages and calls it', async ({ page }) => {
  const asked = page.waitForRequest(`**${listPath}`)
  await page.goto('/#/pages/enterprises/enterprises')
  const open = { companyName: '', companyTypes: [], region: '', qualifyIds: '', companyIndustry: '', categoryId: '' }
  expect((await asked).postDataJSON()).toEqual({ current: 1, size: 10, ...open })
  await expect(main(page).getByText('为您搜索到60家相关企业：')).toBeVisible()
  await expect(async () => {
    await companies(page).last().scrollIntoViewIfNeeded()
    await expect(main(page).getByText('没有更多了')).toBeVisible({ timeout: 100 })
  }).toPass()
  await expect(companies(page).last()).toContainText('兴仁薏塬建筑劳务有限公司')

  await tap(page, '企业类型')
  await tap(page, '专业承包')
  await tap(page, '注册地址')
  await tap(page, '贵阳市')
  await search(page, '云栈')
  await expect(companies(page)).toHaveCount(1)
  await main(page).getByRole('searchbox', { name: '企业名称' }).click()
  await tap(page, '云栈')
  await expect(main(page).getByRole('list', { name: '搜索记录' })).toBeHidden()
  await main(page)
    .getByRole('button', { name: /^贵阳云栈/ })
    .click()

  for (const [tile, text] of [
    ['工商信息', '3200万人民币'],
    ['注册人员', '该企业注册人员共有12位'],
    ['业绩展示', '项目时间'],
    ['企业需求', '没有找到这样的需求'],
  ] as const) {
    await tap(page, tile)
    await expect(main(page).getByText(text).first()).toBeVisible()
    await tap(page, '返回')
  }
  await expect(main(page).getByText('电子与智能化工程/一级')).toBeVisible()

  await tap(page, '收藏')
  await main(page).getByLabel('手机号').fill(firstAccount.phone)
  await main(page).getByLabel('密码', { exact: true }).fill(firstAccount.password)
  await page.keyboard.press('Enter')
  const star = main(page).getByRole('button', { name: '收藏' })
  await answer(page, '/api/org/company/collect/submit', { lost: true, arrives: true, times: 1 })
  await star.click()
  await expect(page.getByText('企业收藏成功！')).toBeVisible()
  await star.click()
  await expect(page.getByText('企业取消收藏成功！')).toBeVisible()

  await tap(page, '我要留言')
  await main(page).getByLabel('留言').fill('  ')
  await tap(page, '提交')
  await expect(page.getByText('请输入留言内容!')).toBeVisible()
  await main(page).getByLabel('留言').fill('弱电工程能否月底进场？')
  await answer(page, '/api/api-org/online/message', { ...refused('留言太频繁'), times: 1 })
  await tap(page, '提交')
  await expect(page.getByText('留言太频繁')).toBeVisible()
  await tap(page, '提交')
  await expect(page.getByRole('alertdialog')).toContainText('你已成功给企业留言！')
  await page.getByRole('button', { name: '确定' }).click()

  const dialled = nextExternalUrl(page)
  await tap(page, '0851-8000019')
  expect(await dialled).toBe('tel:0851-8000019')
})

test('companies are filtered by city and qualification', async ({ page }) => {
  await page.goto('/#/pages/CompanyCenter/index')
  for (const [menu, above, chosen, found] of [
    ['资质等级', '施工总承包资质', '一级', 2],
    ['注册地区', '贵州省', '贵阳市', 1],
  ] as const) {
    await tap(page, menu)
    await tap(page, above)
    await main(page).getByRole('button', { name: chosen, exact: true }).first().click()
    await expect(companies(page)).toHaveCount(found)
  }
  await tap(page, '重置')
  await expect(main(page).getByText('为您搜索到60家相关企业：')).toBeVisible()
})

test('a rejected claim to a company shows the reason, and is approved after a correction', async ({ page }) => {
  await page.clock.install()
  await signIn(page)
  await page.goto('/#/pages/CompanyCenter/index')
  await tap(page, '企业认领')
  const dialog = main(page).getByRole('dialog', { name: '企业认领' })
  await dialog.getByRole('searchbox').fill('贵阳')
  await expect(dialog.getByRole('button', { name: '贵阳砺垣建设工程有限公司' })).toHaveCount(0)
  await dialog.getByRole('button', { name: '确定' }).click()
  await expect(dialog.getByText('请输入查询选择您要认领的企业')).toBeVisible()
  // Selecting a company puts its name into the search box. Scrolling still loads results for the typed word.
  await dialog.getByRole('searchbox').fill('有限公司')
  await dialog.getByRole('button', { name: '安顺硕桁建筑劳务有限公司' }).click()
  await expect(dialog.getByRole('searchbox')).toHaveValue('安顺硕桁建筑劳务有限公司')
  await expect(async () => {
    await dialog.locator('[aria-pressed]').last().scrollIntoViewIfNeeded()
    await expect(dialog.getByText('没有更多了')).toBeVisible({ timeout: 100 })
  }).toPass()
  await expect(dialog.getByRole('button', { name: '兴仁薏塬建筑劳务有限公司' })).toBeVisible()
  await dialog.getByRole('searchbox').fill('黔岫')
  await dialog.getByRole('button', { name: '黔岫幕墙装饰工程有限公司' }).click()
  await dialog.getByRole('button', { name: '确定' }).click()

  const legal = main(page).getByLabel('法定代表人')
  await expect(legal).toHaveValue('袁岫')
  await legal.fill('袁岫驳回')
  await tap(page, '获取验证码')
  await expect(page.getByText('请输入手机号')).toBeVisible()
  await main(page).getByLabel('电话').fill(firstAccount.phone)
  await tap(page, '获取验证码')
  await expect(main(page).getByText('秒)后重新发送')).toBeVisible()
  await main(page).getByLabel('电话').fill('13800138009')
  await expect(
    main(page).getByRole('button', { name: '获取验证码' }),
    'a corrected number can get a code immediately',
  ).toBeVisible()
  await main(page).getByLabel('电话').fill(firstAccount.phone)
  await main(page).getByLabel('验证码').fill(smsCode)
  await picture(page, '营业执照')
  await expect(main(page).getByRole('button', { name: '查看图片' })).toBeVisible()
  const form = page.url()
  await tap(page, '提交')
  await expect(page).toHaveURL(/CompanyCenter\/index$/)

  await page.goto(form)
  await decided(page, '原因：资料不完整，请补充后重新提交')
  await tap(page, '重新认证')
  await legal.fill('袁岫')
  await main(page).getByLabel('电话').fill(firstAccount.phone)
  await enterSmsCode(page)
  await tap(page, '提交')
  await expect(main(page).getByRole('heading', { name: '企业中心' })).toBeVisible()
  await page.goto(form)
  await decided(page, '恭喜您，您已经通过企业认证')
})

test('the claim form only shows when the status of the claim is known', async ({ page }) => {
  await answer(page, '/api/org-api/company/audit_status', { status: 503, ...refused('系统繁忙'), times: 1 })
  await page.goto(`/#/${library}/form/certification?id=${seedId('company 3')}`)
  await tap(page, '重新加载')
  await expect(main(page).getByText('我们将尽快完成审核，请耐心等待…')).toBeVisible()
  await signIn(page)
  await page.reload()
  await expect(main(page).getByText('该企业审核中，不能重复认领'), 'the claim is not theirs').toBeVisible()
})

test('a new company registers and appears in the library', async ({ page }) => {
  await page.clock.install()
  await signIn(page, { ...firstAccount, phone: '13800138001' })
  await page.goto('/#/pages/CompanyCenter/index?type=我的')
  await expect(main(page).getByText('我的转让')).toBeVisible()
  await expect(main(page).getByText('企业资质'), 'only for company members').toHaveCount(0)
  await main(page).getByText('企业入驻', { exact: true }).click()
  const name = '贵阳檐下木作有限公司'
  await main(page).getByLabel('企业名称').fill(name)
  await main(page).getByLabel('联系人').fill('檐生')
  await main(page).getByLabel('联系电话').fill(firstAccount.phone)
  await tap(page, '申请入驻')
  await expect(page.getByText('请选择企业类型!')).toBeVisible()
  await main(page).getByRole('textbox', { name: '企业类型' }).click()
  await tap(page, '建材供应')
  await tap(page, '专业承包')
  await tap(page, '确认')
  await main(page).getByRole('textbox', { name: '企业类型' }).click()
  await tap(page, '确认')
  await expect(main(page).getByRole('textbox', { name: '企业类型' })).toHaveValue('专业承包,建材供应')
  await tap(page, '获取验证码')
  await main(page).getByLabel('验证码').fill('000000')
  await tap(page, '申请入驻')
  await expect(page.getByText('短信验证码错误或已失效')).toBeVisible()
  await page.clock.fastForward(61_000)
  await answer(page, '/api/base-api/sms/send-validate', { ...refused('今天的短信已发完'), times: 1 })
  await tap(page, '重新发送')
  await expect(page.getByText('今天的短信已发完')).toBeVisible()
  await main(page).getByLabel('验证码').fill(smsCode)
  await tap(page, '申请入驻')
  await expect(page.getByRole('alertdialog')).toContainText('我们已收到您的企业入驻申请，我们将尽快审核！')
  await page.getByRole('button', { name: '知道了' }).click()

  await tap(page, '我的')
  await expect(main(page).getByText('审核中')).toBeVisible()
  await tap(page, '企业库')
  await letStaffDecide(page)
  await search(page, name)
  await expect(companies(page)).toHaveCount(1)
  await expect(companies(page)).toContainText('未认领')
})

test('users and companies are verified; after a rejection the form keeps its data', async ({ page }) => {
  await page.clock.install()
  await signIn(page, { ...firstAccount, phone: '13800138005' })
  await answer(page, $api.authenticationProgressBar, { ...refused('没有申请过'), times: 1 })
  await page.goto('/#/pages/authentication/index')
  await expect(main(page).getByLabel('真实姓名'), 'who has never applied can').toBeVisible()
  expect(await page.getByText('没有申请过').count()).toBe(0)
  await page.reload()
  await expect(main(page).getByText('原因：身份证照片反光，请重新拍摄')).toBeVisible()
  await tap(page, '重新认证')
  await expect(main(page).getByLabel('真实姓名')).toHaveValue('黄文涛')
  await main(page).getByLabel('身份证号').fill('5201111980110500')
  await tap(page, '提交认证')
  await expect(page.getByText('请输入正确的身份证号')).toBeVisible()
  await main(page).getByLabel('身份证号').fill('52011119801105001x')
  for (const name of ['企业认证', '个人认证']) {
    await main(page).getByRole('tab', { name }).click()
    await expect(main(page).getByText('原因：营业执照照片不清晰')).toBeVisible({ visible: name === '企业认证' })
  }
  await expect(main(page).getByLabel('身份证号')).toHaveValue('52011119801105001x')
  await main(page).getByRole('group', { name: '身份证反面' }).getByRole('button', { name: '删除图片' }).click()
  await tap(page, '提交认证')
  await expect(page.getByText('请上传身份证反面照')).toBeVisible()
  await picture(page, '身份证反面')
  await expect(main(page).getByRole('button', { name: '查看图片' })).toHaveCount(2)
  const apply = '/api/projectapi/base/userauthenticationinfo/authenticationApplyAgain'
  await answer(page, apply, { lost: true, arrives: true, times: 1 })
  await tap(page, '提交认证')
  await expect(page.getByText('实名认证提交成功！')).toBeVisible()
  await decided(page, '姓名：黄文涛')

  await main(page).getByRole('tab', { name: '企业认证' }).click()
  await expect(main(page).getByText('原因：营业执照照片不清晰，请重新拍摄后提交')).toBeVisible()
  await tap(page, '重新认证')
  await expect(main(page).getByLabel('企业名称')).toHaveValue('穹屿工程监理有限公司')
  await picture(page, '法人身份证正面')
  await picture(page, '法人身份证反面')
  await expect(main(page).getByRole('button', { name: '查看图片' })).toHaveCount(3)
  for (const name of ['个人认证', '企业认证']) await main(page).getByRole('tab', { name }).click()
  await waitUntilIdle(page)
  const records = [8, 4].map((i) => ({ id: seedId(`company ${i}`) }))
  await answer(page, '/api/org-api/company/list', { body: { code: 200, data: { records } } })
  const sent = page.waitForRequest('**/company/authenticate')
  await tap(page, '提交认证')
  expect((await sent).postDataJSON()).toMatchObject({ id: seedId('company 4'), companyName: '穹屿工程监理有限公司' })
  await expect(page.getByText('企业认证提交成功！')).toBeVisible()
  await expect(main(page).getByText('我们将尽快完成审核'), 'of the same company').toBeVisible()
})

test('a new search starts at the top, ignores late answers to older ones, and can be retried', async ({ page }) => {
  await page.goto('/#/pages/enterprises/enterprises')
  await companies(page).nth(9).scrollIntoViewIfNeeded()
  await companies(page).nth(19).scrollIntoViewIfNeeded()
  await search(page, '有限公司')
  await expect(companies(page).first()).toBeInViewport()
  const answerFirst = await holdAnswer(page, listPath)
  await search(page, '贵州')
  await search(page, '云栈')
  await expect(companies(page)).toHaveCount(1)
  await answerFirst()
  await expect(companies(page)).toHaveCount(1)

  await answer(page, listPath, { lost: true, times: 1 })
  await search(page, '')
  await expect(main(page).getByLabel('加载中')).toHaveCount(0)
  await tap(page, '重新加载')
  await expect(companies(page).nth(9)).toBeVisible()
})

test('a request is sent to the company last viewed; "请选择" clears the category', async ({ page }) => {
  const companyId = seedId('company 8')
  await signIn(page)
  await setStorage(page, { det_com_data: { id: companyId } })
  await page.goto(`/#/${library}/module/releaseNeeds`)
  async function choose(category: string) {
    await main(page).getByRole('textbox', { name: '中心分类' }).click()
    await tap(page, category)
    await tap(page, '确定')
  }
  await choose('企业中心')
  await main(page).getByLabel('联系人').fill('罗建国')
  await main(page).getByLabel('联系方式').fill(firstAccount.phone)
  await main(page).getByLabel('需求内容').fill('结算审核')
  await choose('请选择')
  await tap(page, '提交')
  await expect(page.getByText('请选择中心分类!')).toBeVisible()
  await choose('企业中心')
  const sent = page.waitForRequest('**/company_demand/submit')
  await tap(page, '提交')
  expect((await sent).postDataJSON()).toMatchObject({ companyId, serviceTypeValue: '企业中心', content: '结算审核' })
  await expect(page).toHaveURL(/home\/home$/)
})

test("an unreadable stored company is ignored, and scripts in descriptions don't run", async ({ page }) => {
  await page.addInitScript(() => (localStorage.det_com_data = '{broken'))
  const projectContent = '<p>完工照片</p><img src=x onerror="document.title=1">'
  await setStorage(page, { det_results: { projectName: '云顶索桥', projectContent } })
  await page.goto(`/#/${library}/module/businessInfo`)
  await expect(main(page).getByText('存续')).toBeVisible()
  await page.goto(`/#/${library}/module/resultsShowcaseDet`)
  await expect(main(page).getByText('完工照片')).toBeVisible()
  expect(await page.title()).not.toBe('1')

  // The address contains the recipient, so it survives a reload.
  await signIn(page)
  await page.goto(`/#/${library}/module/leaveMessage?companyId=${seedId('company 8')}`)
  await page.reload()
  await main(page).getByLabel('留言').fill('月底能进场吗？')
  const sent = page.waitForRequest('**/online/message')
  await tap(page, '提交')
  expect((await sent).postDataJSON()).toMatchObject({ companyId: seedId('company 8') })
})

test('companies can be filtered by several types, one region and one qualification', async ({ page }) => {
  await page.goto('/#/examples?name=companyRows')
  const sheet = page.getByRole('dialog').filter({ visible: true })
  const filter = async (name: string, ...taps: string[]) => {
    await page.getByPlaceholder(name, { exact: true }).click()
    for (const tap of taps) await sheet.getByRole('button', { name: tap, exact: true }).click()
    await expect(sheet).toHaveCount(0)
  }
  await filter('企业类型', '施工总承包', '劳务分包', '确认')
  await filter('注册地址', '遵义市', '确定')
  await filter('资质等级', '工程勘察资质', '专业资质', '岩土工程', '甲级', '确认')
  await expect(
    page.getByText('"companyTypes": [ "1", "3" ], "region": "5203", "qualifyIds": "402/40201/4020101"'),
  ).toBeVisible()
  await filter('注册地址', '全国', '确定')
  await expect(page.getByPlaceholder('注册地址', { exact: true })).toHaveValue('')
  await expect(page.getByText('"region": "", "qualifyIds": "402/40201/4020101"')).toBeVisible()
})
