import type { Page } from '@playwright/test'
import { answer, expect, holdAnswer, setStorage, main, refused, signIn, tap, test } from './kit'

const posts = (page: Page, name: string | RegExp = '') => main(page).getByRole('article').filter({ hasText: name })

async function pick(page: Page, label: string, ...names: string[]) {
  await main(page).getByLabel(label).click()
  for (const name of names) await page.getByRole('dialog', { name: label }).getByRole('button', { name }).click()
}
async function filter(page: Page, menu: string, ...names: string[]) {
  const button = (name: string) => main(page).getByRole('button', { name, exact: true })
  await button(menu).first().click()
  for (const name of names) await button(name).last().click()
}
async function answerYes(page: Page, text: string) {
  await expect(page.getByRole('alertdialog')).toContainText(text)
  await page.getByRole('alertdialog').getByRole('button', { name: '确定' }).click()
}
async function openMarket(page: Page) {
  await page.goto('/#/pages/CompanyCenter/index')
  await tap(page, '企业转让')
}

test('an owner offers and wants companies, edits and deletes posts; a visitor finds both', async ({ page }) => {
  const name = '贵阳湖滨钢构有限公司'
  const saved: Record<string, unknown>[] = []
  page.on('request', (request) => /(makeOver|wantBuy)\/save$/.test(request.url()) && saved.push(request.postDataJSON()))
  await signIn(page)
  await page.goto('/#/pages/CompanyCenter/mine/module/mineTransfer')
  await expect(main(page).getByText('为您搜索到2条转让信息：')).toBeVisible()

  await tap(page, '我要转让')
  await main(page).getByLabel('企业名称').fill(name)
  await tap(page, '发布')
  await expect(page.getByText('安许证书不能为空!')).toBeVisible()
  await pick(page, '投资属性', '民营', '确定')
  await tap(page, '有')
  await pick(page, '转让方式', '全股转让', '业务合作', '确认')
  await pick(page, '注册地区', '贵州省', '确定')
  await pick(page, '持有资质', '专业承包资质', '预拌混凝土', '模板脚手架', '确认')
  await main(page).getByLabel('联系人名').fill('罗建国')
  await main(page).getByLabel('联系手机').fill('851-885012')
  await tap(page, '小规模')
  await main(page).getByLabel('期望价格').fill('120.5')
  await main(page).getByLabel('转让说明').fill('带厂房。<img src=x onerror="document.title=1">')
  await tap(page, '发布')
  await expect(page.getByText('请输入正确的电话号码!')).toBeVisible()
  await main(page).getByLabel('联系手机').fill('085-8850120')
  await answer(page, '/api/org/company/makeOver/save', { ...refused('请稍后再试'), times: 1 })
  await tap(page, '发布')
  await expect(page.getByText('请稍后再试')).toBeVisible()
  await main(page).getByRole('button', { name: '发布' }).dblclick()
  await answerYes(page, '企业转让信息提交成功！')
  await expect(posts(page, name)).toContainText('￥120.50万')
  expect(saved).toHaveLength(2)
  expect(saved[1]).toMatchObject({
    companyNature: 3,
    makeOverTypeKey: '1,3',
    registerTime: expect.stringMatching(/^\d{4}-\d\d-\d\d$/),
    regionName: '',
  })

  await posts(page, name).getByRole('button', { name: '编辑' }).click()
  await expect(main(page).getByLabel('转让方式')).toHaveValue('全股转让、业务合作')
  await pick(page, '转让方式', '业务合作', '取消')
  await tap(page, '删除 专业承包资质-预拌混凝土')
  await main(page).getByLabel('期望价格').fill('98.6')
  await tap(page, '发布')
  await answerYes(page, '企业转让信息提交成功！')
  await expect(posts(page, name)).toContainText('￥98.60万')
  const changed = { expectMoney: '98.6', enterpriseQualificationKey: expect.any(String) }
  expect(saved[2]).toMatchObject({ ...saved[1], ...changed, regionName: '贵州省,贵阳市,南明区' })

  const old = '贵州砚北建筑工程有限公司'
  await posts(page, name).getByRole('button', { name: '删除' }).click()
  await page.getByRole('button', { name: '取消' }).click()
  await posts(page, old).getByRole('button', { name: '删除' }).click()
  await answerYes(page, '删除后信息将不能恢复，请确定！')
  await expect(main(page).getByText('为您搜索到2条转让信息：')).toBeVisible()
  await expect(posts(page, old)).toHaveCount(0)
  await expect(posts(page, '转让完成').getByRole('button', { name: '删除' })).toHaveCount(0)

  await page.goto('/#/pages/CompanyCenter/mine/module/mineBuying')
  await tap(page, '我要求购')
  await tap(page, '发布')
  await expect(page.getByText('地区不能为空!')).toBeVisible()
  await pick(page, '求购地区', '确定')
  await pick(page, '持有资质', '专业承包资质', '特种工程', '确认')
  await main(page).getByLabel('预算').fill('88')
  await answer(page, '/api/org/company/wantBuy/save', { lost: true, arrives: true, times: 1 })
  await tap(page, '发布')
  await answerYes(page, '企业求购信息提交成功！')
  await expect(main(page).getByText('为您搜索到3条求购信息：'), 'no duplicates').toBeVisible()
  await expect(posts(page).first()).toContainText('求购专业承包资质企业预算￥88.00万')
  await posts(page).first().getByRole('button', { name: '编辑' }).click()
  await expect(main(page).getByLabel('求购地区')).toHaveValue('全国')
  await main(page).getByLabel('预算').fill('60')
  await tap(page, '发布')
  await answerYes(page, '企业求购信息提交成功！')
  const bought = { region: '', regionNameBuy: '全国', regionAddress: '全国', buyType: '', expectMoney: '60' }
  expect(saved.at(-1)).toMatchObject(bought)
  await posts(page, '求购施工总承包').getByRole('button', { name: '删除' }).click()
  await answerYes(page, '确定删除？')
  await expect(main(page).getByText('为您搜索到2条求购信息：')).toBeVisible()

  await page.evaluate(() => localStorage.removeItem('Authorization'))
  await openMarket(page)
  await filter(page, '注册地址', '贵阳市')
  await filter(page, '资质等级', '专业承包资质', '模板脚手架')
  await expect(posts(page)).toHaveCount(1)
  await expect(posts(page)).toContainText('￥98万贵阳市投资属性民营')
  await posts(page).getByRole('button').click()
  await expect(main(page).getByText('民营 | 小规模 | 有安许证书 | 全股转让、业务合作')).toBeVisible()
  await expect(main(page).getByText('带厂房。')).toBeVisible()
  expect(await page.title(), "scripts in user input didn't run").not.toBe('1')
  await tap(page, '返回')

  await main(page).getByRole('tab', { name: '企业求购' }).click()
  await filter(page, '模板脚手架', '专业承包资质', '特种工程')
  await expect(posts(page)).toHaveCount(1)
  await expect(posts(page)).toContainText('预算￥60万要求地区：全国')
  await posts(page).getByRole('button').click()
  await expect(main(page).getByRole('heading', { name: '求购 专业承包资质特种工程 企业' })).toBeVisible()
  await tap(page, '返回')
  await tap(page, '我要求购')
  await expect(page).toHaveURL(/loginRegister$/)
})

