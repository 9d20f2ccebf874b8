import type { Page } from '@playwright/test'
import { firstAccount } from '../service/accounts'
import { Common } from '../src/api/common'
import { chooseFiles, answer, expect, main, refused, signIn, test, pickValues } from './kit'

/** An account without a talent file. */
const newcomer = { ...firstAccount, phone: '13800138003' }
const editor = '/#/pages/talentFiles/talentFiles'
const detail = '/api/api-user/resume02/detail'

const tap = (page: Page, name: string, exact = true) => main(page).getByRole('button', { name, exact }).click()
const save = (page: Page) => tap(page, '保存')

/** A section of the editor or its preview. */
const add = (page: Page, heading: string) =>
  main(page).getByRole('heading', { name: heading }).getByRole('button').click()

test('a user creates a talent file, section by section', async ({ page }) => {
  await signIn(page, newcomer)
  await page.goto(editor)
  await expect(main(page).getByText('无名氏')).toBeVisible()
  await add(page, '工作经历')
  await expect(page.getByText('您还未完善基本信息，请先完善！')).toBeVisible()

  await add(page, '基本信息')
  for (const missing of ['请输入姓名', '请选择性别', '请选择现居地址', '请选择出生日期']) {
    await save(page)
    await expect(page.getByText(missing)).toBeVisible()
    if (missing === '请输入姓名') await main(page).getByLabel('姓名').fill('吴小梅')
    if (missing === '请选择性别') await tap(page, '女')
    if (missing === '请选择现居地址') await pickValues(page, '现居地址', '贵州省')
  }
  await pickValues(page, '出生日期', '1999年')
  await pickValues(page, '工作年限', '3年')
  await tap(page, '离职-随时到岗')
  // The first request creates the file, but its answer is lost. From then on it is updated.
  await answer(page, '/api/api-user/resume02/save', { arrives: true, lost: true, times: 1 })
  await save(page)
  await expect(page.getByText('网络错误，请重试')).toBeVisible()
  const changed = page.waitForRequest('**/resume02/update')
  await save(page)
  await changed
  await expect(page.getByText('编辑成功！')).toBeVisible()
  await expect(main(page).getByText('吴小梅')).toBeVisible()
  await expect(main(page).getByText('离职-随时到岗')).toBeVisible()
  await expect(main(page).getByText(newcomer.phone), "the owner's phone number is kept").toBeVisible()

  await add(page, '求职意向')
  await main(page).getByLabel('期望岗位').click()
  await tap(page, '生产经理')
  await page.getByPlaceholder('请输入关键词搜索').fill('资料员')
  await page.getByPlaceholder('请输入关键词搜索').press('Enter')
  await page.getByRole('region', { name: '搜索结果' }).getByRole('button', { name: '资料员' }).click()
  await tap(page, '技术负责人')
  await tap(page, '商务经理')
  await expect(page.getByText('最多只能选择3个岗位！')).toBeVisible()
  await tap(page, '生产经理')
  await tap(page, '确定')
  await expect(main(page).getByLabel('期望岗位')).toHaveValue('技术负责人,资料员')
  for (const industry of ['房屋建筑', '市政工程', '公路桥梁', '水利水电', '电力通信']) await tap(page, industry)
  await expect(main(page).getByRole('button', { name: '机电安装' })).toBeDisabled()
  await pickValues(page, '期望月薪', '5000元-8000元')
  await tap(page, '贵阳市')
  await save(page)
  await expect(main(page).getByText('技术负责人,资料员')).toBeVisible()

  await add(page, '工作经历')
  await main(page).getByLabel('公司名称').fill('垒川市政路桥工程有限公司')
  await pickValues(page, '任职岗位', '现场管理', '资料员')
  await pickValues(page, '入职时间', '2021年', '03月')
  await tap(page, '至今')
  await main(page).getByLabel('工作内容').click()
  await main(page).getByLabel('最多只能输入500字').fill('组卷率=100% & 移交#1号楼<b>？</b>')
  await save(page)
  await expect(main(page).getByLabel('工作内容')).toHaveValue('组卷率=100% & 移交#1号楼<b>？</b>')
  // The service saves the entry, but its answer is lost. Retrying doesn't create a second one.
  const saved = '/api/api-user/resume02workexperience/save'
  await page.route(`**${saved}`, async (route) => void (await route.fetch().then(() => route.abort())), { times: 1 })
  await save(page)
  await expect(page.getByText('新增成功！')).toBeVisible()
  await expect(main(page).getByText('组卷率=100% & 移交#1号楼<b>？</b>')).toHaveCount(1)

  await add(page, '教育经历')
  await main(page).getByLabel('学校名称').fill('黔岫建设职业技术学院')
  await main(page).getByLabel('专业').fill('工程管理')
  await pickValues(page, '学历', '大专')
  await pickValues(page, '入学时间', '2018年', '09月', '01日')
  await pickValues(page, '毕业时间', '2021年')
  await chooseFiles(
    main(page).getByRole('group', { name: '毕业证书' }).getByRole('button'),
    'public/static/seed/face-b.jpg',
  )
  await expect(main(page).getByRole('button', { name: '查看图片' })).toBeVisible()
  await save(page)
  await expect(main(page).getByText('2018-09至2021-')).toBeVisible()
  await tap(page, '放大第1张图片')
  await page.getByRole('dialog').getByRole('img').tap()

  await add(page, '项目业绩')
  await main(page).getByLabel('项目名称').fill('老城区雨污分流改造')
  await pickValues(page, '项目地址', '贵州省', '安顺市', '西秀区')
  await main(page).getByLabel('担任角色').fill('资料员')
  await save(page)
  await add(page, '持有证书')
  await pickValues(page, '证书类别', '现场专业人员', '资料员证')
  await save(page)
  await expect(main(page).getByText('资料员证')).toBeVisible()

  await tap(page, '预览')
  for (const text of ['5000元-8000元', '2021-03至', '工程管理', '贵州省-安顺市-西秀区', '资料员证'])
    await expect(main(page).getByText(text)).toBeVisible()
  await expect(main(page).getByRole('button', { name: /编辑|添加/ })).toHaveCount(0)
})

