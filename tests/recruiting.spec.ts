import type { Page } from '@playwright/test'
import { seedId } from '../service/kit'
import type { ReleaseInfoVO } from '../src/api/talentCenter'
import {
  answer,
  expect,
  setStorage,
  nextExternalUrl,
  otherPhone,
  refused,
  waitUntilIdle,
  signIn,
  test,
  holdAnswer,
  holdRequest,
  idle,
  leaveApp,
  letStaffDecide,
  main,
  pickValues,
  tap,
} from './kit'

/** Signs in as a recruiter, and opens the company side of "我的". */
async function recruit(page: Page) {
  await signIn(page)
  await setStorage(page, { type: 'center' })
  await page.goto('/#/pages/TalentCenter/index')
  await page.getByRole('button', { name: '切换到企业' }).click()
}
const back = (page: Page) => page.getByRole('button', { name: '返回' }).last().click()

test("a company's counts link to lists of people, each with its own rows", async ({ page }) => {
  const main = page.getByRole('main')
  await recruit(page)
  await main.getByRole('button', { name: '面试邀请' }).click()
  await expect(main.getByRole('tab', { name: '面试邀请' })).toHaveAttribute('aria-selected', 'true')
  await expect(main.getByRole('button', { name: '陈开林' })).toContainText('已超时')
  // Switching tabs while the first one is loading shows the rows of the second.
  const answerFirst = await holdAnswer(page, '/api/qv-api/talent-center/recruit-get-resume')
  await main.getByRole('tab', { name: '收到简历' }).click()
  await main.getByRole('tab', { name: '收藏人才' }).click()
  await expect(main.getByText('还没有收藏人才')).toBeVisible()
  await answerFirst()
  await expect(main.getByText('还没有收藏人才')).toBeVisible()
})

const owned = [
  {
    list: '职位管理',
    change: '/api/recruit-api/post/on-off',
    record: '/api/recruit-api/post/detail',
    row: '土建施工员',
    told: { 停止招聘: '职位已下架', 重新发布: '职位招聘中!' },
  },
  {
    list: '招工管理',
    change: '/api/recruit-api/releaseinfo/releaseManagerEdit',
    record: '/api/recruit-api/releaseinfo/releaseManagerInfo',
    row: '防水工',
    told: { 停止招聘: '已下架!', 重新发布: '招工中!' },
  },
]
for (const { list, change, record, row, told } of owned)
  test(`${list}: the page and the list below show every step, even if an answer was lost`, async ({ page }) => {
    const main = page.getByRole('main')
    async function step(name: keyof typeof told) {
      await waitUntilIdle(page)
      await main.getByRole('button', { name }).click()
    }
    await recruit(page)
    await main.getByRole('button', { name: list }).click()
    await main.getByRole('button', { name: row }).click()
    await answer(page, change, { ...refused('服务维护中'), times: 1 })
    await step('停止招聘')
    await expect(page.getByText('服务维护中')).toBeVisible()
    await expect(main.getByText(told.重新发布)).toBeVisible()
    await answer(page, change, { lost: true, arrives: true, times: 1 })
    await step('停止招聘')
    await expect(main.getByText(told.停止招聘)).toBeVisible()
    // Until the record is reloaded, the next step is unknown.
    await answer(page, record, { lost: true, times: 1 })
    await step('重新发布')
    await expect(main.getByRole('button', { name: '重新发布' })).toHaveCount(0)
    await main.getByRole('button', { name: '重新加载' }).click()
    await expect(main.getByText(told.重新发布)).toBeVisible()
    await step('停止招聘')
    await expect(main.getByText(told.停止招聘)).toBeVisible()
    await back(page)
    await expect(main.getByRole('button', { name: row })).toContainText('已关闭')
  })

