import { firstAccount } from '../service/accounts'
import { Exam } from '../src/api/exam'
import { formatDate } from '../src/utils/chinaTime'
import {
  answer,
  chooseTraining,
  expect,
  holdAnswer,
  fillWallet,
  idle,
  setStorage,
  pay,
  refused,
  signIn,
  test,
} from './kit'

const categories = '/api/api-edu/category'

test('all tabs follow the selected training; if the trainings fail to load, the selection stays', async ({ page }) => {
  const main = page.getByRole('main')
  const menu = page.getByRole('navigation', { name: '菜单' })
  const picker = page.getByRole('dialog', { name: '培训分类' })
  await page.goto('/#/pages/exam/index')
  await main.getByRole('button', { name: '安全工程师', exact: true }).click()
  await expect(main.getByRole('button', { name: '安全工程师', exact: true })).toBeVisible()
  await expect(main.getByRole('button', { name: /危大工程专项方案/ })).toBeVisible()
  await expect(main.getByRole('button', { name: /一级建造师/ })).toHaveCount(0)

  await menu.getByRole('button', { name: '考培' }).click()
  await main.getByRole('button', { name: '全部分类' }).click()
  await picker.getByRole('tab', { name: '一级建造师' }).click()
  await picker.getByRole('button', { name: '确定' }).click()
  await expect(page.getByText('请选择培训的分类')).toBeVisible()
  await picker.getByRole('button', { name: '建设工程经济' }).click()
  await picker.getByRole('button', { name: '确定' }).click()
  await expect(main.getByRole('button', { name: /工程经济计算题/ })).toBeVisible()
  await expect(main.getByRole('button', { name: /危大工程专项方案/ })).toHaveCount(0)
  await expect(main.getByText('距离考试还有86天')).toBeVisible()
  await answer(page, categories, { body: { code: 200, data: [{ id: '1', title: '新开的培训' }] } })
  await main.getByRole('button', { name: '一级建造师', exact: true }).click()
  await expect(picker.getByRole('tab', { name: '新开的培训' })).toBeVisible()

  await answer(page, categories, refused('服务维护中'))
  await page.reload()
  await menu.getByRole('button', { name: '考培' }).click()
  await main.getByRole('button', { name: '八大员' }).click()
  await expect(picker.getByRole('button', { name: '重新加载' })).toBeVisible()
  await picker.getByRole('button', { name: '取消' }).click()
  await menu.getByRole('button', { name: '我的' }).click()
  await expect(main.getByText('当前备考：一级建造师')).toBeVisible()
})

test('on a slow connection courses never appear below the name of another training', async ({ page }) => {
  const main = page.getByRole('main')
  const older = main.getByRole('button', { name: /系统精讲/ }).first()
  await page.goto('/#/pages/exam/signup/selectCourse')
  await older.hover()
  const letGo = await holdAnswer(page, '/api/api-edu/course/category')
  await main.getByRole('button', { name: '八大员' }).click()
  await older.click({ force: true })
  await letGo()
  await expect(main.getByRole('button', { name: /平法识图/ })).toBeVisible()
  await expect(main.getByText('已选培训（0）')).toBeVisible()
})

test('older formats of the stored user still work', async ({ page }) => {
  await setStorage(page, { userInfo: { user_id: '1', name: '塔上老罗', real_name: '罗建国' } })
  await signIn(page)
  await page.goto('/#/pages/exam/index?PageCur=4')
  await expect(page.getByRole('heading', { name: '罗建国' })).toBeVisible()
})

test("a list that failed to load doesn't affect the rest of the page, and can be retried", async ({ page }) => {
  const main = page.getByRole('main')
  await chooseTraining(page)
  await answer(page, '/api/api-edu/floor', { lost: true, times: 1 })
  await page.goto('/#/pages/exam/index')
  await expect(main.getByRole('button', { name: '八大员' })).toBeVisible()
  await main.getByRole('button', { name: '重新加载' }).click()
  await expect(main.getByRole('button', { name: /系统精讲/ }).first()).toBeVisible()

  await answer(page, '/api/api-edu/course/category', { lost: true, times: 1 })
  await page.goto('/#/pages/exam/index?PageCur=2')
  await expect(main.getByRole('article').first()).toBeVisible()
  await main.getByRole('button', { name: '重新加载' }).click()
  await expect(main.getByRole('button', { name: /工程经济计算题/ })).toBeVisible()
})

