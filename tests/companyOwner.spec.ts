import type { Page } from '@playwright/test'
import { seedId } from '../service/kit'
import {
  answer,
  callService,
  expect,
  main,
  otherPhone,
  refused,
  returnToApp,
  setStorage,
  signIn,
  tap,
  test,
} from './kit'

const row = (page: Page, text: string) => main(page).getByRole('article').filter({ hasText: text })
const count = (page: Page, text: string) => expect(main(page).getByText(text)).toBeVisible()
/** Selects entries in a sheet, one after the other. */
async function pick(page: Page, label: string, ...names: string[]) {
  await main(page).getByLabel(label, { exact: true }).click()
  const sheet = main(page).getByRole('dialog', { name: label, exact: true })
  for (const name of names) await sheet.getByRole('button', { name, exact: true }).click()
  await expect(sheet).toBeHidden()
}
const answerDialog = async (page: Page, text: string, button = '确定') => {
  const dialog = page.getByRole('alertdialog')
  await expect(dialog).toContainText(text)
  await dialog.getByRole('button', { name: button }).click()
}

const company = '贵阳砺垣建设工程有限公司'
const companyId = seedId('company 0')
const mine = '/#/pages/CompanyCenter/index?type=我的'
const owned = (page: string) => `/#/pages/CompanyCenter/mine/${page}?companyId=${companyId}`

test('an owner edits a company; the form is complete, and keeps the input after an error', async ({ page }) => {
  await signIn(page)
  await setStorage(page, { cpmpanyIndex: 7 })
  await page.goto(mine)
  await expect(main(page).getByRole('heading', { name: company })).toBeVisible()

  await answer(page, '/api/org/company/detail', { lost: true, times: 1 })
  await main(page).getByText('企业信息', { exact: true }).click()
  await expect(main(page).getByRole('button', { name: '重新加载' })).toBeVisible()
  await expect(main(page).getByRole('button', { name: '提交' })).toHaveCount(0)
  await tap(page, '重新加载')
  await expect(main(page).getByLabel('联系电话')).toHaveValue('0851-8000001')
  await expect(main(page).getByLabel('投资属性')).toHaveValue('民营')
  await expect(main(page).getByLabel('企业人数')).toHaveValue('500-999人')

  await pick(page, '企业类型', '取消')
  await tap(page, '提交')
  await expect(page.getByText('请选择企业类型!')).toBeVisible()
  await pick(page, '企业类型', '工程监理', '确认')
  await pick(page, '投资属性', '央企', '确定')
  await pick(page, '企业人数', '20-99人', '请选择', '确定')
  await main(page).getByLabel('联系人姓名').fill('周小垣')

  const submit = '/api/org-api/company/submit'
  await answer(page, submit, { ...refused('资料正在审核'), times: 1 })
  await tap(page, '提交')
  await expect(page.getByText('资料正在审核')).toBeVisible()
  await expect(main(page).getByLabel('联系人姓名')).toHaveValue('周小垣')
  const sent = page.waitForRequest((request) => request.url().endsWith(submit))
  await tap(page, '提交')
  expect((await sent).postDataJSON()).toMatchObject({
    id: companyId,
    contacts: '周小垣',
    companyNature: 0,
    companyScale: 0,
    phone: '0851-8000001',
    businessLicense: '/static/user/yyzz.png',
  })
  await answerDialog(page, '企业信息提交成功，我们将尽快审核！', '知道了')

  await main(page).getByText('企业信息', { exact: true }).click()
  await expect(main(page).getByLabel('企业类型')).toHaveValue('工程监理')
  await expect(main(page).getByLabel('投资属性')).toHaveValue('央企')
  await expect(main(page).getByLabel('企业人数')).toHaveValue('')
})

test('who owns several companies acts for the chosen one, also at the next visit', async ({ page }) => {
  const other = '黔岫幕墙装饰工程有限公司'
  const records = [company, other].map((name, i) => ({ id: seedId(`company ${i}`), name }))
  await signIn(page)
  await answer(page, '/api/org-api/company/list', { body: { code: 200, data: { records } } })
  await page.goto(mine)
  await tap(page, company)
  await page.getByRole('button', { name: other }).click()
  await page.getByRole('button', { name: '确定' }).click()
  await page.reload()
  await expect(main(page).getByRole('heading', { name: other })).toBeVisible()
})

