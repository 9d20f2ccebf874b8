import type { Page } from '@playwright/test'
import { seedId } from '../service/kit'
import { CompanyCenter } from '../src/api/companyCenter'
import { Content } from '../src/api/content'
import { $api } from '../src/api/global'
import { Mall } from '../src/api/mall'
import { ProjectCenter } from '../src/api/projectCenter'
import { TalentCenter } from '../src/api/talentCenter'
import { WorkplaceShow } from '../src/api/workplaceShow'
import { drag, expect, holdAnswer, main, signIn, test } from './kit'

type Row = { id: string } & Record<string, unknown>

/** Gives one of the service's lists these rows. `change` is what the service makes of a row that the `action` names. */
async function serve(page: Page, list: string, rows: Row[], action = '', change: (row: Row) => Row[] = () => []) {
  const served = {
    rows,
    /** The pages that the app has asked for. */
    asked: [] as number[],
    /** How long an answer takes, in milliseconds. */
    wait: 0,
  }
  await page.route(`**${list}?**`, async (route) => {
    const { searchParams } = new URL(route.request().url())
    const [current, size] = [Number(searchParams.get('current')), Number(searchParams.get('size'))]
    served.asked.push(current)
    const { rows } = served
    const records = rows.slice((current - 1) * size, current * size)
    const data = { records, total: rows.length, pages: Math.ceil(rows.length / size) }
    await new Promise((resolve) => setTimeout(resolve, served.wait))
    await route.fulfill({ json: { code: 200, data } })
  })
  if (!action) return served
  await page.route(`**${action}`, async (route) => {
    const named = Object.values<unknown>(route.request().postDataJSON())
    served.rows = served.rows.flatMap((row) => (named.includes(row.id) ? change(row) : row))
    await route.fulfill({ json: { code: 200, data: null } })
  })
  return served
}
const rowsOf = (count: number, row: (number: number) => object): Row[] =>
  Array.from({ length: count }, (_, i) => ({ id: `row ${i + 1}`, ...row(i + 1) }))

/** Scrolls down until the text is there. */
const scrollTo = (page: Page, text: string) =>
  expect(async () => {
    await main(page).evaluate((layer) => layer.scrollTo(0, layer.scrollHeight))
    await main(page).getByText(text, { exact: true }).scrollIntoViewIfNeeded({ timeout: 100 })
  }).toPass()

const yes = (page: Page) => page.getByRole('alertdialog').getByRole('button').last().click()

test.beforeEach(async ({ page }) => {
  await signIn(page)
  // Like iPhones, which don't hold the place when the rows above it change.
  await page.addInitScript(() =>
    document.addEventListener('DOMContentLoaded', () => {
      document.head.append(
        Object.assign(document.createElement('style'), { textContent: '* { overflow-anchor: none }' }),
      )
    }),
  )
})

test('a list stands where it stood when something in the middle has changed', async ({ page }) => {
  const demands = rowsOf(30, (number) => ({ name: `需求${number}`, status: 4, provider: { providerName: '砺垣' } }))
  await serve(page, ProjectCenter.tenderSelfList, demands, ProjectCenter.engineeringFinish, (row) => [
    { ...row, status: 5 },
  ])
  await page.goto('/#/pages/ProjectCenter/personalCenter/agMyDemand')
  await scrollTo(page, '需求30')
  const demand = main(page).getByRole('article').filter({ hasText: '需求15' })
  await demand.getByRole('button', { name: '点击完成' }).click()
  const place = await demand.boundingBox()
  await yes(page)
  await expect(demand).toContainText('已完成')
  expect((await demand.boundingBox())!.y).toBeCloseTo(place!.y)

  const comments = rowsOf(30, (number) => ({ commentText: `评论${number}`, userName: '杨秀芬' }))
  await serve(page, WorkplaceShow.commentList, comments, WorkplaceShow.commentSave, (row) => [
    { ...row, children: [{ userName: '罗世杰', commentText: '收到' }] },
  ])
  await page.goto(`/#/pages/WorkplaceShow/details/index?id=${seedId('show 0')}`)
  await scrollTo(page, '评论30')
  const comment = main(page).locator('.post-comment', { hasText: '评论18' })
  await comment.getByRole('button', { name: '回复' }).click()
  await page.getByLabel('评论内容').fill('收到')
  await page.getByRole('button', { name: '发表评论' }).click()
  await expect(comment).toContainText('收到')
  await expect(comment).toBeInViewport({ ratio: 1 })
})

