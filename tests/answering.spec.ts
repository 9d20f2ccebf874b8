import type { Page } from '@playwright/test'
import { Exam, type QuestionVO } from '../src/api/exam'
import { practiceModes, type TestModel } from '../src/api/practiceModes'
import { thisYear } from '../src/utils/chinaTime'
import {
  chooseFiles,
  drag,
  answer,
  chooseTraining,
  expect,
  expireSession,
  holdAnswer,
  leaveApp,
  refused,
  signIn,
  test,
} from './kit'

const newcomer = { phone: '13800138001', password: 'kestova123' }

test.beforeEach(async ({ page }) => {
  await signIn(page, newcomer)
  await chooseTraining(page)
  await page.goto('/#/pages/exam/index?PageCur=3')
})

/** Opens questions and returns them as the service sent them. */
async function questionsOf(page: Page, model: TestModel, open: () => Promise<unknown>) {
  const sent = page.waitForResponse((answer) => answer.url().includes(practiceModes[model].fetch))
  await open()
  return (await (await sent).json()).data.questions as QuestionVO[]
}

const tap = (page: Page, name: string | RegExp) => page.getByRole('main').getByRole('button', { name }).click()
const bar = (page: Page, name: string) =>
  page.getByRole('navigation', { name: '答题' }).getByRole('button', { name }).click()
const slide = (page: Page, number: number) => page.getByRole('article', { name: `第${number}题`, exact: true })

/** Selects all right options, or one wrong option. */
async function tick(page: Page, questions: QuestionVO[], number: number, right = true) {
  const { options = [], type } = questions[number - 1]!
  const places = options.flatMap(({ ynRight }, i) => ((ynRight === 1) === right ? [i] : []))
  for (const place of right ? places : places.slice(0, 1))
    await slide(page, number)
      .getByRole(type === 1 ? 'checkbox' : 'radio')
      .nth(place)
      .click()
}
const shows = (page: Page, number: number) => expect(slide(page, number)).toBeInViewport({ ratio: 0.9 })

/** Swipes horizontally. */
function swipe(page: Page, across: number) {
  const start = across < 0 ? 320 : 70
  return drag(page, [start, 400], [start + across, 400])
}

test('practice: a right answer opens the next question, a wrong one shows why, and a report follows the last', async ({
  page,
}) => {
  const dialog = page.getByRole('alertdialog')
  const card = page.getByRole('dialog', { name: '答题卡' })
  await tap(page, /专项练习/)
  await tap(page, '质量与合同')
  const subject = page.getByRole('listitem').filter({ hasText: '工程质量责任' })
  const questions = await questionsOf(page, 2, () => subject.getByRole('button', { name: '做题' }).click())
  const last = questions.length

  await tick(page, questions, 1)
  await shows(page, 2)
  await tick(page, questions, 2, false)
  await expect(slide(page, 2).getByText('本题解析')).toBeVisible()
  await expect(slide(page, 2).getByText('已答 1 次')).toBeVisible()
  await swipe(page, -200)
  await shows(page, 3)
  await swipe(page, 200)
  await swipe(page, 30)
  await shows(page, 2)

  await bar(page, '答题卡')
  await expect(card).toContainText(`共${last}道 11`)
  await card.getByRole('button', { name: '4', exact: true }).click()
  for (let number = 4; number < last; number++) {
    await tick(page, questions, number)
    if (questions[number - 1]!.type === 1) await bar(page, '下一题')
  }
  await expect(dialog).toContainText('您已答至最后一题，前面还有题目未答')
  await dialog.getByRole('button', { name: '继续答题' }).click()
  await card.getByRole('button', { name: '3', exact: true }).click()
  await tick(page, questions, 3)
  await bar(page, '答题卡')
  await card.getByRole('button', { name: String(last) }).click()
  await tick(page, questions, last)
  if (questions[last - 1]!.type === 1) await bar(page, '下一题')
  await expect(dialog).toContainText('您已答完全部题目，3s后为您生成练习报告！')

  await expect(page.getByText('厉害了学霸！')).toBeVisible()
  await expect(page.getByText(`总题数 ${last}`)).toBeVisible()
  await tap(page, '返回')
  await expect(page.getByRole('button', { name: /随机模考/ })).toBeVisible()
  await expect(page.getByRole('definition').first(), 'the progress').toHaveText(new RegExp(`^${last}/`))
})