test('entries are changed and deleted, even if the answer was lost', async ({ page }) => {
  await signIn(page)
  await page.goto(editor)
  const job = main(page).getByRole('article').filter({ hasText: '毕节垣陌建设有限公司' })
  await job.getByRole('button', { name: '编辑' }).click()
  await expect(main(page).getByLabel('任职岗位')).toHaveValue('施工员')
  await main(page).getByLabel('所在部门').fill('质量部')
  await answer(page, '/api/api-user/resume02workexperience/list', { lost: true })
  await save(page)
  await expect(page.getByText('修改成功！')).toBeVisible()
  // The list still shows the old entry.
  await expect(job.getByRole('button', { name: '编辑' })).toBeDisabled()
  await page.unrouteAll()
  await tap(page, '重新加载')
  await expect(job).toContainText('质量部')

  await job.getByRole('button', { name: '编辑' }).click()
  await main(page).getByLabel('所在部门').fill('安全部')
  await answer(page, '/api/api-user/resume02workexperience/update', { arrives: true, lost: true, times: 1 })
  await save(page)
  await expect(page.getByText('网络错误，请重试')).toBeVisible()
  await page.getByRole('button', { name: '返回' }).last().click()
  await page.getByRole('button', { name: '离开' }).click()
  await expect(job, 'the service had received it').toContainText('安全部')

  await job.getByRole('button', { name: '编辑' }).click()
  const removed = '**/resume02workexperience/remove*'
  await page.route(removed, async (route) => void (await route.fetch().then(() => route.abort())), { times: 1 })
  await tap(page, '删除')
  await expect(page.getByRole('alertdialog')).toContainText('是否删除该工作经验!')
  await page.getByRole('button', { name: '确定' }).click()
  await expect(page.getByText('删除成功！')).toBeVisible()
  await expect(job).toHaveCount(0)

  await add(page, '工作经历')
  await expect(main(page).getByLabel('公司名称')).toHaveValue('')
})

