import type { Page } from '@playwright/test'
import { answer, expect, signIn, test } from './kit'

const video = (page: Page) => page.getByLabel('视频', { exact: true })
const seconds = (page: Page) => video(page).evaluate((video: HTMLVideoElement) => video.currentTime)

test('a live lesson runs by itself across the screen; a stream that broke off can be started again', async ({
  page,
}) => {
  const lesson = page.getByRole('article').filter({ hasText: '高支模专项方案' })
  const stream = '/api/files/documents/lesson.m3u8'
  await signIn(page)
  await page.goto('/#/pages/exam/course/live/index')
  await answer(page, stream, { status: 404, body: {}, times: 1 })
  await lesson.getByRole('button', { name: '进入直播' }).click()
  await expect(page.getByRole('alertdialog')).toContainText('视频没有播放出来')
  await page.getByRole('button', { name: '知道了' }).click()
  await page.getByRole('button', { name: '播放' }).click()
  await expect(page.getByText('第 1s 出现的弹幕')).toBeVisible()
  await expect(video(page)).not.toHaveAttribute('controls')
  await page.getByRole('button', { name: '返回' }).click()
  await expect(lesson).toBeVisible()
})

test('a stream plays where the browser has no player of its own for it', async ({ page }) => {
  await page.addInitScript(() => (HTMLMediaElement.prototype.canPlayType = () => ''))
  await signIn(page)
  await page.goto('/#/pages/exam/course/live/index')
  await page.getByRole('article').filter({ hasText: '招标投标的十个' }).getByRole('button', { name: '回放' }).click()
  await expect.poll(() => seconds(page)).toBeGreaterThan(1)
  await expect(video(page)).toHaveAttribute('src', /^blob:/)
})