test('who stops the 15th of 30 notices finds the list where they left it', async ({ page }) => {
  await page.route('**/releaseManagerList*', async (route) => {
    const url = new URL(route.request().url())
    const current = Number(url.searchParams.get('current'))
    url.searchParams.set('current', '1')
    const answer = await (await route.fetch({ url: url.href })).json()
    const own = answer.data.records.find(({ workTypeInfo }: ReleaseInfoVO) => workTypeInfo === '防水工')
    const records = Array.from({ length: 10 }, (_, i) => {
      const place = 10 * current - 9 + i
      return place === 15 ? own : { ...own, id: `${place}`, onOff: 2, workTypeInfo: `第${place}条` }
    })
    await route.fulfill({ json: { ...answer, data: { ...answer.data, records, pages: 3, total: 30 } } })
  })
  await recruit(page)
  const main = page.getByRole('main')
  await main.getByRole('button', { name: '招工管理' }).click()
  await main.getByRole('button', { name: '第10条' }).scrollIntoViewIfNeeded()
  const notice = main.getByRole('button', { name: '防水工' })
  await notice.scrollIntoViewIfNeeded()
  const { y } = (await notice.boundingBox())!
  await notice.click()
  await main.getByRole('button', { name: '停止招聘' }).click()
  await expect(main.getByText('已下架!')).toBeVisible()
  await back(page)
  await expect(notice).toContainText('已关闭')
  expect((await notice.boundingBox())!.y).toBeCloseTo(y, 0)
  await leaveApp(page)
  await expect.poll(async () => (await notice.boundingBox())?.y ?? 0).toBeCloseTo(y, 0)
})

/** Fills in a row's long text on its own page. */
async function write(page: Page, row: string, text: string) {
  await page.getByRole('main').getByLabel(row).click()
  await page.getByRole('main').getByLabel('最多只能输入800字').fill(text)
  await page.getByRole('main').getByRole('button', { name: '保存' }).last().click()
}

test('a draft is saved, published once, approved, and found by others', async ({ page, browser }) => {
  const main = page.getByRole('main')
  const submit = '/api/recruit-api/post/submit'
  const row = main.getByRole('button', { name: '夜班施工员' })
  const button = (name: string) => main.getByRole('button', { name, exact: true })
  const fill = {
    '请选择职位名称！': () => pickValues(page, '类型', '现场管理', '施工员'),
    '请输入职位描述！': () => write(page, '岗位职责', '夜间浇筑旁站。\n写施工日志 & 交底'),
    '请选择薪资待遇！': () => pickValues(page, '薪资范围', '面议'),
    '请选择工作地点！': () => pickValues(page, '工作区域', '贵州省', '遵义市'),
    请选择工作年限: () => pickValues(page, '经验要求'),
  }
  await recruit(page)
  await main.getByRole('button', { name: '职位管理' }).click()
  await button('发布新职位').click()
  for (const [missing, mend] of Object.entries(fill)) {
    await button('发布').click()
    await expect(page.getByText(missing)).toBeVisible()
    await mend()
  }
  await main.getByLabel('职位名称').fill('夜班施工员')
  await pickValues(page, '岗位福利', '包吃', '包住')
  // The service saves it after its answer. Publishing must not create a second post.
  const arrive = await holdRequest(page, submit)
  await button('保存').click()
  await expect(page.getByText('系统错误！')).toBeVisible()
  await waitUntilIdle(page)
  await arrive()
  await button('发布').click()
  await expect(page.getByText('岗位发布成功！')).toBeVisible()
  await expect(row).toContainText('待审核')
  await expect(row).toHaveCount(1)

  const seeker = await otherPhone(browser, '13800138004')
  await letStaffDecide(page)
  await seeker.goto('/#/pages/TalentCenter/position/position')
  await seeker.getByRole('tab', { name: '最新' }).click()
  await expect(seeker.getByRole('button', { name: '夜班施工员' })).toContainText('遵义市')
})

