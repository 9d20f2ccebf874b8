import type { Page, WebSocketRoute } from '@playwright/test'
import { readFileSync } from 'node:fs'
import { firstAccount } from '../service/accounts'
import { seedId } from '../service/kit'
import { chooseFiles, answer, expect, holdAnswer, older, otherPhone, returnToApp, signIn, test } from './kit'

const messagePages = '/#/pages/TalentCenter/message'
const listPage = `${messagePages}/TIM/TUI-Conversation/conversation/conversation`
const chatWith = (name: string) => `${messagePages}/TIM/TUI-Chat/chat?conversationID=C2C${seedId(name)}`

async function write(page: Page, text: string) {
  await page.getByRole('main').getByLabel('消息').fill(text)
  await page.getByRole('main').getByRole('button', { name: '发送' }).click()
}
/** A message with its status. */
const message = (page: Page, text: string) => page.locator('.message-row').filter({ hasText: text })

test('two people chat in real time, with emoji, pictures and cards', async ({ page, browser }) => {
  const yang = await otherPhone(browser, '13800138002')
  await yang.goto(listPage)
  await expect(yang.getByRole('button', { name: '罗建国' })).toContainText('我好提前看图。')

  await signIn(page)
  await page.goto(chatWith('杨秀芬'))
  await page.getByLabel('消息').fill('图纸到了')
  await page.getByRole('button', { name: '表情' }).click()
  await page.getByRole('button', { name: '👍' }).click()
  await page.getByRole('log').click()
  await expect(page.getByRole('button', { name: '👍' })).toBeHidden()
  await page.getByRole('button', { name: '发送' }).click()
  await expect(message(page, '图纸到了👍')).toContainText('未读')
  await expect(yang.getByRole('button', { name: '罗建国' }).getByLabel('1 条未读')).toBeVisible()
  await yang.getByRole('button', { name: '罗建国' }).click()
  await expect(message(page, '图纸到了👍')).toContainText('已读')
  await write(yang, '好，我下午看')
  await expect(message(page, '好，我下午看')).toBeVisible()

  const finish = await holdAnswer(page, '/api/base-api/oss/put-file')
  await page.getByRole('button', { name: '更多' }).click()
  await chooseFiles(page.getByRole('button', { name: '发送图片' }), 'look/pictures/photos/site.jpg')
  await expect(page.getByRole('progressbar').filter({ hasText: '%' })).toBeVisible()
  // After the phone's file chooser the app signs in to chat again. Running uploads continue.
  await returnToApp(page)
  await finish()
  await yang.getByRole('button', { name: '查看图片' }).last().click()
  await expect(yang.locator('.van-image-preview img').first()).toHaveJSProperty('complete', true)
})

test('the arrow leaves a chat with an open panel; the back key closes the panel first', async ({ page }) => {
  await signIn(page)
  await page.goto(listPage)
  await page.getByRole('button', { name: '杨秀芬' }).click()
  const emojis = page.getByRole('button', { name: '表情' })
  const field = page.getByLabel('消息')
  await field.fill('长'.repeat(100))
  await emojis.click()
  await page.getByRole('button', { name: '👍' }).click()
  expect(await field.evaluate((input) => input.scrollLeft), 'the emoji shows').toBeGreaterThan(0)
  await page.goBack()
  await expect(emojis).toHaveAttribute('aria-expanded', 'false')
  await emojis.click()
  await page.getByRole('main').getByRole('button', { name: '返回' }).click()
  await expect(page).toHaveURL(/conversation$/)
})

test('videos longer than a minute are not sent', async ({ page }) => {
  await signIn(page)
  await page.goto(chatWith('杨秀芬'))
  const send = async (buffer: Buffer) => {
    await page.getByRole('button', { name: '更多' }).click()
    const file = { name: '塔吊.mp4', mimeType: 'video/mp4', buffer }
    await chooseFiles(page.getByRole('button', { name: '发送视频' }), file)
  }
  const video = readFileSync('service/files/tower-crane.mp4')
  // Changing the time scale turns four seconds into eighty.
  const long = Buffer.from(video)
  for (const [box, ticks] of [
    ['mvhd', 50],
    ['mdhd', 768],
  ] as const)
    long.writeUInt32BE(ticks, long.indexOf(box) + 16)
  await send(long)
  await expect(page.getByText('视频最长 60 秒')).toBeVisible()
  await expect(page.getByRole('button', { name: '播放视频' })).toHaveCount(0)
  await send(video)
  await expect(page.getByRole('button', { name: '播放视频' })).toHaveCount(1)
})

