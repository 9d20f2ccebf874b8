import type { Page } from '@playwright/test'
import { seedId } from '../service/kit'
import { expect, leaveApp, main, pickValues, signIn, tap, test } from './kit'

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