test('a reply below a long article is seen: it stands on top of the comments', async ({ page }) => {
  const comments = rowsOf(30, (number) => ({ commentText: `评论${number}`, commentUserName: '杨秀芬' }))
  const served = await serve(page, Content.comments, comments)
  await page.route(`**${Content.addComment}`, async (route) => {
    served.rows = [{ id: 'new', ...route.request().postDataJSON() }, ...served.rows]
    await route.fulfill({ json: { code: 200, data: null } })
  })
  const article = { id: '1', title: '工程款纠纷', richText: '<p>先看合同。</p>'.repeat(60), commented: true }
  await page.route(`**${Content.article}?**`, (route) => route.fulfill({ json: { code: 200, data: article } }))
  await page.goto('/#/pages/legalCenter/lawyer/newsDetails?id=1')
  await scrollTo(page, '评论30')
  const comment = main(page).locator('.article-comment', { hasText: '评论18' })
  await comment.getByRole('button', { name: '回复' }).click()
  await page.getByRole('textbox').fill('收到')
  await page.getByRole('button', { name: '发布' }).click()
  await expect(main(page).getByText('收到')).toBeInViewport()
})

test('after a search in the middle of a list, the number of results stands below the search box', async ({ page }) => {
  await page.goto('/#/pages/CompanyCenter/index')
  const count = main(page).getByText('为您搜索到')
  await expect(count).toBeVisible()
  await main(page).evaluate((layer) => layer.scrollTo(0, 1500))
  const box = main(page).getByPlaceholder('企业名称')
  await box.fill('工程')
  await box.press('Enter')
  await expect(async () => {
    const filters = main(page).locator('.under-nav')
    const [bar, text] = [(await filters.boundingBox())!, (await count.boundingBox())!]
    expect(text.y).toBeCloseTo(bar.y + bar.height, 0)
  }).toPass()
})

test('an article stays where the user reads while the comments in its other tab arrive', async ({ page }) => {
  const comments = rowsOf(3, (number) => ({ commentText: `评论${number}` }))
  const served = await serve(page, Content.comments, comments)
  served.wait = 1000
  const article = { id: '1', title: '工程款纠纷', videoUrl: '/a.mp4', abstractText: '先看合同。\n'.repeat(60) }
  await page.route(`**${Content.article}?**`, (route) => route.fulfill({ json: { code: 200, data: article } }))
  await page.goto('/#/pages/legalCenter/financialEncyclopedia/encyclopediaVideo?id=1')
  await expect(main(page).getByText('先看合同。')).toBeVisible()
  const place = await main(page).evaluate((layer) => (layer.scrollTo(0, 600), layer.scrollTop))
  expect(place).toBeGreaterThan(0)
  await expect(main(page).getByText('评论3')).toBeAttached()
  expect(await main(page).evaluate((layer) => layer.scrollTop)).toBe(place)
})

test('of a hundred applicants, only those in sight are loaded again, and nobody waits for that', async ({ page }) => {
  const people = rowsOf(100, (number) => ({ name: `应聘者${number}` }))
  const { revList, contactPostWait } = TalentCenter
  const served = await serve(page, revList, people, contactPostWait, (row) => [
    { ...row, jobWantedStatusValue: '候选人' },
  ])
  await page.goto('/#/pages/TalentCenter/receivedCV/index')
  await scrollTo(page, '应聘者100')
  served.asked.length = 0
  served.wait = 2000
  const mark = (number: number) =>
    main(page)
      .locator('.received-cv', { hasText: `应聘者${number}` })
      .getByRole('button', { name: '列为候选人', disabled: false })
  for (const number of [96, 97, 98]) {
    await mark(number).click()
    await yes(page)
    await expect(page.getByText('操作成功！')).toBeVisible()
    await yes(page)
  }
  for (const number of [96, 97, 98]) await expect(mark(number)).toHaveCount(0)
  await expect(mark(99)).toBeVisible()
  expect(Math.min(...served.asked)).toBeGreaterThan(8)
})

test('a row is deleted while the next ones are on their way', async ({ page }) => {
  const sent = rowsOf(30, (number) => ({ name: `岗位${number}` }))
  const served = await serve(page, TalentCenter.resumeGetList, sent, TalentCenter.delResume, () => [])
  served.wait = 1000
  await page.goto('/#/pages/TalentCenter/resume/resume')
  const posts = main(page).getByRole('article')
  await expect(posts).toHaveCount(10)
  await main(page).evaluate((layer) => layer.scrollTo(0, layer.scrollHeight))
  await expect.poll(() => served.asked).toEqual([1, 2])
  await posts.nth(8).getByRole('button', { name: '删除' }).click()
  await yes(page)
  await expect(posts.filter({ hasText: /岗位9\b/ })).toHaveCount(0)
  await scrollTo(page, '岗位30')
  await main(page).evaluate((layer) => layer.scrollTo(0, 0))
  await expect
    .poll(async () => (await posts.locator('h2').allInnerTexts()).join())
    .toBe(sent.flatMap(({ name }) => (name === '岗位9' ? [] : name)).join())
})