test('a post under review is withdrawn, edited with all its data, and published again', async ({ page }) => {
  const main = page.getByRole('main')
  const button = (name: string) => main.getByRole('button', { name, exact: true })
  await recruit(page)
  await main.getByRole('button', { name: '职位管理' }).click()
  await main.getByRole('tab', { name: '待审核' }).click()
  await main.getByRole('button', { name: '塔吊信号工' }).click()
  await button('撤回发布').click()
  await expect(button('编辑职位')).toBeVisible()
  // A post that failed to load can't be saved.
  await answer(page, '/api/recruit-api/post/detail', { lost: true, times: 1 })
  await button('编辑职位').click()
  await expect(button('重新加载')).toBeVisible()
  await expect(button('发布')).toHaveCount(0)
  await button('重新加载').click()
  await expect(main.getByLabel('岗位福利')).toHaveValue('五险一金,项目提成,年终奖,定期体检')
  await write(page, '岗位要求', '')
  await main.getByLabel('职位名称').fill('塔吊信号工（夜班）')
  const sent = page.waitForRequest((request) => request.url().endsWith('/post/submit'))
  await button('发布').click()
  expect((await sent).postDataJSON().regionValue, "the region wasn't changed").toMatch(/^贵州省,/)
  await expect(main.getByRole('heading', { name: '塔吊信号工（夜班）' })).toBeVisible()
  await expect(main.getByText('1、指挥塔吊吊装。')).toBeVisible()
  await expect(main.getByText('信号司索工证')).toHaveCount(0)
  await expect(button('撤回发布')).toBeVisible()
  await back(page)
  await expect(main.getByRole('button', { name: '塔吊信号工（夜班）' })).toContainText('待审核')
})

test('a rejected labour notice shows the reason, is corrected, and lets others contact its owner', async ({
  page,
  browser,
}) => {
  const main = page.getByRole('main')
  const button = (name: string) => main.getByRole('button', { name, exact: true })
  await signIn(page)
  // Not on the side for companies.
  await page.goto('/#/pages/TalentCenter/index?type=我的')
  await main.getByRole('button', { name: '招工管理' }).click()
  await button('发布新招工').click()
  const fill = {
    '请选择所需工种！': () => pickValues(page, '所需工种', '木工'),
    '请选择项目所在地！': () => pickValues(page, '项目所在地', '遵义市', '汇川区'),
    '请输入招工详情！': () => write(page, '招工详情', '驳回：先交押金'),
  }
  for (const [missing, mend] of Object.entries(fill)) {
    await button('发布').click()
    await expect(page.getByText(missing)).toBeVisible()
    await mend()
  }
  await button('发布').click()
  await expect(page.getByText('招工发布成功！')).toBeVisible()
  const refusedRow = main.getByRole('button', { name: '驳回：先交押金' })
  await expect(refusedRow).toContainText('待审核')
  await letStaffDecide(page)
  await main.getByRole('tab', { name: '审核失败' }).click()
  await expect(refusedRow).toContainText('资料不完整，请补充后重新提交')
  await refusedRow.click()
  await expect(main.getByText('招工信息已被拒，资料不完整，请补充后重新提交')).toBeVisible()
  await button('编辑招工').click()
  await expect(main.getByLabel('项目所在地')).toHaveValue('遵义市-汇川区')
  await write(page, '招工详情', '会展中心吊顶，木工六人，每天400元')
  await button('发布').click()
  await expect(main.getByText('遵义市·汇川区')).toBeVisible()
  await expect(main.getByText('会展中心吊顶')).toBeVisible()

  const worker = await otherPhone(browser, '13800138004')
  await letStaffDecide(page)
  await worker.goto('/#/pages/TalentCenter/recruit/recruit')
  await worker.getByRole('tab', { name: '最新' }).click()
  await worker.getByRole('button', { name: '会展中心吊顶' }).click()
  await expect(worker.getByText('免责声明')).toBeVisible()
  const dialled = nextExternalUrl(worker)
  await worker.getByRole('button', { name: '拨电话' }).click()
  expect(await dialled).toBe('tel:13800138000')
  await worker.getByRole('button', { name: '立即沟通' }).click()
  await expect(worker).toHaveURL(new RegExp(`conversationID=C2C${seedId('罗建国')}`))
})