test('practice ends by itself after the last answer, even if sending it failed at first', async ({ page }) => {
  const dialog = page.getByRole('alertdialog')
  await tap(page, /专项练习/)
  await tap(page, '质量与合同')
  const subject = page.getByRole('listitem').filter({ hasText: '合同与劳动' })
  const questions = await questionsOf(page, 2, () => subject.getByRole('button', { name: '做题' }).click())
  const card = page.waitForResponse((answer) => answer.url().includes(practiceModes[2].card))
  for (let number = 1; number < questions.length; number++) {
    await tick(page, questions, number)
    if (questions[number - 1]!.type === 1) await swipe(page, -200)
  }
  await card
  await answer(page, '/api/api-edu/answer/special', { lost: true, times: 1 })
  await tick(page, questions, questions.length)
  if (questions.at(-1)!.type === 1) await bar(page, '下一题')
  await expect(dialog).toContainText('您已答完全部题目')
})

test('when the phone has dropped a practice, another attempt begins with its first question', async ({ page }) => {
  await questionsOf(page, 1, () => tap(page, /随机练习/))
  await bar(page, '下一题')
  await shows(page, 2)
  await leaveApp(page)
  await shows(page, 2)
  await page.route(`**${practiceModes[1].fetch}`, async (route) => {
    const response = await route.fetch()
    const { data, ...json } = await response.json()
    await route.fulfill({ response, json: { ...json, data: { ...data, id: 'another' } } })
  })
  await leaveApp(page)
  await shows(page, 1)
})

test('stars, notes with pictures and error reports belong to their question, even on a slow connection', async ({
  page,
}) => {
  await questionsOf(page, 1, () => tap(page, /随机练习/))
  const note = page.getByRole('dialog', { name: '记笔记' })
  const error = page.getByRole('dialog', { name: '纠错' })
  await answer(page, '/api/api-edu/collect/question/add', { arrives: true, status: 504, body: {}, times: 1 })
  await slide(page, 1).getByRole('button', { name: '收藏' }).click()
  await expect(slide(page, 1).getByRole('button', { name: '取消收藏' })).toBeVisible()

  await bar(page, '记笔记')
  await note.getByRole('textbox').fill('质保金 3% & 5%？')
  await page.goBack()
  await expect(note).toBeHidden()
  await page.reload()
  const letGo = await holdAnswer(page, '/api/api-edu/question/analysis')
  await bar(page, '下一题')
  await bar(page, '记笔记')
  await expect(note.getByRole('textbox')).toHaveValue('')
  await letGo()
  await note.getByRole('button', { name: '关闭' }).click()

  await bar(page, '上一题')
  await bar(page, '记笔记')
  await expect(note.getByRole('textbox')).toHaveValue('质保金 3% & 5%？')
  const upload = page.waitForRequest('**/oss/put-file')
  const arrive = await holdAnswer(page, /put-file$/)
  await chooseFiles(note.getByRole('button', { name: '添加图片' }), 'public/static/seed/chat-site.jpg')
  expect((await upload).postData()).toMatch(/name="user"\s+test/)
  await note.getByRole('button', { name: '保存' }).click()
  await arrive()
  await expect(note.getByRole('button', { name: '查看图片' })).toBeVisible()
  await note.getByRole('button', { name: '保存' }).click()
  await expect(note).toBeHidden()
  await bar(page, '查看解析')
  await expect(slide(page, 1).getByText('质保金 3% & 5%？')).toBeVisible()
  await expect(slide(page, 1).getByRole('button', { name: '查看图片' })).toBeVisible()

  await slide(page, 1).getByRole('button', { name: '纠错' }).click()
  await error.getByRole('button', { name: '题目不完整' }).click()
  await error.getByRole('button', { name: '其他错误' }).click()
  const sent = page.waitForRequest('**/api-edu/error/question')
  await error.getByRole('button', { name: '提交' }).click()
  expect((await sent).postDataJSON()).toMatchObject({ type: ',1,5,', images: '' })
  await expect(error).toBeHidden()

  // Changes in the analysis also show in the practice below.
  await slide(page, 1).getByRole('radio').first().click()
  await tap(page, '返回')
  await expect(page.getByRole('heading', { name: '练习报告' })).toBeVisible()
  await tap(page, '查看解析')
  await slide(page, 1).getByRole('button', { name: '取消收藏' }).click()
  await bar(page, '记笔记')
  await note.getByRole('textbox').fill('3%')
  await note.getByRole('button', { name: '保存' }).click()
  await expect(note).toBeHidden()
  await page.goBack()
  await tap(page, '继续做题')
  await expect(slide(page, 1).getByRole('button', { name: '收藏', exact: true })).toBeVisible()
  await bar(page, '记笔记')
  await expect(note.getByRole('textbox')).toHaveValue('3%')
})

