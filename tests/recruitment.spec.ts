import type { Page } from '@playwright/test'
import { firstAccount } from '../service/accounts'
import { seedId } from '../service/kit'
import { answer, expect, holdAnswer, setStorage, otherPhone, refused, signIn, test, waitUntilIdle } from './kit'

const centre = '/#/pages/TalentCenter/index'
const postPage = (place: number) => `/#/pages/TalentCenter/position/positionDetile?id=${seedId(`post ${place}`)}`
const as = (page: Page, phone: string) => signIn(page, { ...firstAccount, phone })
const [carpenter, scaffolder, craneDriver] = ['13800138002', '13800138004', '13800138001']

/** Counts requests to a path from now on. */
function calls(page: Page, path: string) {
  const seen: string[] = []
  page.on('request', (request) => request.url().includes(path) && seen.push(request.url()))
  return seen
}

test('jobs are found by type, place and date; changing the order keeps the filters', async ({ page }) => {
  const main = page.getByRole('main')
  const posts = calls(page, '/api/recruit-api/post/list')
  const query = (url = '') => Object.fromEntries(new URL(url).searchParams)
  const last = () => query(posts.at(-1))
  await answer(page, '/api/recruit-api/post/list', { lost: true, times: 1 })
  await page.goto('/#/pages/TalentCenter/position/position')
  await main.getByRole('button', { name: '重新加载' }).click()
  await expect(main.getByRole('button', { name: '土建施工员' })).toContainText('8-10K')
  expect(query(posts[0])).toEqual({ current: '1', size: '10', status: '1' })

  await main.getByRole('button', { name: '岗位' }).click()
  await main.getByRole('button', { name: '造价预算' }).click()
  await main.getByRole('button', { name: '造价工程师' }).click()
  await expect(main.getByRole('button', { name: '土建施工员' })).toHaveCount(0)
  await main.getByRole('tab', { name: '最新' }).click()
  await expect.poll(last).toMatchObject({ workType: 'sub_jobs_EN0303', isNew: '1', status: '' })
  await main.getByRole('button', { name: '筛选' }).click()
  await main.getByRole('button', { name: '遵义市' }).click()
  await main.getByRole('button', { name: '确定' }).click()
  await expect(main.getByText('没有找到这样的职位')).toBeVisible()
  await main.getByRole('tab', { name: '推荐' }).click()
  await expect.poll(last).toMatchObject({ workType: 'sub_jobs_EN0303', cityAreaCode: '5203', isNew: '', status: '1' })
})

test('each list has its own search history, in its original order', async ({ page }) => {
  const main = page.getByRole('main')
  const words = ['钢筋工', '木工', '焊工', '普工', '架子工', '防水工']
  await setStorage(page, { recruitKeyWord0: ['项目经理'], recruitKeyWord2: words })
  await page.goto('/#/pages/TalentCenter/search/index?type=2')
  await expect(main.getByRole('button', { name: '架子工' })).toBeVisible()
  await expect(main.getByRole('button', { name: '防水工' })).toBeHidden()
  await main.getByRole('button', { name: '展开全部' }).click()
  await main.getByRole('button', { name: '防水工' }).click()
  await expect(main.getByRole('button', { name: '防水工' })).toHaveCount(2)
  await main.getByRole('searchbox').fill('塔吊')
  await page.keyboard.press('Enter')
  const found = main.getByRole('button', { name: '塔吊司机' })
  await expect(found).toContainText('乌当区')
  // Another order or filter also searches for what was typed since.
  await main.getByRole('searchbox').fill('木工')
  await main.getByRole('tab', { name: '最新' }).click()
  await expect(found).toBeHidden()
  const kept = () =>
    page.evaluate(() => [localStorage.getItem('recruitKeyWord0'), localStorage.getItem('recruitKeyWord2')])
  expect(await kept()).toEqual(['["项目经理"]', JSON.stringify([...words, '塔吊'])])

  await page.reload()
  await main.getByRole('button', { name: /清除/ }).click()
  expect(await kept()).toEqual(['["项目经理"]', null])
})

