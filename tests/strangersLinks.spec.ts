import { globSync, readFileSync } from 'node:fs'
import { seedId } from '../service/kit'
import { expect, main, signIn, tap, test } from './kit'

/** Could be a phone number, a price or a name. */
const claim = '17012345678'
const claimed = /170,?1234/

const source = (files: string) => globSync(files).map((file) => readFileSync(file, 'utf8'))
const fieldsIn = (texts: string[]) => [
  ...new Set(texts.flatMap((text) => text.match(/[a-zA-Z]\w*(?=\??: (?!path))/g) ?? [])),
]
const queryFields = fieldsIn(source('src/**/*.{vue,ts}').flatMap((text) => text.match(/Query\b( =)? \{[^}]*/g) ?? []))
const record = Object.fromEntries(fieldsIn(source('src/api/*.ts')).map((field) => [field, claim]))
const pages = globSync('src/pages/**/*.vue')
  .filter((file) => !file.includes('/ui/') && /^export type .*Query/m.test(readFileSync(file, 'utf8')))
  // Closes itself when there is no update.
  .filter((file) => !file.endsWith('app-update.vue'))
  .map((file) => file.slice('src/'.length, -'.vue'.length))

const cases = [...new Set(pages.map((path) => path.split('/')[1]))].flatMap((area) => [
  { area, what: 'record', data: record },
  { area, what: 'list', data: [record] },
])
for (const { area, what, data } of cases)
  test(`no page of ${area} believes a link with a ${what}`, async ({ page }) => {
    expect(queryFields).toContain('title')
    await signIn(page)
    const query = new URLSearchParams(
      queryFields.map((field) => [field, field === 'data' ? JSON.stringify(data) : claim]),
    )
    await page.goto('/#/pages/user/bind')
    for (const path of pages.filter((path) => path.startsWith(`pages/${area}/`))) {
      await main(page).evaluate((before) => (before.ariaLabel = 'before'))
      await page.goto(`/#/${path}?${query}`)
      await expect(main(page), path).not.toHaveAccessibleName('before')
      await expect(page.getByLabel('加载中').filter({ visible: true }), path).toHaveCount(0)
      expect.soft(await page.locator('body').innerText(), path).not.toMatch(claimed)
    }
  })

const machine = { goodsId: seedId('goods 川拓CT215 履带式挖掘机 20 吨级'), goodsNature: 1 }
const records: [path: string, ids: object, truth: string][] = [
  ['legalCenter/lawyer/lawyerDetails', { userId: seedId('黄文涛') }, '联系电话：13908512600'],
  ['mall/home/GoodsDetails/questionAnswering/index', machine, '挖掘机'],
  ['mall/home/GoodsDetails/buyRecords/index', machine, '挖掘机'],
  ['mall/home/GoodsDetails/appointmentCar/index', machine, '麦架镇机械市场'],
  ['mall/my/order/MyEvaluatePush/MyEvaluatePush', { orderNo: seedId('mall order 3') }, '断桥铝系统窗'],
  ['mall/my/order/exchangePurchase/exchangePurchase', { orderNo: seedId('mall order 3') }, '退款金额￥6816.00'],
  ['exam/signup/index', [{ id: seedId('course 0') }], '课时'],
  ['TalentCenter/interviewManagement/interviewInvitation', { resumeId: seedId('talent 1') }, '周德明'],
]
for (const [path, ids, truth] of records)
  test(`${path} gets what a link names from the service`, async ({ page }) => {
    await signIn(page)
    const data = JSON.stringify(Array.isArray(ids) ? ids.map((id) => ({ ...record, ...id })) : { ...record, ...ids })
    await page.goto(`/#/pages/${path}?${new URLSearchParams({ data })}`)
    await expect(main(page)).toContainText(truth)
    await expect(main(page)).not.toContainText(claimed)
  })

test('pages about a record say where to open them from when they got none', async ({ page }) => {
  await signIn(page)
  for (const [path, origin] of [
    ['legalCenter/lawyer/lawyerDetails', '请从列表里打开一位律师'],
    ['mall/home/GoodsDetails/questionAnswering/index', '请从商品页打开问答'],
    ['mall/home/GoodsDetails/buyRecords/index', '请从商品页打开购买记录'],
    ['mall/home/GoodsDetails/appointmentCar/index', '请从商品页预约看车'],
    ['mall/my/order/MyEvaluatePush/MyEvaluatePush', '请从订单里评价商品'],
    ['mall/my/order/exchangePurchase/exchangePurchase', '请从订单里申请退款退货'],
    ['TalentCenter/recruit/recruitDetile', '请从列表里打开一条招工信息'],
    ['ArchitectureSchool/partTimePractice/details/partTimeDetails', '请从列表里打开一条招工信息'],
  ]) {
    await page.goto(`/#/pages/${path}`)
    await expect(main(page)).toContainText(origin!)
  }
})

test('a link to a text editor neither writes the text nor chooses the field of the form below', async ({ page }) => {
  await signIn(page)
  await page.goto('/#/pages/talentFiles/list/workExperience')
  await main(page).getByLabel('公司名称').fill('毕节垣陌建设有限公司')
  const link = new URLSearchParams({ type: 'companyName', center: claim })
  await page.goto(`/#/pages/talentFiles/list/workDescribe?${link}`)
  await expect(main(page).getByRole('textbox')).toHaveValue('')
  await tap(page, '保存')
  await expect(main(page).getByLabel('公司名称')).toHaveValue('毕节垣陌建设有限公司')
})
