import type { Page } from '@playwright/test'
import { chooseFiles, drag, answer, expect, main, refused, signIn, tap, test, holdAnswer, holdRequest } from './kit'

const posts = (page: Page, text: string | RegExp) => main(page).getByRole('article').filter({ hasText: text })

test('users like a post, comment on it, reply to a comment and follow the author', async ({ page }) => {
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

test('a like that the service saved after a timeout shows without another tap', async ({ page }) => {
  await page.clock.install()
  await signIn(page)
  await page.goto('/#/pages/WorkplaceShow/index')
  const like = posts(page, '给新来的造价员讲清单').getByRole('button', { name: '个赞' })
  const arrive = await holdRequest(page, '/api/career/show/content/like/save')
  await expect(like).toHaveText('3')
  // The app asks twice, with a pause.
  await page.clock.pauseAt(Date.now() + 60_000)
  await like.click()
  await expect(page.getByText('系统错误！')).toBeVisible()
  await like.click()
  await arrive()
  await page.clock.resume()
  await expect(like).toHaveText('4')
})

test('visitors can read; liking and replying ask them to sign in, and keep the input', async ({ page }) => {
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
  await page.goBack()
  await expect(sheet).toBeHidden()
  await page.goBack()
  await page.getByRole('button', { name: '继续填写' }).click()
  await tap(page, '评论')
  await expect(sheet.getByLabel('评论内容')).toHaveValue('说得对')
})

test("the talent centre's feed includes requests, shortens long posts, and lets users follow authors", async ({
  page,
}) => {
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

test("a rejected like doesn't change the post", async ({ page }) => {
  await signIn(page)
  await answer(page, '/api/career/show/content/like/save', refused('请稍后再试'))
  await page.goto('/#/pages/WorkplaceShow/home/index')
  const like = posts(page, '给新来的造价员讲清单').getByRole('button', { name: '个赞' })
  await like.click()
  await expect(page.getByText('请稍后再试')).toBeVisible()
  await expect(like).toHaveText('3')
  await expect(like, 'no longer looks pressed').toHaveCSS('opacity', '1')
})

const png = Buffer.from(
  'iVBORw0KGgoAAAANSUhEUgAAAAEAAAABCAYAAAAfFcSJAAAADUlEQVR42mNk+M9QDwADhgGAWjR9awAAAABJRU5ErkJggg==',
  'base64',
)
const file = (name: string) => ({ name, mimeType: name.endsWith('png') ? 'image/png' : 'video/mp4', buffer: png })
async function choose(page: Page, button: string, ...names: string[]) {
  await chooseFiles(main(page).getByRole('button', { name: button, exact: true }), names.map(file))
}

test('a post has up to nine pictures or a video; a failed post is kept, and sent once', async ({ page }) => {
  const sent: { title: string; url: string; video: string }[] = []
  page.on('request', (request) => /content\/(save|update)$/.test(request.url()) && sent.push(request.postDataJSON()))
  await signIn(page)
  await page.goto('/#/pages/WorkplaceShow/index')
  await tap(page, '发布动态')
  await tap(page, /^发布$/)
  await expect(page.getByText('请输入需要发布动态的内容！')).toBeVisible()

  const finish = await holdAnswer(page, /put-file/)
  await choose(page, '插入图片', ...'123456789'.split('').map((n) => `${n}.png`), 'more.png')
  await expect(page.getByText('只选取了前9张')).toBeVisible()
  await tap(page, /^发布$/)
  await expect(page.getByText('还有文件没有传完')).toBeVisible()
  await finish()
  await tap(page, '插入视频')
  await expect(page.getByText('已存在图片，如若上传视频，请删除图片！')).toBeVisible()
  await expect(main(page).getByRole('button', { name: '查看图片' })).toHaveCount(9)
  await tap(page, '插入图片')
  await expect(page.getByText('图片最多只能上传9张！')).toBeVisible()
  await main(page).getByRole('button', { name: '删除图片' }).first().click()
  await page.getByRole('alertdialog').getByRole('button', { name: '确定' }).click()
  await expect(main(page).getByRole('button', { name: '删除图片' })).toHaveCount(8)

  await main(page).getByPlaceholder('发布一条动态').fill(' 收工 ')
  await answer(page, '/api/career/show/content/save', { ...refused('内容审核中'), times: 1 })
  await tap(page, /^发布$/)
  await expect(page.getByText('内容审核中')).toBeVisible()
  await answer(page, '/api/career/show/content/save', { lost: true, arrives: true, times: 1 })
  await main(page)
    .getByRole('button', { name: /^发布$/ })
    .dblclick()
  await expect(page.getByText('动态发布成功！')).toBeVisible()
  await expect(page).toHaveURL(/WorkplaceShow\/index/)
  expect(sent).toHaveLength(2)
  expect(sent[1]).toMatchObject({ title: ' 收工 ', video: '' })
  expect(sent[1]!.url.split(',')).toHaveLength(8)

  await expect(posts(page, '收工')).toHaveCount(1)
  const { data } = await (await page.request.get('/api/career/show/content/list?current=1&size=1')).json()
  await posts(page, '收工')
    .getByRole('button', { name: '查看动态' })
    .click({ position: { x: 5, y: 5 } })
  await tap(page, '编辑')
  await main(page).getByPlaceholder('发布一条动态').fill('收工了')
  await tap(page, /^发布$/)
  await expect(page.getByText('动态修改成功！')).toBeVisible()
  expect(sent[2]).toEqual({ ...data.records[0], ...sent[1], liked: false, followed: false, title: '收工了' })
  await page.goto('/#/pages/WorkplaceShow/index')
  await expect(posts(page, '收工')).toHaveCount(1)
})

test('pictures are swiped in a loop, and saved with a long press', async ({ page }) => {
  await page.goto('/#/pages/WorkplaceShow/index')
  await posts(page, '样板间验收').getByRole('button', { name: '第4张图片' }).click()
  await expect(main(page).getByText('4 / 4')).toBeVisible()
  await expect(main(page).locator('img[src*=steel]')).toBeInViewport()
  await drag(page, [195, 400], [195, 400], () => expect(page.getByRole('button', { name: '保存图片' })).toBeVisible())
  const [saved] = await Promise.all([
    page.waitForEvent('download'),
    page.getByRole('button', { name: '保存图片' }).click(),
  ])
  expect(saved.suggestedFilename()).toBe('Kestova.jpeg')
  await expect(page.getByText('图片已保存')).toBeVisible()

  await drag(page, [350, 400], [100, 400])
  await expect(main(page).getByText('1 / 4')).toBeVisible()
})

test('the progress bar of a short video seeks, and the video pauses when its page is covered', async ({ page }) => {
  const { data } = await (await page.request.get('/api/career/show/content/list?current=1&size=10')).json()
  const { id } = data.records.find(({ video }: { video?: string }) => video)
  await signIn(page)
  await page.goto(`/#/pages/WorkplaceShow/videoPlay/shortVideo?id=${id}`)
  const video = page.getByLabel('视频', { exact: true })
  const still = () => video.evaluate((video: HTMLVideoElement) => video.paused)
  await tap(page, '播放')
  await expect.poll(still).toBe(false)
  const strip = main(page).getByRole('slider', { name: '播放位置' })
  await strip.click({ position: { x: 195, y: 20 } })
  await expect
    .poll(() => video.evaluate((video: HTMLVideoElement) => video.currentTime / video.duration))
    .toBeGreaterThan(0.49)
  await tap(page, '+关注')
  await expect(main(page).getByRole('button', { name: '已关注' })).toBeVisible()
  await page.goto('/#/pages/WorkplaceShow/home/index')
  await expect.poll(still).toBe(true)
})

test("likes and follows show the service's state on every card", async ({ page, browser }) => {
  const likeOf = (page: Page) => posts(page, '给新来的造价员讲清单').getByRole('button', { name: '个赞' })
  await signIn(page)
  await page.goto('/#/pages/WorkplaceShow/index')
  await expect(likeOf(page)).toHaveText('3')
  const other = await (await browser.newContext()).newPage()
  await signIn(other)
  await other.goto(page.url())
  const like = await holdAnswer(other, '/api/career/show/content/like/save')
  await likeOf(other).click()
  await expect(likeOf(other), 'at once').toHaveText('4')
  await like()
  await likeOf(page).click()
  await expect(likeOf(page), 'liked on the other phone').toHaveText('4')

  await posts(page, '给新来的造价员讲清单').getByRole('button', { name: '查看动态' }).click()
  await expect(page).toHaveURL(/WorkplaceShow\/details/)
  const below = main(page).getByRole('button', { name: '个赞' })
  await expect(below, 'only the post').toHaveCount(1)
  await answer(page, '/api/career/show/content/like/save', { status: 504, body: {}, arrives: true, times: 1 })
  await below.click()
  await expect(below, 'it had arrived despite the error').toHaveText('3')
  await page.goBack()
  await expect(likeOf(page)).toHaveText('3')
})