test('what got no response in the centre comes together when the list is loaded again', async ({ page }) => {
  await page.goto('/#/pages/user/aboutus')
  await answer(page, /^\/api\//, { lost: true })
  await page.goto('/#/pages/TalentCenter/index')
  const again = page.getByRole('button', { name: '重新加载' })
  await again.waitFor()
  await page.unrouteAll()
  await again.click()
  await expect(page.getByText(/^入驻企业\d/)).toBeVisible()
  await expect(page.locator('.banner-swipe img').first()).toBeVisible()
})

test('a CV can only be sent with basic information and a job intention', async ({ page }) => {
  const sent = calls(page, '/api/qv-api/talent-center/send')
  await as(page, scaffolder)
  await page.goto(postPage(3))
  await page.getByRole('button', { name: '投简历' }).click()
  await expect(page.getByRole('alertdialog')).toContainText('请先完善简历基本信息和求职期望!')
  await page.getByRole('button', { name: '取消' }).click()
  const strengthsAndWish = { id: '1', goodAtText: '细心', intentionVO: { id: '2' } }
  await answer(page, '/api/api-user/resume02/detail', { body: { code: 200, data: strengthsAndWish } })
  await page.getByRole('button', { name: '投简历' }).click()
  await expect(page.getByRole('alertdialog')).toContainText('请先完善简历基本信息和求职期望!')
  expect(sent).toEqual([])
})

test('a CV counts as sent when only the answer was lost, and another one can be sent next', async ({ page }) => {
  const path = '/api/qv-api/talent-center/send'
  const send = () => page.getByRole('main').getByRole('button', { name: '投简历' }).click()
  const told = page.getByText('简历已投递，请耐心等候回复哦~')
  const sent: string[] = []
  page.on('request', (request) => request.url().endsWith(path) && sent.push(request.url()))
  await as(page, craneDriver)
  await page.goto(postPage(7))
  await answer(page, path, { arrives: true, lost: true, times: 1 })
  await send()
  await expect(told).toBeVisible()
  expect(sent).toHaveLength(1)

  await page.goto(postPage(8))
  await answer(page, path, { arrives: true, status: 504, body: {}, times: 1 })
  await send()
  await expect.poll(() => sent.length).toBe(2)
  await expect(told).toBeVisible()
  // Earlier applications must not make a lost one look sent.
  await answer(page, path, { lost: true, times: 1 })
  await send()
  await expect(page.getByText('网络错误，请重试')).toBeVisible()
  await send()
  await page.getByRole('button', { name: '再提交' }).click()
  await expect(told).toBeVisible()
  expect(sent).toHaveLength(4)
})

test('a post shows its company, can be bookmarked, and opens a chat', async ({ page }) => {
  const main = page.getByRole('main')
  const star = main.getByRole('button', { name: '收藏' })
  await page.goto(postPage(0))
  await star.click()
  await expect(page).toHaveURL(/loginRegister$/)
  await as(page, carpenter)
  await page.reload()
  await page.getByRole('button', { name: '返回' }).last().click()
  await star.click()
  await expect(page.getByText('收藏成功！')).toBeVisible()
  await expect(star).toHaveAttribute('aria-pressed', 'true')
  await answer(page, '/api/api-user/collect/manager', { arrives: true, lost: true, times: 1 })
  await star.click()
  await expect(star, 'also after a lost answer').toHaveAttribute('aria-pressed', 'false')

  await main.getByRole('button', { name: '贵阳砺垣建设工程有限公司' }).click()
  await expect(main.getByRole('heading', { name: '在招职位' })).toBeVisible()
  await main.getByRole('button', { name: '展开' }).click()
  await expect(main.getByText('诚邀各方合作，欢迎来电或留言。')).toBeVisible()
  await page.getByRole('button', { name: '返回' }).last().click()

  const account = '/api/tencent-cloud/im-user/account-import'
  await answer(page, account, { body: { code: 200, success: true, data: { ErrorCode: 70107 } }, times: 1 })
  await main.getByRole('button', { name: '立即沟通' }).click()
  await expect(page.getByText('暂时不能和对方聊天')).toBeVisible()
  await main.getByRole('button', { name: '沟通', exact: true }).click()
  await expect(page).toHaveURL(new RegExp(`conversationID=C2C${seedId('罗建国')}`))
})

test('only a verified company can search for staff', async ({ page, browser }) => {
  const main = page.getByRole('main')
  const menu = main.getByRole('navigation', { name: '菜单' })
  const people = menu.getByRole('button', { name: '找人才' })
  const companies = '/api/qv-api/common/audit-company'
  await page.goto(centre)
  await people.click()
  await expect(page).toHaveURL(/loginRegister$/)

  await as(page, scaffolder)
  await page.goto(centre)
  await page.reload()
  await answer(page, companies, { ...refused('服务维护中'), times: 1 })
  await people.click()
  await expect(page.getByText('服务维护中')).toBeVisible()
  await expect(page.getByRole('alertdialog')).toBeHidden()
  await waitUntilIdle(page)
  await people.click()
  await expect(page.getByRole('alertdialog')).toContainText('您还没有认证的企业，是否立即去认证')
  await page.getByRole('button', { name: '取消' }).click()
  await expect(menu.getByRole('button', { name: '首页' })).toHaveAttribute('aria-current', 'page')

  const recruiter = await otherPhone(browser, firstAccount.phone)
  await recruiter.goto(centre)
  await recruiter.getByRole('button', { name: '找人才' }).last().click()
  await expect(recruiter.getByRole('button', { name: '韦立诚' })).toContainText('15-20K')
  const company = await recruiter.evaluate(() => JSON.parse(localStorage.getItem('auditCompany')!))
  expect(company).toMatchObject({ name: '贵阳砺垣建设工程有限公司' })
})

test('"我的" shows figures for applicants, and on the other side for the selected company', async ({ page }) => {
  const main = page.getByRole('main')
  await signIn(page)
  await setStorage(page, { type: 'center' })
  await page.goto(centre)
  await expect(main.getByRole('button', { name: '我的面试' })).toContainText('3')
  await main.getByRole('button', { name: '切换到企业' }).click()
  await expect(main.getByRole('button', { name: '职位管理' })).toContainText('5个在招职位')
  await main.getByRole('button', { name: '贵阳砺垣建设工程有限公司' }).click()
  await page.getByRole('button', { name: '贵州磐黔钢结构有限公司' }).click()
  await page.getByRole('button', { name: '确定' }).click()
  await expect(main.getByRole('button', { name: '职位管理' })).toContainText('2个在招职位')

  await page.goto('/#/pages/TalentCenter/index?type=我的')
  await page.evaluate(() => {
    const company = JSON.parse(localStorage.auditCompany!)
    localStorage.auditCompany = JSON.stringify({ ...company, name: '旧名' })
  })
  await page.reload()
  await waitUntilIdle(page)
  await main.getByRole('button', { name: '切换到企业' }).click()
  await expect(main.getByRole('button', { name: '贵州磐黔钢结构有限公司' }), 'still selected').toBeVisible()
})

test('a company can search for staff while its session is renewed', async ({ page }) => {
  await signIn(page)
  const renew = await holdAnswer(page, '/api/user-api/auth/oauth/token')
  const letGo = await holdAnswer(page, '/api/qv-api/common/audit-company')
  await page.goto(centre)
  await page.getByRole('navigation', { name: '菜单' }).getByRole('button', { name: '找人才' }).click()
  await renew()
  await letGo()
  await expect(page.getByRole('button', { name: '韦立诚' })).toBeVisible()
})

test('a second tap on "找人才" counts, also while the first one waits for the company', async ({ page }) => {
  await signIn(page)
  const letGo = await holdAnswer(page, '/api/qv-api/common/audit-company')
  await page.goto(centre)
  const menu = page.getByRole('navigation', { name: '菜单' })
  for (const tab of ['找人才', '找工作', '找人才']) await menu.getByRole('button', { name: tab }).click()
  await letGo()
  await expect(page.getByRole('button', { name: '韦立诚' })).toBeVisible()
})

test("a slow answer doesn't navigate after the user has left", async ({ page }) => {
  const main = page.getByRole('main')
  const button = (name: string) => main.getByRole('button', { name, exact: true })
  // A user without a CV and a company.
  await as(page, '13800138004')
  await page.clock.install()
  await page.goto('/#/pages/TalentCenter/position/position')
  const slow = {
    投简历: '/api/api-user/resume02/detail',
    立即沟通: '/api/tencent-cloud/im-user/account-import',
  }
  for (const [name, path] of Object.entries(slow)) {
    await main.getByRole('button', { name: '资料员' }).click()
    const letGo = await holdAnswer(page, path)
    await button(name).click()
    await page.getByRole('button', { name: '返回' }).last().click()
    await letGo()
    await page.clock.runFor(2000)
    await expect(page.getByRole('alertdialog')).toHaveCount(0)
    await expect(page).toHaveURL(/position\/position$/)
  }
  const letGo = await holdAnswer(page, '/api/qv-api/common/audit-company')
  await button('发布职位').click()
  await button('搜索').click()
  await letGo()
  await expect(page.getByRole('alertdialog')).toHaveCount(0)
  await expect(page).toHaveURL(/search\/index/)

  await signIn(page)
  await page.goto('/#/pages/TalentCenter/index')
  await page.reload()
  const answerMenu = await holdAnswer(page, '/api/qv-api/common/audit-company')
  const menu = main.getByRole('navigation', { name: '菜单' })
  await menu.getByRole('button', { name: '找人才' }).click()
  await menu.getByRole('button', { name: '找工作' }).click()
  await answerMenu()
  await expect(main.getByRole('heading', { name: '找工作' })).toBeVisible()
})
