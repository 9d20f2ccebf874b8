import type { Page } from '@playwright/test'
import { answer, expect, refused, signIn, test } from './kit'

const main = (page: Page) => page.getByRole('main')
const posts = (page: Page, text: string | RegExp) => main(page).getByRole('article').filter({ hasText: text })
const tap = (page: Page, name: string | RegExp) => main(page).getByRole('button', { name }).click()

test('one likes a post in the feed, comments on it, answers a comment and follows its author', async ({ page }) => {
  const sent: unknown[] = []
  page.on('request', (request) => request.url().endsWith('/comment/save') && sent.push(request.postDataJSON()))
  await signIn(page)
  await page.goto('/#/pages/WorkplaceShow/index')

  const post = posts(page, '给新来的造价员讲清单')
  const like = post.getByRole('button', { name: '个赞' })
  await expect(like).toHaveText('3')
  await like.dblclick()
  await expect(like).toHaveText('4')
  await expect(like).toHaveAttribute('aria-pressed', 'true')

  await post.getByRole('button', { name: '查看动态' }).click()
  await expect(main(page).getByRole('heading', { name: '评论 1' })).toBeVisible()
  await tap(page, '+关注')
  await expect(main(page).getByRole('button', { name: '已关注' })).toBeVisible()

  const sheet = page.getByRole('dialog', { name: '评论' })
  const words = sheet.getByLabel('评论内容')
  await tap(page, '回复')
  await expect(words).toBeFocused()
  await words.fill('第一行\n<b>第二行</b>')
  await answer(page, '/api/career/show/comment/save', { lost: true, arrives: true, times: 1 })
  await sheet.getByRole('button', { name: '发表评论' }).click()
  await expect(page.getByText('网络错误，请重试')).toBeVisible()
  await sheet.getByRole('button', { name: '发表评论' }).click()
  await expect(page.getByText('发表回复成功！')).toBeVisible()
  await expect(main(page).getByText('<b>第二行</b>')).toHaveCount(1)
  await tap(page, '评论')
  await words.fill('好')
  await sheet.getByRole('button', { name: '发表评论' }).click()
  await expect(main(page).getByRole('heading', { name: '评论 2' })).toBeVisible()
  expect(sent).toMatchObject([
    { replyCommentId: expect.stringMatching(/^\d{19}$/), commentText: '第一行\n<b>第二行</b>' },
    { replyCommentId: '', replyUserId: '', commentText: '好' },
  ])
})

test('a visitor reads; to like and to answer one signs in, and what was typed stays', async ({ page }) => {
  await page.goto('/#/pages/WorkplaceShow/index')
  await posts(page, '给新来的造价员讲清单').getByRole('button', { name: '个赞' }).click()
  await expect(page).toHaveURL(/loginRegister/)
  await page.goBack()
  await posts(page, '给新来的造价员讲清单').getByRole('button', { name: '查看动态' }).click()
  await tap(page, '评论')
  const sheet = page.getByRole('dialog', { name: '评论' })
  await sheet.getByLabel('评论内容').fill('说得对')
  await sheet.getByRole('button', { name: '发表评论' }).click()
  await expect(page).toHaveURL(/loginRegister/)
  await page.goBack()
  await expect(sheet.getByLabel('评论内容')).toHaveValue('说得对')
})

test('the talent centre shows demands among the posts, cuts long ones and follows from the feed', async ({ page }) => {
  const title = '长'.repeat(101)
  await signIn(page)
  await answer(page, '/api/career/show/content/list/follow', { body: { code: 200, data: { records: [], pages: 0 } } })
  await page.goto('/#/pages/TalentCenter/workShow/index')
  await expect(main(page).getByText('来自找项目').first()).toBeVisible()
  const own = posts(page, '给新来的造价员讲清单')
  await own.getByRole('button', { name: '关注' }).click()
  await expect(own.getByRole('button', { name: '已关注' })).toBeVisible()

  const body = {
    code: 200,
    data: {
      records: [
        { id: '1', title, careerShowed: true },
        { id: '2', title: title.slice(1) },
      ],
    },
  }
  await answer(page, '/api/career/show/content/list', { body })
  await page.reload()
  await expect(posts(page, '展开')).toHaveText(new RegExp(`长{100}\\.{3}展开`))
  await expect(posts(page, /长{100}$/)).toHaveCount(0)

  await page.getByRole('tab', { name: '关注' }).click()
  const person = main(page).locator('section', { hasText: '岗位：' }).first()
  const name = await person.locator('b').innerText()
  await person.getByRole('button', { name: '+关注' }).click()
  await expect(main(page).getByText(name)).toHaveCount(0)
})

test('a refused like leaves the post as it was', async ({ page }) => {
  await signIn(page)
  await answer(page, '/api/career/show/content/like/save', refused('请稍后再试'))
  await page.goto('/#/pages/WorkplaceShow/home/index')
  const like = posts(page, '给新来的造价员讲清单').getByRole('button', { name: '个赞' })
  await like.click()
  await expect(page.getByText('请稍后再试')).toBeVisible()
  await expect(like).toHaveText('3')
})