test('an owner manages registered staff', async ({ page }) => {
  await signIn(page)
  await page.goto(owned('module/registrant'))
  await count(page, '该企业注册人员共有44位')
  await expect(row(page, '周建华').getByRole('button', { name: '删除' })).toHaveCount(0)

  await tap(page, '添加人员')
  await main(page).getByLabel('姓名').fill('龙砌石')
  await pick(page, '证书类别', '注册监理工程师', '确定')
  await pick(page, '证书名称', '监理工程师', '确定')
  await pick(page, '证书类别', '注册建造师', '确定')
  await main(page).getByLabel('证书编号').fill('黔 001')
  await tap(page, '发布')
  await expect(page.getByText('证书名称不能为空!')).toBeVisible()
  await main(page).getByLabel('证书名称').fill('一级建造师')
  await tap(page, '发布')
  await expect(page.getByText('证书专业不能为空!')).toBeVisible()
  for (const major of ['公路工程', '铁路工程']) {
    await main(page).getByLabel('证书专业').fill(major)
    await tap(page, '确定')
  }
  await tap(page, '删除 公路工程')
  await main(page).getByLabel('证书专业').fill('机电工程')
  await pick(page, '发证日期', '确定')
  await pick(page, '有效期', '确定')
  await answer(page, '/api/org/company/talent/add', { lost: true, arrives: true, times: 1 })
  await tap(page, '发布')
  await answerDialog(page, '注册人员信息提交成功！')

  await count(page, '该企业注册人员共有45位')
  await row(page, '龙砌石').getByRole('button', { name: '编辑' }).click()
  await expect(main(page).getByRole('listitem')).toHaveText(['铁路工程', '机电工程'])
  await main(page).getByLabel('姓名').fill('龙砌玉')
  await tap(page, '发布')
  await answerDialog(page, '注册人员信息提交成功！', '取消')

  await row(page, '陈丽萍').getByRole('button', { name: '删除' }).click()
  await answerDialog(page, '删除后信息将不能恢复，请确定！', '取消')
  await answer(page, '/api/org/company/talent/delete', { ...refused('请稍后再试'), times: 1 })
  await row(page, '龙砌玉').getByRole('button', { name: '删除' }).click()
  await answerDialog(page, '确定删除？')
  await expect(page.getByText('请稍后再试')).toBeVisible()
  await answerDialog(page, '确定删除？')
  await expect(page.getByText('删除成功！')).toBeVisible()
  await count(page, '该企业注册人员共有44位')
  await expect(row(page, '陈丽萍')).toBeVisible()
  await expect(row(page, '龙砌玉')).toHaveCount(0)
})

test('certificate names are only offered after the type is selected', async ({ page }) => {
  const data = { id: '1', name: '龙砌石', certTypeKey: null }
  await signIn(page)
  await answer(page, '/api/org/company/talent/1', { body: { code: 200, success: true, data } })
  await page.goto('/#/pages/CompanyCenter/mine/form/registerant?id=1')
  await pick(page, '证书名称', '请先选择证书类别', '确定')
  await expect(main(page).getByLabel('证书名称')).toHaveValue('')
})

test('an owner manages certificates', async ({ page }) => {
  await signIn(page)
  await page.goto(owned('module/certifications'))
  await count(page, '该企业资质证书共有7本')
  await tap(page, '添加资质')
  await tap(page, '发布')
  await expect(page.getByText('证书不能为空!')).toBeVisible()
  await pick(page, '证书', '施工劳务资质', '施工劳务', '专业承包资质', '模板脚手架', '预拌混凝土', '确认')
  const lines = ['施工劳务资质/施工劳务', '施工劳务资质/模板脚手架', '施工劳务资质/预拌混凝土']
  await expect(main(page).getByRole('listitem')).toHaveText(lines)
  await tap(page, `删除 ${lines[1]}`)
  await pick(page, '证书', '确认')
  await tap(page, '发布')
  await answerDialog(page, '资质信息信息提交成功！')

  await count(page, '该企业资质证书共有8本')
  await row(page, '预拌混凝土').getByRole('button', { name: '编辑' }).click()
  await expect(main(page).getByRole('listitem')).toHaveText([lines[0]!, lines[2]!])
  await main(page).getByLabel('证书编号').fill('D252 007')
  await tap(page, '发布')
  await answerDialog(page, '资质信息信息提交成功！')
  await answer(page, '/api/org/company/qualification/delete', { lost: true, arrives: true, times: 1 })
  await row(page, '预拌混凝土').getByRole('button', { name: '删除' }).click()
  await answerDialog(page, '确定删除？')
  await count(page, '该企业资质证书共有7本')
})