test('a quick notice is published once, for the place it shows', async ({ page }) => {
  const main = page.getByRole('main')
  const place = main.getByRole('textbox', { name: '项目所在地' })
  const release = () => main.getByRole('button', { name: '发布', exact: true }).click()
  await signIn(page)
  await page.goto('/')
  await page.getByRole('button', { name: '发布需求' }).click()
  await main.getByRole('button', { name: '人才招聘' }).click()
  await expect(place).toHaveValue('贵州省，贵阳市')
  await place.click()
  await page.getByRole('button', { name: '北京市' }).dispatchEvent('click')
  await page.getByRole('button', { name: '取消' }).click()
  await expect(place).toHaveValue('贵州省，贵阳市')

  await release()
  await expect(page.getByText('请选择所需工种!')).toBeVisible()
  await pickValues(page, '所需工种', '架子工')
  await main.getByLabel('招工详情').fill('桥梁满堂架\n要十人')
  await release()
  await expect(page.getByText('招工详情字数不能少于10字!')).toBeVisible()
  await main.getByLabel('招工详情').fill('桥梁满堂架\n要十个人')
  await answer(page, '/api/recruit-api/releaseinfo/release', { lost: true, arrives: true, times: 1 })
  await release()
  await expect(main.getByRole('button', { name: '人才招聘' })).toBeVisible()
  await page.goto('/#/pages/TalentCenter/recruitManagement/recruitManager')
  await page.reload()
  const row = main.getByRole('button', { name: '桥梁满堂架' })
  await expect(row).toHaveCount(1)
  await row.click()
  await expect(main.getByText('贵州省·贵阳市')).toBeVisible()
})

test("a phone number that arrives after the user has left isn't dialled", async ({ page }) => {
  const notice = (phone: string) => ({ body: { code: 200, data: { orderNo: '1', koptUserVO: { phone } } } })
  const path = '/api/recruit-api/releaseinfo/releaseInfo'
  await signIn(page)
  await answer(page, path, notice('13800138000'))
  await answer(page, path, { ...notice('138****8000'), times: 1 })
  await page.goto('/#/pages/user/aboutus')
  await page.goto('/#/pages/TalentCenter/recruit/recruitDetile?orderNo=1')
  const reveal = await holdAnswer(page, '/api/recruit-api/contacthis/toViewPhone', { body: { code: 200, data: null } })
  await tap(page, '拨电话')
  await page.goBack()
  await expect(main(page).getByRole('heading', { name: '关于我们' })).toBeVisible()
  const [dialled, shown] = [nextExternalUrl(page), page.waitForResponse(`**${path}`)]
  await reveal()
  await (await shown).finished()
  expect(await Promise.race([dialled, idle(page)])).toBeUndefined()
})

test('visitors can call visible numbers, and sign in to see hidden ones', async ({ page }) => {
  const notice = (phone: string) => ({
    body: { code: 200, data: { orderNo: '1', workTypeInfo: '木工', koptUserVO: { realName: '罗建国', phone } } },
  })
  const path = '/api/recruit-api/releaseinfo/releaseInfo'
  const call = () => page.getByRole('main').getByRole('button', { name: '拨电话' }).click()
  await answer(page, path, { ...notice('138****8000'), times: 1 })
  await page.goto('/#/pages/TalentCenter/recruit/recruitDetile?orderNo=1')
  await call()
  await expect(page.getByRole('button', { name: '立即登陆' })).toBeVisible()
  await page.goBack()
  await expect(page.getByRole('button', { name: '拨电话' })).toBeVisible()
  await answer(page, path, notice('13800138000'))
  await page.reload()
  await expect(page.getByText('13800138000')).toBeVisible()
  const dialled = nextExternalUrl(page)
  await call()
  expect(await dialled).toBe('tel:13800138000')
})