for (const [missing, way] of Object.entries({
  'no answer': { lost: true },
  'an error on the way': { status: 504, body: {} },
}))
  test(`a second certificate of the same type is added, also after ${missing}`, async ({ page }) => {
    await signIn(page, newcomer)
    await page.goto(editor)
    await add(page, '基本信息')
    await main(page).getByLabel('姓名').fill('吴小梅')
    await tap(page, '女')
    await pickValues(page, '现居地址', '贵州省')
    await pickValues(page, '出生日期', '1999年')
    await save(page)
    const certificates = main(page).getByRole('article').filter({ hasText: '资料员证' })
    const write = async () => {
      await add(page, '持有证书')
      await pickValues(page, '证书类别', '现场专业人员', '资料员证')
      await save(page)
    }
    await write()
    await expect(certificates).toHaveCount(1)
    const path = '/api/api-user/resume02cert/save'
    // The first request never arrives, the second one does.
    await answer(page, path, { arrives: true, ...way, times: 1 })
    await answer(page, path, { lost: true, times: 1 })
    await write()
    await expect(page.getByText('网络错误，请重试')).toBeVisible()
    await save(page)
    await page.getByRole('button', { name: '再提交' }).click()
    await expect(page.getByText('新增成功！')).toBeVisible()
    await expect(certificates).toHaveCount(2)
  })

test('a selected region that is no longer offered stays until the user removes it', async ({ page }) => {
  await signIn(page)
  const offered = [{ code: '5203', name: '遵义市' }]
  await answer(page, Common.areaCodesCitys, { body: { code: 200, data: offered } })
  await page.goto(editor)
  const city = main(page).getByRole('button', { name: '贵阳市' })
  for (const [taps, wish] of [
    [[], { expectRegion: '5201', expectRegionName: '贵阳市' }],
    [['贵阳市', '遵义市'], { expectRegion: '5203', expectRegionName: '遵义市' }],
  ] as const) {
    await add(page, '求职意向')
    await expect(city).toHaveAttribute('aria-pressed', 'true')
    for (const place of taps) await tap(page, place)
    const sent = page.waitForRequest('**/resume02jobintention/update')
    await save(page)
    expect((await sent).postDataJSON()).toMatchObject(wish)
    await expect(page.getByText('修改成功！')).toBeVisible()
  }
})

test("a file that failed to load isn't treated as a new one", async ({ page }) => {
  await signIn(page)
  for (const fault of [refused('服务维护中'), { lost: true }])
    for (const form of ['baseMsg', 'personalProfile', 'jobSearch']) {
      await answer(page, form === 'jobSearch' ? '/api/api-user/resume02jobintention/detail' : detail, fault)
      await page.goto(`/#/pages/talentFiles/list/${form}`)
      await expect(main(page).getByText('没有加载出来')).toBeVisible()
      await expect(main(page).getByRole('button', { name: '保存' })).toHaveCount(0)
      await page.unrouteAll()
      await tap(page, '重新加载')
      await expect(main(page).getByRole('button', { name: '保存' })).toBeVisible()
    }
  // Only this answer means that there is no file.
  await answer(page, detail, refused('', 1001))
  await page.goto('/#/pages/talentFiles/list/baseMsg')
  await expect(main(page).getByLabel('姓名')).toHaveValue('')
})

test('a long text from its own page shows all its lines in the form', async ({ page }) => {
  await signIn(page)
  await page.goto('/#/pages/talentFiles/list/workExperience')
  const row = main(page).getByLabel('工作内容')
  await row.click()
  await main(page).getByLabel('最多只能输入500字').fill('钢筋下料\n模板验收')
  await save(page)
  await expect(row).toHaveValue('钢筋下料\n模板验收')
  await expect.poll(() => row.evaluate((field) => field.scrollHeight - field.clientHeight)).toBe(0)
})

test('to other people, texts of a talent file are HTML', async ({ page }) => {
  await signIn(page)
  const data = { workExperienceVOS: [{ companyName: '岩桥<桩基>公司', workContent: '<b>桩基</b>验收' }] }
  await answer(page, detail, { body: { code: 200, success: true, data } })
  await page.goto('/#/examples?name=talentFile')
  for (const text of ['岩桥<桩基>公司', '桩基验收']) await expect(main(page).getByText(text)).toBeVisible()
})