test('the category above a qualification is shown as its heading', async ({ page }) => {
  await signIn(page)
  await page.goto(owned('form/certifications'))
  await main(page).getByLabel('证书', { exact: true }).click()
  const sheet = main(page).getByRole('dialog', { name: '证书', exact: true })
  await sheet.getByRole('button', { name: '施工总承包资质' }).click()
  await sheet.getByRole('button', { name: '公路工程' }).click({ force: true })
  await sheet.getByRole('button', { name: '特级' }).first().click()
  await sheet.getByRole('button', { name: '确认' }).click()
  await expect(main(page).getByRole('listitem')).toHaveText(['施工总承包资质/建筑工程/特级'])
})

test('"企业留言" is marked until all messages are read', async ({ page }) => {
  await signIn(page)
  await page.goto(mine)
  const mark = main(page).locator('.van-badge--dot')
  await expect(mark).toBeVisible()
  await main(page).getByText('企业留言').click()
  const messages = main(page).getByRole('button', { name: /条未读/ })
  for (const left of [2, 1, 0]) {
    await messages.first().click()
    await expect(main(page).getByLabel('回复内容')).toBeVisible()
    await page.goBack()
    await expect(messages).toHaveCount(left)
  }
  await page.goBack()
  await expect(main(page).getByText('企业留言')).toBeVisible()
  await expect(mark).toHaveCount(0)
})

test("an owner reads and answers visitors' messages", async ({ page, browser }) => {
  await signIn(page)
  await page.goto(owned('module/companyMessage'))
  const message = main(page).getByRole('button', { name: /竣工资料还找人做吗/ })
  await expect(message.getByLabel('1 条未读')).toBeVisible()
  await message.click()
  await expect(main(page).getByText('吴小梅').first()).toBeVisible()

  const field = main(page).getByLabel('回复内容')
  await field.fill('  ')
  await tap(page, '回复')
  await expect(page.getByText('请输入留言内容！')).toBeVisible()
  await field.fill('请来公司面谈<img src=x onerror="document.title=1">')
  await tap(page, '返回')
  await page.getByRole('button', { name: '继续填写' }).click()
  await answer(page, '/api/api-org/online/message', { ...refused('服务维护中'), times: 1 })
  await tap(page, '回复')
  await expect(page.getByText('留言失败！')).toBeVisible()
  await expect(field).toHaveValue(/^请来公司面谈/)
  await tap(page, '回复')
  await expect(row(page, '请来公司面谈')).toContainText(/今天\d\d:\d\d/)
  await expect(field).toHaveValue('')
  await answer(page, '/api/api-org/online/message', { lost: true, arrives: true, times: 1 })
  await field.fill('带上资质原件')
  await tap(page, '回复')
  await expect(row(page, '带上资质原件'), 'the sent reply shows, even if the answer was lost').toBeVisible()
  await expect(field).toHaveValue('')
  expect(await page.title(), "scripts in user input didn't run").not.toBe('1')
  await field.focus()
  await page.keyboard.insertText('长'.repeat(301))
  await expect(page.getByText('最多只能输入300字')).toBeVisible()
  await field.fill('')

  const visitor = await otherPhone(browser, '13800138003')
  await visitor.goto('/')
  const parentId = new URLSearchParams(page.url().split('?')[1]).get('id')
  await callService(visitor, '/api/api-org/online/message', { parentId, message: '明天下午到' })
  await returnToApp(page)
  await expect(row(page, '明天下午到')).toBeVisible()

  await tap(page, '返回')
  await expect(message).toBeVisible()
  await expect(message.getByLabel('1 条未读')).toHaveCount(0)

  // If no company has unread messages, all messages to this one are listed.
  await answer(page, '/api/api-org/online/message/list/company', { body: { code: 200, success: true, data: [] } })
  await page.reload()
  await count(page, '共4条留言')
  await expect(main(page).getByRole('button', { name: /^吴小梅.*明天下午到/s })).toBeVisible()
})