test("loading older messages doesn't move the visible ones", async ({ page }) => {
  await signIn(page)
  await page.goto(chatWith('杨秀芬'))
  await expect(message(page, '我好提前看图。')).toBeInViewport()
  // Some phones don't support scroll anchoring.
  await page.addStyleTag({ content: '* { overflow-anchor: none !important }' })
  const oldest = message(page, '早，昨晚的结算书我看了')
  const top = (row: Element) => row.getBoundingClientRect().top
  const before = await oldest.evaluate((row) => {
    row.scrollIntoView()
    return row.getBoundingClientRect().top
  })
  await expect(page.getByText('没有更多啦')).toBeAttached()
  expect(await oldest.evaluate(top)).toBeCloseTo(before, 0)
  await page.getByText('没有更多啦').scrollIntoViewIfNeeded()
  await expect(message(page, '杨工，观山湖A3栋的结算书')).toBeVisible()
})

test('goods are suggested, sent as a card, and open their page', { tag: older }, async ({ page, browser }) => {
  const yang = await otherPhone(browser, '13800138002')
  await yang.goto(chatWith('罗建国'))
  await signIn(page)
  await page.goto('/#/examples?name=chat')
  await page.getByRole('button', { name: '带商品沟通' }).click()
  await page.getByRole('button', { name: '发送商品' }).click()
  await yang.getByRole('button', { name: '激光水平仪' }).click()
  await expect(yang).toHaveURL(/GoodsDetails\?id=/)
  await expect(yang.getByRole('heading', { name: '绿光激光水平仪' })).toBeVisible()
})

test('a message that failed to send is marked, survives a restart, and arrives once after a retry', async ({
  page,
  browser,
}) => {
  const yang = await otherPhone(browser, '13800138002')
  await yang.goto(chatWith('罗建国'))
  await signIn(page)
  await page.clock.install()
  let cut = false
  const lines: WebSocketRoute[] = []
  await page.routeWebSocket(/api\/messaging/, (line) => {
    if (cut) return line.close()
    line.connectToServer()
    lines.push(line)
  })
  await page.goto(chatWith('杨秀芬'))
  await write(page, '第一条')
  await expect(message(yang, '第一条')).toBeVisible()

  cut = true
  for (const line of lines) await line.close()
  await write(page, '没有信号时写的')
  await page.getByLabel('消息').fill('还没写完')
  await page.clock.runFor(12_000)
  await expect(message(page, '没有信号时写的')).toContainText('没有发出')
  await page.reload()
  cut = false
  await page.getByRole('button', { name: '点这里重发' }).click()
  await expect(message(page, '没有信号时写的')).toContainText('已读')
  await expect(message(yang, '没有信号时写的')).toHaveCount(1)
  await expect(page.getByLabel('消息')).toHaveValue('还没写完')

  // The app reconnects and shows messages that arrived meanwhile.
  cut = true
  for (const line of lines) await line.close()
  await write(yang, '您那边断线了？')
  cut = false
  await page.clock.runFor(3000)
  await expect(message(page, '您那边断线了？')).toBeVisible()
})

