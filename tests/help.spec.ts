import type { WebSocketRoute } from '@playwright/test'
import { createServer, type AddressInfo } from 'node:net'
import { answer, expect, nextExternalUrl, signIn, test } from './kit'

test('messages to customer service are sent after connecting, and the conversation stays on the phone', async ({
  page,
}) => {
  const lines: WebSocketRoute[] = []
  let dead = false
  await page.routeWebSocket(/\/chat$/, (line) => {
    lines.push(line)
    const service = line.connectToServer()
    line.onMessage((frame) => dead || service.send(frame))
  })
  await page.goto('/#/pages/my/chat/index')
  const said = page.getByRole('log')
  const say = async (text: string) => {
    await page.getByLabel('消息').fill(text)
    await page.getByRole('button', { name: '发送', exact: true }).click()
  }
  await say('你好')
  await expect(said).toContainText('我是客服小杨')
  await expect(said.getByText('已读')).toHaveCount(1)

  dead = true
  await say('认证要多久')
  dead = false
  await lines[0]!.close()
  await expect(page.getByText('连接断开了')).toBeVisible()
  await say('充值没有到账')
  await expect(said).toContainText('发送中')
  await expect(said).toContainText('请把订单截图发给我')
  await expect(said).toContainText('24小时内审核')
  await expect(said).not.toContainText('发送中')

  await signIn(page)
  await page.reload()
  await expect(said.locator('.bubble')).toHaveCount(6)
  await expect(said.getByText('已读')).toHaveCount(3)
  await page.goto('/#/pages/user/guestBook')
  await expect.poll(() => lines.length).toBe(3)
})

test('customer service shows its phone number when chat is unavailable', async ({ page }) => {
  // Accepts the connection, but never answers.
  const silent = createServer().listen(0)
  await page.clock.install()
  await page.addInitScript(
    (port) => {
      window.WebSocket = class extends WebSocket {
        constructor() {
          super(`ws://localhost:${location.search ? port : 1}/`)
        }
      }
    },
    (silent.address() as AddressInfo).port,
  )
  const number = page.getByText('在线客服没有接通').getByRole('button')
  await page.goto('/?silent#/pages/my/chat/index')
  await page.getByPlaceholder('请输入内容').waitFor()
  await expect(number).toBeHidden()
  await page.clock.fastForward(10_000)
  await expect(number).toBeVisible()
  silent.close()

  await page.goto('/#/pages/my/chat/index')
  await number.waitFor()
  const dialled = nextExternalUrl(page)
  await number.click()
  expect(await dialled).toMatch(/^tel:0851/)
})

test('feedback is sent once, and kept after an error', async ({ page }) => {
  const sent: unknown[] = []
  page.on('request', (request) => request.url().endsWith('/visitor/submit') && sent.push(request.postDataJSON()))
  await page.goto('/#/pages/user/guestBook')
  const submit = page.getByRole('button', { name: '提交', exact: true })
  await page.getByLabel('反馈人').fill('罗工')
  await page.getByLabel('电话', { exact: true }).fill('13700001111')
  await page.getByRole('button', { name: '人才中心' }).click()
  await page.getByLabel('反馈内容').fill('收藏的职位打不开')
  await answer(page, '/api/kopt-base/guestbook/visitor/submit', { lost: true, times: 1 })
  await submit.click()
  await expect(page.getByText('网络错误，请重试')).toBeVisible()
  await submit.dblclick()
  await expect(page.getByText('上一份可能已经提交成功')).toBeVisible()
  await page.getByRole('button', { name: '再提交' }).click()
  await expect(page.getByText('提交成功', { exact: true })).toBeVisible()
  await submit.click()
  await expect(page.getByLabel('反馈人')).toHaveValue('')
  expect(sent).toHaveLength(2)
  expect(sent[1]).toMatchObject({ systemModuleName: '人才中心', content: '收藏的职位打不开' })
})

test('bookmarks of two types are deleted together; tapping a notice marks it as read', async ({ page }) => {
  const main = page.locator('main:not([inert])')
  await signIn(page)
  await page.goto('/#/pages/user/myCollection')
  await expect(main.getByRole('button', { name: '安全帽' })).toContainText(/销量\d+.*已收藏.*￥18.50/)
  await expect(main.getByRole('button', { name: '塔吊司机' })).toContainText('8-10K')
  await main.getByRole('button', { name: '管理', exact: true }).click()
  await main.getByRole('tab', { name: '点播课' }).click()
  await main.getByRole('button', { name: '钢筋平法识图入门' }).click()
  await main.getByRole('tab', { name: '职位' }).click()
  await main.getByRole('button', { name: '塔吊司机' }).click()
  await main.getByRole('button', { name: '取消收藏' }).click()
  await expect(page.getByText('取消收藏成功！')).toBeVisible()
  await main.getByRole('tab', { name: '全部' }).click()
  await expect(main.getByRole('button', { name: '安全帽' })).toBeVisible()
  await expect(main.getByText('钢筋平法识图入门')).toHaveCount(0)
  await expect(main.getByText('塔吊司机')).toHaveCount(0)

  await page.goto('/#/pages/my/message/index')
  const marks = main.getByRole('img', { name: '未读' })
  await expect(marks).toHaveCount(3)
  await main.getByText('充值50.00元已到账').click()
  await expect(marks).toHaveCount(2)
})
