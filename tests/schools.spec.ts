import { firstAccount } from '../service/accounts'
import { seedId } from '../service/kit'
import { answer, expect, leavesFor, otherPhone, signIn, test, turn } from './kit'

const school = '/#/pages/ArchitectureSchool'

test('a student writes a profile once, changes it, publishes it, and is found and called', async ({
  page,
  browser,
}) => {
  const main = page.locator('main:not([inert])')
  const save = main.getByRole('button', { name: '保存信息' })
  const field = (name: string) => main.getByLabel(name)
  await signIn(page)
  await answer(page, '/api/legal/mine/info', { body: { code: 200, data: null } })
  await page.goto(`${school}/index?type=我的`)
  await expect(main.getByText('无名氏')).toBeVisible()
  await main.getByText('我的兼职信息').click()
  await save.click()
  await expect(page.getByText('请输入姓名!')).toBeVisible()
  await field('姓名').fill('罗小国')
  await field('手机号').fill('13700001111')
  await field('学校').fill('黔中理工学院')
  await main.getByRole('button', { name: '大四' }).click()
  await turn(page, '工作地点', '遵义市')
  await main.getByLabel('兼职时间').click()
  await page.getByRole('button', { name: '星期六下午' }).click()
  await page.getByRole('button', { name: '确认' }).click()

  // The first save arrives, its answer does not: the next one changes that record.
  await answer(page, '/api/api-school/part/submit', { lost: true, arrives: true, times: 1 })
  const sent = page.waitForRequest('**/part/submit')
  await save.click()
  const unasked = { regionName: '', companyIndustryName: '', companyTypeName: '' }
  expect((await sent).postDataJSON()).toMatchObject({ name: '罗小国', userId: seedId('罗建国'), ...unasked })
  await expect(page.getByText('网络错误，请重试')).toBeVisible()
  await main.getByRole('switch', { name: '是否发布' }).click()
  await save.click()
  await expect(page.getByText('兼职信息提交成功！')).toBeVisible()

  const other = await otherPhone(browser, '13800138004')
  const theirs = other.locator('main:not([inert])')
  await other.goto(`${school}/index?type=兼职实习`)
  await theirs.getByRole('button', { name: '兼职人才' }).click()
  await theirs.getByRole('button', { name: '地区' }).click()
  await theirs.getByRole('button', { name: '贵州省', exact: true }).click()
  await theirs.getByRole('button', { name: '遵义市', exact: true }).click()
  await expect(theirs.getByRole('button', { name: '罗小国' })).toContainText('大四')
  await theirs.getByRole('button', { name: '罗小国' }).click()
  await expect(theirs.getByText('大四')).toBeVisible()
  await expect(theirs.getByRole('img', { name: '有空' })).toHaveCount(1)
  await theirs.getByRole('button', { name: '查看联系方式' }).click()
  const left = leavesFor(other)
  await theirs.getByRole('button', { name: '联系', exact: true }).click()
  expect(await left).toBe('tel:13700001111')
})

test('a profile that did not load is not written over', async ({ page }) => {
  const main = page.locator('main:not([inert])')
  await signIn(page, { phone: '13800138003', password: 'kestova123' })
  await answer(page, '/api/api-school/internship/list', { lost: true, times: 1 })
  await page.goto(`${school}/mine/module/internshipResume?userId=${seedId('吴小梅')}`)
  await expect(main.getByRole('button', { name: '保存信息' })).toHaveCount(0)
  await main.getByRole('button', { name: '重新加载' }).click()
  await expect(main.getByLabel('姓名')).toHaveValue('吴小梅')
  await expect(main.getByLabel('学校名称')).toHaveValue('黔中理工学院')
  for (const row of ['擅长行业', '学历']) {
    const kept = await main.getByLabel(row, { exact: true }).inputValue()
    await turn(page, row)
    await expect(main.getByLabel(row, { exact: true }), 'the wheel opens at what was chosen').toHaveValue(kept)
  }
  await answer(page, '/api/api-school/internship/edu/remove', { lost: true, arrives: true, times: 1 })
  await main.getByRole('button', { name: '删除信息' }).click()
  await expect(main.getByLabel('学校名称')).toHaveValue('')
  await expect(main.getByLabel('姓名')).toHaveValue('吴小梅')
})