test('of sixty footprints of one day, one goes, and then all at once', async ({ page }) => {
  const goods = rowsOf(60, (number) => ({ updateTime: '2026-05-03 10:00:00', detailVO: { name: `商品${number}号` } }))
  const served = await serve(page, Mall.footprintList, goods)
  await page.route(`**${Mall.footprinttDelete}?**`, async (route) => {
    const gone = new URL(route.request().url()).searchParams.get('ids')!.split(',')
    served.rows = served.rows.filter(({ id }) => !gone.includes(id))
    await route.fulfill({ json: { code: 200, data: null } })
  })
  const remove = async () => {
    await main(page).getByRole('button', { name: '删除' }).click()
    await yes(page)
  }
  await page.goto('/#/pages/mall/my/BrowsingHistory/BrowsingHistory')
  await scrollTo(page, '商品60号')
  await main(page).getByRole('button', { name: '管理' }).click()
  const footprint = main(page).getByRole('article').filter({ hasText: '商品25号' })
  await footprint.getByRole('checkbox').click()
  await remove()
  await expect(footprint).toHaveCount(0)

  await main(page).getByRole('checkbox', { name: '全选' }).click()
  served.wait = 1500
  await remove()
  await expect(main(page).getByText('您还没有任何足迹哦')).toBeVisible()
})

test('whoever taps again and again joins a circle once', async ({ page }) => {
  const circles = rowsOf(3, (number) => ({ name: `圈子${number}`, type: 3 }))
  const { getCircleInfo, addCircle } = WorkplaceShow
  const served = await serve(page, getCircleInfo, circles, addCircle, (row) => [{ ...row, type: 0 }])
  let sent = 0
  page.on('request', (request) => (sent += Number(request.url().endsWith(addCircle))))
  await page.goto('/#/pages/WorkplaceShow/comment/index')
  const join = main(page).getByRole('button', { name: '+加入圈子' })
  await expect(join).toHaveCount(3)
  served.wait = 3000
  const { x, y } = (await join.first().boundingBox())!
  for (let time = 0; time < 5; time++) await page.touchscreen.tap(x + 20, y + 10)
  await expect(join).toHaveCount(2)
  expect(sent).toBe(1)
})

test('what the staff has decided about a staff member is there when one comes back', async ({ page }) => {
  const served = await serve(
    page,
    CompanyCenter.tianyanList,
    rowsOf(2, (number) => ({ name: `王${number}` })),
  )
  await page.goto('/#/pages/CompanyCenter/mine/module/registrant')
  await main(page).getByRole('button', { name: '添加人员' }).click()
  await expect(page).toHaveURL(/form/)
  served.rows = rowsOf(1, () => ({ name: '李3' }))
  await page.goBack()
  await expect(main(page)).toContainText('李3')
  await expect(main(page)).not.toContainText('王')
})

test('who pulls a list down while its first rows arrive gets them again', async ({ page }) => {
  const circles = rowsOf(3, (number) => ({ name: `圈子${number}` }))
  const served = await serve(page, WorkplaceShow.getCircleInfo, circles)
  const finish = await holdAnswer(page, WorkplaceShow.getCircleInfo)
  await page.goto('/#/pages/WorkplaceShow/comment/index')
  const { y } = (await main(page).locator('.van-skeleton').nth(1).boundingBox())!
  await drag(page, [40, y + 30], [40, y + 230], async () => {
    await finish()
    await expect(main(page).getByText('圈子3')).toBeVisible()
  })
  await expect.poll(() => served.asked).toEqual([1, 1])
})

test('a short list is also pulled down from below its end', async ({ page }) => {
  const messages = rowsOf(5, (number) => ({ content: `消息${number}` }))
  const served = await serve(page, $api.messageList, messages)
  await page.goto('/#/pages/my/message/index')
  const { y } = (await main(page).getByText('没有更多数据了').boundingBox())!
  await drag(page, [40, y + 60], [40, y + 260])
  await expect.poll(() => served.asked).toEqual([1, 1])
})