test("on the day of an exam the calendar doesn't say that there is none", async ({ page }) => {
  const none = page.getByText('当前暂无考试时间安排！')
  await chooseTraining(page)
  for (const days of [0, -1]) {
    const time = formatDate(Date.now() + days * 86_400_000)
    const calendars = [{ date: time, items: [{ name: '建筑实务', startTime: '09:00', endTime: '13:00' }] }]
    await answer(page, Exam.calendarExam, { body: { code: 200, success: true, data: { time, calendars } } })
    await page.goto('/#/pages/exam/mine/myCalendar/index')
    await page.reload()
    await expect(page.getByText('建筑实务')).toBeVisible()
    await expect(none).toHaveCount(days ? 1 : 0)
  }
  await answer(page, Exam.calendarExam, { body: { code: 200, success: true, data: null } })
  await page.reload()
  await expect(none, 'before the first exam has a date').toBeVisible()
})

test('a live lesson is paid for, then reserved; a visitor signs in first', async ({ page }) => {
  const newcomer = { ...firstAccount, phone: '13800138001' }
  const lesson = page.getByRole('article').filter({ hasText: '钢结构安装的测量与校正' })
  await page.goto('/#/pages/exam/course/live/index')
  await lesson.getByRole('button', { name: '预约' }).click()
  await expect(page).toHaveURL(/loginRegister$/)

  await signIn(page, newcomer)
  await page.reload()
  await fillWallet(page, newcomer)
  await page.goto('/#/pages/exam/course/live/index')
  await lesson.getByRole('button', { name: '预约' }).click()
  await answer(page, Exam.liveList, { lost: true })
  await pay(page)
  await expect(page.getByText('支付成功')).toBeVisible()
  await expect(lesson, 'before the list has loaded again').toContainText('已付款')
  const retry = page.getByRole('button', { name: '点这里重试' })
  await expect(retry).toBeVisible()
  await page.unrouteAll()
  await retry.click()
  await answer(page, /\/live\/reserve\/\d+$/, { ...refused('预约人数已满'), times: 1 })
  const looksAgain = page.waitForResponse(/\/live\/\d+$/)
  await lesson.getByRole('button', { name: '预约' }).click()
  await looksAgain
  await idle(page)
  await expect(page.getByText('预约人数已满')).toBeVisible()
  await answer(page, /\/live\/reserve\/\d+$/, { arrives: true, lost: true, times: 1 })
  await lesson.getByRole('button', { name: '预约' }).dblclick()
  await expect(page.getByRole('alertdialog')).toContainText('预约成功')
  await page.getByRole('button', { name: '我知道了' }).click()
  await expect(lesson.getByRole('button', { name: '已预约' })).toBeVisible()
  await page.goto('/#/pages/exam/mine/myCourse/index')
  await page.getByRole('tab', { name: '直播' }).click()
  await expect(lesson).toContainText('327人已预约')
  await answer(page, /\/live\/\d+$/, { body: { code: 200, data: { liveStatus: 1 } } })
  await lesson.getByRole('button', { name: '已预约' }).click()
  await expect(page, 'it has begun meanwhile').toHaveURL(/live\/details/)
})

test('the question bank requires a login, and shows figures of the selected sub-category', async ({ page }) => {
  const main = page.getByRole('main')
  const menu = page.getByRole('navigation', { name: '菜单' })
  await page.goto('/#/pages/exam/index?PageCur=4')
  await menu.getByRole('button', { name: '题库' }).click()
  await expect(page).toHaveURL(/loginRegister$/)
  await page.getByRole('button', { name: '返回' }).last().click()
  await expect(main.getByText('请登录')).toBeVisible()

  await signIn(page)
  await page.goto('/#/pages/exam/index?PageCur=3')
  await page.reload()
  await main.getByRole('button', { name: /随机练习/ }).click()
  const picker = page.getByRole('dialog', { name: '培训分类' })
  await picker.getByRole('button', { name: '建设工程法规' }).click()
  await picker.getByRole('button', { name: '建设工程经济' }).click()
  const answerFirst = await holdAnswer(page, '/api/api-edu/log/exam/exam')
  await picker.getByRole('button', { name: '确定' }).click()
  await main.getByRole('tab', { name: '建设工程经济' }).click()
  await expect(main.getByText('/123')).toBeVisible()
  await answerFirst()
  await expect(main.getByText('/123'), 'a late answer for the first tab').toBeVisible()
  await main.getByRole('button', { name: /专项练习/ }).click()
  await expect(page).toHaveURL(/topicList\?type=1&categoryIds=\d{19}&categoryTitle=/)
})

test("a link with a manipulated id can't delete the account of the user who opens it", async ({ page }) => {
  await signIn(page)
  for (const path of ['exam/course/demand/details', 'exam/course/live/details', 'CompanyCenter/mine/form/registerant'])
    for (const way of ['../../', '../../../', '%2e%2e\\..\\%2e%2e/']) {
      await page.goto('/')
      await page.goto(`/#/pages/${path}?${new URLSearchParams({ id: `${way}user-api/auth/oauth/cancellation` })}`)
      await expect(page.getByText(/^(重新加载|内容不存在或已删除)$/)).toBeVisible()
    }
  await signIn(page)
})
