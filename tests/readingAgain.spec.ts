import type { Page } from '@playwright/test'
import { Exam, type QuestionVO } from '../src/api/exam'
import { thisYear } from '../src/utils/chinaTime'
import { answer, chooseTraining, expect, signIn, test } from './kit'

test.beforeEach(async ({ page }) => {
  await signIn(page)
  await chooseTraining(page)
})

const button = (page: Page, name: string | RegExp) => page.getByRole('main').getByRole('button', { name, exact: true })
const bar = (page: Page, name: string) =>
  page.getByRole('navigation', { name: '答题' }).getByRole('button', { name }).click()
const slide = (page: Page, number: number) => page.getByRole('article', { name: `第${number}题`, exact: true })
const shows = (page: Page, number: number) => expect(slide(page, number)).toBeInViewport({ ratio: 0.5 })

test('an attempt is found again: an open exam goes on, one that is over is read again, and done once more', async ({
  page,
}) => {
  const main = page.getByRole('main')
  const card = page.getByRole('dialog', { name: '答题卡' })
  await page.goto('/#/pages/exam/index?PageCur=3')
  await button(page, '模考记录').click()
  await button(page, '随机模考').click()
  await button(page, '历年真题').click()

  const open = main.getByRole('article').first()
  const over = main.getByRole('article').filter({ hasText: `${thisYear() - 2}年` })
  await expect(open).toContainText('18分钟前 答题：15道')
  await expect(open.getByRole('button', { name: '查看解析' })).toBeDisabled()
  await open.getByRole('button', { name: '继续' }).click()
  await expect(slide(page, 1).getByRole('radio', { checked: true })).toHaveCount(1)
  await page.goBack()
  await page.getByRole('alertdialog').getByRole('button', { name: '退出考试' }).click()

  const sent = page.waitForResponse((answer) => answer.url().includes(Exam.testAnalysisInfo))
  await over.getByRole('button', { name: '查看解析' }).click()
  const questions = (await (await sent).json()).data as QuestionVO[]
  await expect(slide(page, 1)).toContainText('1 / 40')
  await expect(slide(page, 1)).toContainText(`考点${questions[0]!.subjectName}`)
  await bar(page, '答题卡')
  await expect(card).toContainText('共40道 288')
  await card.getByRole('button', { name: '20', exact: true }).click()
  await shows(page, 20)
  await button(page, '错题解析').click()
  await expect(slide(page, 1)).toContainText('1 / 8')
  await bar(page, '下一题')
  await shows(page, 2)
  await page.goBack()

  await over.getByRole('button', { name: '报告' }).click()
  await expect(page.getByText('已做 36')).toBeVisible()
  await button(page, '再做一次').click()
  await expect(slide(page, 1)).toContainText('1 / 40')
  await expect(main.getByRole('time')).toBeVisible()
  await expect(slide(page, 1).getByRole('radio', { checked: true })).toHaveCount(0)
})

test('a paper that is drawn late does not open over where one has gone meanwhile', async ({ page }) => {
  await page.goto('/#/pages/exam/index?PageCur=3')
  await button(page, '模考记录').click()
  const drawn = page.waitForResponse((answer) => answer.url().includes(Exam.randomExamInfo))
  await answer(page, Exam.randomExamInfo, { late: 1000, times: 1 })
  await button(page, /^(继续|重做)$/)
    .first()
    .click()
  await page.goBack()
  await drawn
  await page.waitForTimeout(300)
  await expect(page).toHaveURL(/exam\/index\?PageCur=3$/)
})

test('starred questions are read again by chapter or type, and let go; wrong ones, too', async ({ page }) => {
  const main = page.getByRole('main')
  const dialog = page.getByRole('alertdialog')
  const chapter = (name: string) => main.getByRole('button', { name: new RegExp(`^${name}`) })
  await page.goto('/#/pages/exam/index?PageCur=3')
  await button(page, '我的收藏').click()
  const before = Number((await chapter('质量与合同').innerText()).match(/收藏：(\d+)/)![1])

  await chapter('质量与合同').click()
  await main.getByRole('listitem').first().getByRole('button', { name: '查看' }).click()
  await expect(main).toContainText('我的收藏解析')
  await expect(slide(page, 1)).toContainText('质量与合同 ')
  await slide(page, 1).getByRole('button', { name: '取消收藏' }).click()
  await expect(slide(page, 1).getByRole('button', { name: '收藏', exact: true })).toBeVisible()
  await page.goBack()
  await expect(chapter('质量与合同')).toContainText(`收藏：${before - 1}`)

  await button(page, '删除').click()
  await main.getByRole('checkbox', { name: '选择质量与合同' }).click()
  await button(page, '删除(1)').click()
  await expect(dialog).toContainText('您确定删除选中的收藏吗？')
  await dialog.getByRole('button', { name: '确定' }).click()
  await expect(chapter('质量与合同')).toHaveCount(0)
  await expect(button(page, '删除(0)')).toBeVisible()
  await main.getByRole('checkbox', { name: '全选' }).click()
  await button(page, '删除(1)').click()
  await dialog.getByRole('button', { name: '确定' }).click()
  await expect(main).toContainText('暂时没有相关内容哦！')
  await page.goBack()

  await button(page, '我的错题').click()
  await button(page, '章节分类').click()
  await button(page, '题型分类').click()
  await main.getByRole('button', { name: '查看', exact: true }).first().click()
  await expect(slide(page, 1)).toContainText('单选题单选题')
  await page.goBack()
  await button(page, '删除').click()
  await expect(dialog).toContainText('您确定一键删除我的错题吗？')
  await dialog.getByRole('button', { name: '确定' }).click()
  await expect(main).toContainText('暂时没有相关内容哦！')
})

test('notes are found by their kind, read with their question, and removed; so are the records of practices', async ({
  page,
}) => {
  const main = page.getByRole('main')
  const dialog = page.getByRole('alertdialog')
  const notes = main.getByRole('article')
  await page.goto('/#/pages/exam/index?PageCur=3')
  await button(page, '我的笔记').click()
  await expect(notes.first()).toContainText(/今天 \d\d:\d\d/)
  await notes.first().getByRole('button', { name: '查看图片' }).first().click()
  await page.goBack()
  await notes.first().click()
  await expect(slide(page, 1)).toContainText('二十日是从开始发出招标文件起算')
  await expect(page.getByRole('navigation', { name: '答题' })).toHaveCount(0)
  await page.goBack()

  await button(page, '删除').click()
  await notes.first().click()
  await button(page, '删除(1)').click()
  await dialog.getByRole('button', { name: '确定' }).click()
  await expect(main).not.toContainText('二十日是从开始发出招标文件起算')
  await expect(button(page, '删除(0)')).toBeVisible()
  await page.goBack()

  await button(page, '答题记录').click()
  await button(page, '全部').click()
  await button(page, '随机练习').click()
  await expect(main).toContainText('80%')
  await button(page, '删除').click()
  await expect(dialog).toContainText('您确定一键删除做题记录？')
  await dialog.getByRole('button', { name: '确定' }).click()
  await expect(main).toContainText('还没有答题记录')
  await expect(main).toContainText('0%')
  await button(page, '随机练习').click()
  await button(page, '专项练习').click()
  await expect(notes.first()).toContainText('正确率')
})