test("an exam's time runs while the phone sleeps, and all answers are handed in at the end", async ({ page }) => {
  const dialog = page.getByRole('alertdialog')
  await page.clock.install()
  await tap(page, /随机模考/)
  const questions = await questionsOf(page, 3, () => tap(page, '开始考试'))
  const several = questions.findIndex(({ type }) => type === 1) + 1
  await answer(page, '/api/api-edu/answer/mock', { lost: true, times: 1 })
  await tick(page, questions, 1)
  await shows(page, 2)
  await bar(page, '答题卡')
  await page
    .getByRole('dialog', { name: '答题卡' })
    .getByRole('button', { name: String(several), exact: true })
    .click()
  await tick(page, questions, several)
  await bar(page, '上一题')

  await page.clock.fastForward('44:30')
  await expect(dialog).toContainText('距离考试结束还有15分钟')
  await dialog.getByRole('button').click()
  const handIn = '/api/api-edu/exam/mockSubmit'
  await answer(page, handIn, { arrives: true, lost: true, times: 1 })
  await expireSession(page, handIn)
  await answer(page, handIn, { ...refused('试卷正在整理，请稍后再交'), times: 1 })
  await answer(page, handIn, { lost: true, times: 1 })
  await page.clock.fastForward('20:00')
  await expect(dialog).toContainText('考试已结束，3s后将自动交卷')
  await page.clock.runFor(3000)
  await expect(dialog).toContainText('没有收到回音')
  await dialog.getByRole('button', { name: '再交一次' }).click()
  await expect(dialog).toContainText('试卷正在整理，请稍后再交')
  await dialog.getByRole('button', { name: '再交一次' }).click()
  await dialog.getByRole('button', { name: '去登录' }).click()
  await page.getByPlaceholder('手机号').fill(newcomer.phone)
  await page.getByPlaceholder('密码').fill(newcomer.password)
  await tap(page, '立即登陆')
  await expect(page.getByRole('heading', { name: '考试报告' })).toBeVisible()
  await expect(page.getByText('已做 2')).toBeVisible()
  await expect(page.getByText('100%')).toBeVisible()
  const newPaper = page.waitForRequest(`**${Exam.randomExamInfo}`)
  await tap(page, '再做一次')
  await newPaper
  await shows(page, 1)
  await page.goBack()
  await dialog.getByRole('button', { name: '退出考试' }).click()
  await expect(page.getByRole('heading', { name: '考试报告' })).toBeVisible()
  await page.goBack()
  await expect(page.getByRole('button', { name: /随机模考/ })).toBeVisible()
})

test('leaving an exam asks first, and the user can continue it later', async ({ page }) => {
  const dialog = page.getByRole('alertdialog')
  await tap(page, /历年真题/)
  await tap(page, new RegExp(`${thisYear() - 2}年`))
  const questions = await questionsOf(page, 5, () => tap(page, '考试模式'))
  await tick(page, questions, 1, false)
  await shows(page, 2)
  await answer(page, practiceModes[5].card, { lost: true, times: 1 })
  await bar(page, '答题卡')
  await expect(page.getByText('答题情况没有加载出来')).toBeVisible()
  await page.getByRole('dialog', { name: '答题卡' }).getByRole('button', { name: '5', exact: true }).click()
  await shows(page, 5)
  await page.goBack()
  await expect(dialog.getByRole('button', { name: '继续答题' }), 'the safe button has the focus').toBeFocused()
  await page.goBack()
  await expect(dialog).toBeHidden()
  await shows(page, 5)
  const clock = page.getByRole('time')
  await expect(clock).not.toHaveText('120:00')
  await page.goBack()
  await dialog.getByRole('button', { name: '退出考试' }).click()
  const again = await questionsOf(page, 5, () => tap(page, '考试模式'))
  expect(again[0]!.userAnswer).toBeTruthy()
  expect(await clock.innerText(), 'the exam has gone on').not.toBe('120:00')
  const ticked = slide(page, 1).getByRole('radio', { checked: true })
  await expect(ticked).toHaveCount(1)

  // Answers that couldn't be sent survive a restart.
  await answer(page, practiceModes[5].submit, { lost: true, times: 3 })
  await tick(page, questions, 1)
  const changed = await ticked.innerText()
  await page.reload()
  await expect(ticked).toHaveText(changed, { useInnerText: true })
  await page.goBack()
  await dialog.getByRole('button', { name: '退出考试' }).click()
  await tap(page, '考试模式')
  await expect(ticked).toHaveText(changed, { useInnerText: true })

  await bar(page, '交卷')
  await dialog.getByRole('button', { name: '确定交卷' }).click()
  await expect(page.getByText('已做 1')).toBeVisible()
  await expect(page.getByText('100%')).toBeVisible()
  const next = await questionsOf(page, 5, () => tap(page, '再做一次'))
  expect([next[0]!.id, next[0]!.userAnswer]).toEqual([questions[0]!.id, ''])
})