test('a robot answers first, staff take over on request, and the session ends after a pause', async ({ page }) => {
  await signIn(page)
  await page.clock.install()
  await page.goto('/#/examples?name=chat')
  await page.getByRole('button', { name: '联系客服' }).click()
  await page.clock.runFor(1500)
  await write(page, '保证金什么时候退')
  await expect(page.getByText('定标后一个工作日内原路退回')).toBeVisible()
  await write(page, '转人工')
  await expect(page.getByText('客服小禾 加入了会话')).toBeVisible()
  await write(page, '观山湖A3栋的')
  await expect(page.getByText('稍后在这里回复您')).toBeVisible()
  await page.getByRole('main').getByRole('button', { name: '返回' }).click()
  await page.clock.runFor(180_000)
  await page.getByRole('button', { name: '联系客服' }).click()
  await page.clock.runFor(1500)
  await expect(page.getByText('会话已超时')).toBeVisible()
  await expect(page.getByText('客服小禾 离开了会话')).toBeVisible()

  // In an open chat the robot answers again after the staff have left.
  await write(page, '转人工')
  await expect(page.getByText('客服小禾 加入了会话')).toHaveCount(2)
  await page.clock.runFor(180_000)
  await expect(page.getByText('接下来由小筑回答您')).toHaveCount(2)
  await write(page, '发票怎么开')
  await expect(message(page, '提交订单前点“发票”')).toBeVisible()
})

test('the robot also answers a question that was only sent after a retry', async ({ page }) => {
  await signIn(page)
  let lost = true
  await page.route('**/send-msg-to-robot', (route) => (lost ? route.abort() : route.fallback()))
  await page.routeWebSocket(/api\/messaging/, (line) => {
    const service = line.connectToServer()
    line.onMessage((frame) => {
      const [id, name] = JSON.parse(String(frame))
      if (lost && name === 'send') line.send(JSON.stringify({ id, error: 'lost' }))
      else service.send(frame)
    })
  })
  await page.goto(listPage)
  await page.getByRole('button', { name: '平台客服' }).click()
  await write(page, '发票怎么开')
  const again = page.getByRole('button', { name: '点这里重发' })
  await expect(again).toBeVisible()
  lost = false
  await again.click()
  await expect(message(page, '提交订单前点“发票”')).toBeVisible()
})

test('chat belongs to the signed-in user, and survives a failed renewal', async ({ page, browser }) => {
  await signIn(page)
  await page.goto(listPage)
  await expect(page.getByRole('button', { name: '龙志强' })).toBeVisible()

  await answer(page, '/api/tencent-cloud/im-user/register', { lost: true, times: 1 })
  await returnToApp(page)
  const yang = await otherPhone(browser, '13800138002')
  await yang.goto(chatWith('罗建国'))
  await write(yang, '还在线吗')
  await expect(page.getByRole('button', { name: '杨秀芬' })).toContainText('还在线吗')

  await page.getByRole('button', { name: '返回' }).click()
  await expect(page).toHaveURL(/TalentCenter\/index$/)
  await page.goto('/#/pages/my/userPage')
  await page.getByRole('button', { name: '退出登录' }).click()
  await page.goto(`${messagePages}/index`)
  await expect(page.getByText('登录失败')).toBeVisible()
  await page.getByRole('button', { name: '去登录' }).click()
  await page.getByLabel('手机号').fill('13800138002')
  await page.getByLabel('密码').fill(firstAccount.password)
  await page.getByRole('button', { name: '立即登陆' }).click()
  await expect(page.getByRole('heading', { name: '会话列表' })).toBeVisible()
  await expect(page.getByRole('button', { name: '罗建国' })).toContainText('还在线吗')
  await expect(page.getByRole('button', { name: '龙志强' })).toBeHidden()
  await expect(yang.getByText('您被踢下线')).toBeVisible()
  expect(await page.evaluate(() => localStorage.tokenTIMuserInfo)).not.toContain('userSig')
})

test('a chat below the login page switches to the user who signs in', async ({ page }) => {
  await signIn(page)
  await page.goto(chatWith('杨秀芬'))
  await expect(message(page, '我好提前看图。')).toBeVisible()
  await page.getByLabel('消息').fill('给杨工的草稿')
  await page.goto('/#/pages/loginRegister/loginRegister')
  await page.getByLabel('手机号').fill('13800138001')
  await page.getByLabel('密码').fill(firstAccount.password)
  await page.getByRole('button', { name: '立即登陆' }).click()
  await expect(page.getByText('没有更多啦')).toBeVisible()
  await expect(message(page, '我好提前看图。')).toHaveCount(0)
  await expect(page.getByRole('textbox', { name: '消息' })).toHaveValue('')
})