test('who is signed out signs in to come to the own resume', async ({ page }) => {
  const main = page.locator('main:not([inert])')
  await page.goto(`${school}/mine/module/internshipResume`)
  await main.getByRole('button', { name: '重新加载' }).click()
  await main.getByLabel('手机号').fill(firstAccount.phone)
  await main.getByLabel('密码').fill(firstAccount.password)
  await main.getByRole('button', { name: '立即登陆' }).click()
  await expect(main.getByLabel('姓名')).toBeVisible()
})

test('a resume and the school below it are saved one by one; leaving either unsaved asks once', async ({ page }) => {
  const main = page.locator('main:not([inert])')
  const save = main.getByRole('button', { name: '保存信息' }).first()
  const saveSchool = main.getByRole('button', { name: '保存信息' }).last()
  await signIn(page)
  await page.goto(`${school}/index`)
  await expect(main.getByText('推荐院校')).toBeVisible()
  await page.goto(`${school}/mine/module/internshipResume?userId=${seedId('罗建国')}`)
  await main.getByLabel('姓名').fill('罗小国')
  await main.getByLabel('个人简介').fill('会看施工图')
  for (const row of ['现居住地', '从事岗位', '擅长行业']) await turn(page, row)
  await main.getByLabel('学校名称').fill('黔中理工学院')
  const sent = () => page.waitForRequest((request) => request.url().endsWith('/internship/submit'))
  const [first] = await Promise.all([sent(), save.click()])
  expect(first.postDataJSON()).not.toHaveProperty('id')
  await expect(page.getByText('数据提交成功！')).toBeVisible()
  await expect(save).toBeEnabled()
  await expect(main.getByLabel('学校名称')).toHaveValue('黔中理工学院')
  const [second] = await Promise.all([sent(), save.click()])
  expect(second.postDataJSON()).toHaveProperty('id')

  await main.getByLabel('专业').fill('工程造价')
  await turn(page, '学历')
  await saveSchool.click()
  await expect(page.getByText('请选择就读时间!')).toBeVisible()
  const span = main.getByRole('group', { name: '就读时间' })
  await turn(page, '请选开始时间', '2023年')
  await expect(span.getByLabel('请选开始时间')).toHaveValue(/^2023-/)
  await saveSchool.click()
  await expect(page.getByText('数据提交成功！')).toBeVisible()

  await main.getByLabel('个人简介').fill('会看施工图，会放线')
  await page.goBack()
  await page.getByRole('button', { name: '继续填写' }).click()
  await page.goBack()
  await page.getByRole('button', { name: '离开' }).click()
  await expect(page).toHaveURL(/ArchitectureSchool\/index/)
})

const odd = '/api/recruit-api'
for (const [details, path, record, claims] of [
  ['partTimeDetails', `${odd}/releaseinfo/releaseInfo`, { workTypeInfo: '木工' }, /贵州|项目所在地/],
  ['practiceDetails', `${odd}/post/detail`, { name: '木工' }, /招\d*人|工作地点/],
] as const)
  test(`${details} claim nothing that the record does not say`, async ({ page }) => {
    await answer(page, path, { body: { code: 200, data: record } })
    await page.goto(`${school}/partTimePractice/details/${details}?id=1`)
    const shown = page.getByRole('article')
    await expect(shown.getByRole('heading', { name: '木工' })).toBeVisible()
    await expect(shown).not.toContainText(claims)
  })

test('schools and their news are read; a visitor asks for advice, and is told when it failed', async ({ page }) => {
  const main = page.locator('main:not([inert])')
  await page.goto(`${school}/index`)
  await main.getByRole('tab', { name: '就业指导' }).click()
  await main.getByRole('button', { name: '查看更多' }).last().click()
  await expect(page).toHaveURL(/admissionsList/)
  await expect(main.getByRole('tab', { selected: true })).toHaveText('就业指导')
  await main.getByText('施工企业校招时间表').click()
  await expect(main.getByText('九月宣讲')).toBeVisible()

  await page.goto(`${school}/index?type=升学历`)
  await main.getByRole('button', { name: '我要咨询' }).click()
  await main.getByLabel('您的称呼').fill('小罗')
  await main.getByLabel('您的联系电话').fill('13700001111')
  await turn(page, '您需要的学历提升方案', '不限')
  const sent = page.waitForRequest((request) => request.url().endsWith('/business_chance/add'))
  await main.getByRole('button', { name: '我要咨询' }).click()
  expect((await sent).postDataJSON()).toMatchObject({ source: '升学历', degreeInquire: '不限', required: '不限' })
  await page.getByRole('button', { name: '我知道了' }).click()
  await expect(page).toHaveURL(/ArchitectureSchool\/index/)
})