test('switching tabs clears the filters, and late answers to older requests are ignored', async ({ page }) => {
  await answer(page, '/api/org/company/makeOver/list', { lost: true, times: 1 })
  await openMarket(page)
  await main(page).getByRole('button', { name: '重新加载' }).click()
  await expect(posts(page).nth(9)).toBeVisible()
  const answerFirst = await holdAnswer(page, '/api/org/company/makeOver/list')
  await filter(page, '注册地址', '贵阳市')
  await filter(page, '贵阳市', '遵义市')
  await expect(posts(page)).toHaveCount(1)
  await answerFirst()
  await expect(posts(page)).toHaveCount(1)

  await main(page).getByRole('tab', { name: '企业求购' }).click()
  await expect(posts(page).nth(9)).toBeVisible()
  await expect(main(page).getByRole('button', { name: '遵义市', exact: true })).toBeVisible()
})

test('a post with unreadable qualifications shows everything else; copying a contact is confirmed', async ({
  page,
  context,
}) => {
  await context.grantPermissions(['clipboard-read', 'clipboard-write'])
  const unreadable = { enterpriseQualificationKey: '[{"dict' }
  await setStorage(page, { item_data: { id: '1', companyName: '贵阳桁山', makeOverTypeKey: '1,3', ...unreadable } })
  await signIn(page)
  await page.goto('/#/pages/CompanyCenter/enterpriseTransfer/details/detailsTransfer')
  await expect(main(page).getByRole('heading', { name: '贵阳桁山' })).toBeVisible()
  await tap(page, '微信咨询')
  const number = await page.evaluate(() => navigator.clipboard.readText())
  await expect(page.getByRole('alertdialog')).toContainText(`微信号：${number}`)
  await page.getByRole('button', { name: '知道了' }).click()

  await page.goto('/#/pages/CompanyCenter/enterpriseTransfer/form/formTransfer?id=1')
  await expect(main(page).getByLabel('企业名称')).toHaveValue('贵阳桁山')
  await pick(page, '转让方式', '确认')
  await expect(main(page).getByRole('textbox', { name: '转让方式' })).toHaveValue('全股转让、业务合作')
})
