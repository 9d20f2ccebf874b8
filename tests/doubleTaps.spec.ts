import type { Locator, Page } from '@playwright/test'
import { seedId } from '../service/kit'
import {
  drag,
  answer,
  holdAnswer,
  idle,
  callService,
  chooseTraining,
  expect,
  fillWallet,
  setStorage,
  main,
  older,
  otherPhone,
  refused,
  signIn,
  tap,
  test,
  typePayPassword,
  waitUntilIdle,
} from './kit'

test.use({ fastTaps: true })

const wait = (ms: number) => new Promise((resolve) => setTimeout(resolve, ms))

/** Waits until people can have seen what is on the page. Earlier taps are ignored. */
const seen = (page: Page) =>
  expect
    .poll(() =>
      page.evaluate(() => {
        const running = document.documentElement.getAnimations({ subtree: true }) as CSSAnimation[]
        return running.filter(({ animationName, id }) => [animationName, id].includes('unseen')).length
      }),
    )
    .toBe(0)

/** Runs `act` while no animation moves on, so that whatever appears stays as new as in its first moment. */
async function atOnce(page: Page, act: () => Promise<unknown>) {
  const devtools = await page.context().newCDPSession(page)
  const animate = (playbackRate: number) => devtools.send('Animation.setPlaybackRate', { playbackRate })
  await animate(0)
  await act()
  await idle(page)
  await animate(1)
  await devtools.detach()
}

/**
 * Taps twice in one place, with a usual pause by the browser's clock. The second tap hits what the first one led to, once
 * that is `shown`. Returns a function that taps there again.
 */
async function tapTwice(target: Locator, shown: () => Promise<unknown>, pause = 150) {
  const page = target.page()
  await target.click({ trial: true })
  await seen(page)
  const { x, y, width, height } = (await target.boundingBox())!
  const devtools = await page.context().newCDPSession(page)
  let timestamp = Date.now() / 1000
  async function again() {
    const place = { x: x + width / 2, y: y + height / 2 }
    await Promise.all([
      devtools.send('Input.dispatchTouchEvent', { type: 'touchStart', touchPoints: [place], timestamp }),
      devtools.send('Input.dispatchTouchEvent', { type: 'touchEnd', touchPoints: [], timestamp }),
    ])
    timestamp += pause / 1000
  }
  await atOnce(page, async () => {
    await again()
    await shown()
    await again()
  })
  // On a fast machine, the next tap would otherwise come before the second one by the browser's clock.
  await page.waitForFunction((time) => Date.now() > time, timestamp * 1000)
  return again
}

test('a double tap on "保存" or the back arrow closes only one page', async ({ page }) => {
  await signIn(page)
  await page.goto('/#/pages/talentFiles/talentFiles')
  await page.goto('/#/pages/talentFiles/list/workExperience')
  await main(page).getByLabel('公司名称').fill('黔灵建设')
  await main(page).getByLabel('工作内容').click()
  await expect(page).toHaveURL(/workDescribe/)
  await main(page).getByRole('textbox').fill('塔吊安装')
  const below = () => expect(main(page).getByLabel('公司名称')).toBeVisible()
  await tapTwice(main(page).getByRole('button', { name: '保存' }), below)
  await expect(main(page).getByLabel('公司名称')).toHaveValue('黔灵建设')
  await expect(main(page).getByLabel('工作内容')).toHaveValue('塔吊安装')

  await main(page).getByLabel('工作内容').click()
  await expect(page).toHaveURL(/workDescribe/)
  await tapTwice(main(page).getByRole('button', { name: '返回' }), below)
  await expect(page).toHaveURL(/list\/workExperience/)
  await expect(page.getByRole('alertdialog')).toBeHidden()
})

test('a double tap answers one dialog, and the next one stays open', async ({ page }) => {
  await signIn(page)
  await page.goto('/#/pages/TalentCenter/receivedCV/index')
  const dialog = page.getByRole('alertdialog')
  await main(page).getByRole('button', { name: '列为候选人' }).first().click()
  const done = () => expect(dialog).toContainText('操作成功！')
  await tapTwice(dialog.getByRole('button', { name: '确定' }), done)
  await done()
  await tapTwice(dialog.getByRole('button', { name: '确定' }), () => expect(dialog).toBeHidden())
  await expect(dialog).toBeHidden()
  await expect(page).toHaveURL(/receivedCV/)

  await main(page).getByRole('button', { name: '标记不合适' }).first().focus()
  await atOnce(page, async () => {
    await page.keyboard.press('Enter')
    await expect(dialog).toContainText('是否标记不合适？')
    await page.keyboard.press('Enter')
  })
  await expect(dialog).toContainText('是否标记不合适？')
  await seen(page)
  await page.keyboard.down('Enter')
  await done()
  await seen(page)
  await page.keyboard.down('Enter')
  await idle(page)
  await done()
  await page.keyboard.up('Enter')
  await page.keyboard.press('Enter')
  await expect(dialog).toBeHidden()
})

for (const pause of [150, 900])
  test(`a second tap after ${pause} ms doesn't press what replaces the tapped button`, async ({ page, browser }) => {
    await signIn(page)
    await setStorage(page, { auditCompany: { id: seedId('company 0') } })
    const centre = '/#/pages/TalentCenter'
    await page.goto(`${centre}/interviewManagement/detail?type=user&id=${seedId('interview 0')}`)
    const accepted = () => expect(main(page).getByRole('heading', { name: '待面试' })).toBeVisible()
    await tapTwice(main(page).getByRole('button', { name: '接受面试' }), accepted, pause)
    await accepted()
    await page.goto(`${centre}/postManagement/postInformation?id=${seedId('post 0')}`)
    const closed = () => expect(main(page).getByText('职位已下架')).toBeVisible()
    await tapTwice(main(page).getByRole('button', { name: '停止招聘' }), closed, pause)
    await closed()

    const other = await otherPhone(browser, '13800138002')
    await other.goto('/')
    await callService(other, '/api/api-career/show/circle/member/save', { circleId: seedId('circle 6') })
    await page.goto(`${centre}/workShow/comment/circleJoin`)
    const applications = main(page).getByRole('button', { name: '同意' })
    await expect(applications).toHaveCount(2)
    const answered = () => expect(applications).toHaveCount(1)
    await tapTwice(applications.first(), answered, pause)
    await answered()
  })

for (const pause of [150, 900])
  test(`a second tap after ${pause} ms neither takes a like back nor sends a CV again`, async ({ page }) => {
    await signIn(page)
    await page.goto('/#/pages/WorkplaceShow/index')
    const post = main(page).getByRole('article').filter({ hasText: '给新来的造价员讲清单' })
    const likes = (number: number) => post.getByRole('button', { name: `${number}个赞` })
    await tapTwice(likes(3), () => expect(likes(4)).toBeVisible(), pause)
    await waitUntilIdle(page)
    await wait(1000)
    await likes(4).tap()
    await expect(likes(3)).toBeVisible()

    let sent = 0
    page.on('request', (request) => (sent += Number(request.url().endsWith('/talent-center/send'))))
    await page.goto(`/#/pages/TalentCenter/position/positionDetile?id=${seedId('post 3')}`)
    const told = () => expect(page.getByText('简历已投递')).toBeVisible()
    await tapTwice(main(page).getByRole('button', { name: '投简历' }), told, pause)
    await waitUntilIdle(page)
    expect(sent).toBe(1)
  })

test('people are let into a circle one right after the other, but nobody by an impatient tap', async ({
  page,
  browser,
}) => {
  await signIn(page)
  for (const phone of ['13800138002', '13800138004', '13800138005']) {
    const other = await otherPhone(browser, phone)
    await other.goto('/')
    await callService(other, '/api/api-career/show/circle/member/save', { circleId: seedId('circle 6') })
    await other.context().close()
  }
  await page.goto('/#/pages/TalentCenter/workShow/comment/circleJoin')
  const applications = main(page).getByRole('button', { name: '同意' })
  await expect(applications).toHaveCount(4)
  const load = await holdAnswer(page, '/api/api-career/show/circle/member/list')
  async function nextMovesUp() {
    await wait(900)
    await load()
    await expect(applications).toHaveCount(3)
  }
  await tapTwice(applications.first(), nextMovesUp, 1100)
  await waitUntilIdle(page)
  await expect(applications).toHaveCount(3)

  for (const left of [2, 1, 0]) {
    await applications.first().tap()
    await expect(applications).toHaveCount(left)
    await wait(500)
  }
})

test('a tap on a row that has just moved up is dropped, because it was meant for another one', async ({ page }) => {
  await signIn(page)
  const serve = (...ids: string[]) =>
    answer(page, '/api/recruit-api/cv/send-list', { body: { code: 200, data: ids.map((id) => ({ id, name: id })) } })
  await serve('塔吊司机', '资料员', '测量员', '钢筋工')
  await page.goto('/#/pages/TalentCenter/resume/resume')
  const rows = main(page).getByRole('article')
  const remove = (place: number) => rows.nth(place).getByRole('button', { name: '删除' })
  const dialog = page.getByRole('alertdialog')
  await remove(0).click()
  await seen(page)
  await serve('资料员', '测量员', '钢筋工')
  await atOnce(page, async () => {
    await dialog.getByRole('button', { name: '确认' }).click()
    await expect(rows).toHaveCount(3)
    await remove(1).tap()
  })
  await expect(dialog).toBeHidden()
  await seen(page)
  await remove(1).tap()
  await expect(dialog).toBeVisible()
})

test('whoever cancels an order is not asked about the one that has just moved up', async ({ page }) => {
  await signIn(page)
  await page.goto('/#/pages/mall/my/order/MyOrderList/MyOrderList?type=1')
  const orders = main(page).getByRole('article')
  const cancel = orders.first().getByRole('button', { name: '取消订单' })
  const dialog = page.getByRole('alertdialog')
  await cancel.click()
  const count = await orders.count()
  await seen(page)
  await atOnce(page, async () => {
    await dialog.getByRole('button').last().click()
    await expect(orders).toHaveCount(count - 1)
    await cancel.tap()
  })
  await expect(dialog).toBeHidden()
  await seen(page)
  await cancel.tap()
  await expect(dialog).toBeVisible()
})

test('a tap on the busy button changes nothing for the next one', async ({ page }) => {
  await signIn(page)
  await page.goto(`/#/pages/TalentCenter/interviewManagement/detail?type=user&id=${seedId('interview 0')}`)
  const letGo = await holdAnswer(page, '/api/qv-api/talent-center/save-log')
  const again = await tapTwice(main(page).getByRole('button', { name: '接受面试' }), () => idle(page), 700)
  await letGo()
  const accepted = main(page).getByRole('heading', { name: '待面试' })
  await expect(accepted).toBeVisible()
  await again()
  await idle(page)
  await waitUntilIdle(page)
  await expect(accepted).toBeVisible()
})

test('a tap where a busy button has become narrower does not open its row', async ({ page }) => {
  await signIn(page)
  await page.goto('/#/pages/WorkplaceShow/comment/index')
  const letGo = await holdAnswer(page, '/api/api-career/show/circle/member/save')
  // The others are private, and don't open.
  const join = main(page).getByRole('button', { name: '+加入圈子' }).last()
  await join.click({ trial: true })
  await seen(page)
  const { x, y } = (await join.boundingBox())!
  for (let time = 0; time < 3; time++) await page.touchscreen.tap(x + 5, y + 10)
  await letGo()
  await waitUntilIdle(page)
  await expect(page).toHaveURL(/comment\/index/)
})

test("a double tap answers one question, but fast readers aren't slowed down", async ({ page }) => {
  await signIn(page)
  await chooseTraining(page)
  await page.goto('/#/pages/exam/index?PageCur=3')
  await tap(page, /随机模考/)
  await main(page).getByRole('button', { name: '开始考试' }).click()
  const question = (number: number) => page.getByRole('article', { name: `第${number}题`, exact: true })
  const shown = (number: number) => () => expect(question(number)).toBeInViewport({ ratio: 0.9 })
  await tapTwice(question(1).getByRole('radio').first(), shown(2))
  await shown(2)()
  await expect(question(2).getByRole('radio', { checked: true })).toHaveCount(0)
  await tapTwice(question(2).getByRole('radio').first(), shown(3), 600)
  await shown(4)()
})

test('a page that opens late opens once, and ignores taps meant for the previous one', async ({ page }) => {
  const load = await holdAnswer(page, /CompanyCenter-[^/]+js$/)
  await page.goto('/')
  const again = await tapTwice(page.getByRole('button', { name: '建筑资质' }), async () => {}, 300)
  await atOnce(page, async () => {
    await load()
    await page.waitForURL(/CompanyCenter/)
    await again()
  })
  await expect(page).toHaveURL(/CompanyCenter\/index/)
  await page.goBack()
  await expect(page).toHaveURL(/home\/home$/)
})

test('a double tap that opens the keypad enters nothing, but digits can be typed quickly', async ({ page }) => {
  await signIn(page)
  await page.goto('/#/pages/TechnologyCenter/newIndex')
  await fillWallet(page)
  const row = main(page).getByRole('article').filter({ hasText: '塔式起重机安装拆卸方案' }).first()
  await row.getByRole('button', { name: '购买' }).click()
  const keypad = () => expect(page.getByText('请输入支付密码')).toBeVisible()
  await tapTwice(main(page).getByRole('button', { name: '立即支付' }), keypad)
  await seen(page)
  await typePayPassword(page)
  await expect(page.getByText('支付成功')).toBeVisible()
})

test('a double tap that opens a panel of the chat selects nothing in it', async ({ page }) => {
  await signIn(page)
  await page.goto(`/#/pages/TalentCenter/message/TIM/TUI-Chat/chat?conversationID=C2C${seedId('杨秀芬')}`)
  let choosers = 0
  page.on('filechooser', () => choosers++)
  for (const name of ['更多', '表情']) {
    const button = main(page).getByRole('button', { name })
    const opened = () => expect(button).toHaveAttribute('aria-expanded', 'true')
    await tapTwice(button, opened)
    await opened()
  }
  await expect(main(page).getByRole('textbox')).toHaveValue('')
  expect(choosers).toBe(0)
})

test.describe('intended fast taps', () => {
  /** The year in China, where the picker starts. */
  const year = new Date(Date.now() + 8 * 3_600_000).getUTCFullYear()
  /** Taps without waiting for animations. */
  const quickly = async (pause: number, ...targets: Locator[]) => {
    for (const target of targets) {
      await target.tap({ force: true })
      await wait(pause)
    }
  }

  test('six taps on the next year move the picker by six years', { tag: older }, async ({ page }) => {
    await page.goto('/#/examples?name=forms')
    const row = page.getByRole('textbox', { name: '出生日期' })
    const sheet = page.getByRole('dialog', { name: '出生日期' })
    for (const [i, pause] of [200, 300, 400].entries()) {
      await row.click()
      await seen(page)
      const years = [1, 2, 3, 4, 5, 6].map((n) => sheet.getByRole('button', { name: `${year - 6 * i - n}年` }))
      await quickly(pause, ...years)
      await sheet.getByRole('button', { name: '确定' }).click()
      await expect(row).toHaveValue(new RegExp(`^${year - 6 * (i + 1)}`))
    }
  })

  test('the picker can be dragged right after a tap', async ({ page }) => {
    await page.goto('/#/examples?name=forms')
    const row = page.getByRole('textbox', { name: '出生日期' })
    await row.click()
    await seen(page)
    const next = page.getByRole('button', { name: `${year - 1}年` })
    const { x, y, height } = (await next.boundingBox())!
    await quickly(100, next)
    const downTwoRows = [
      [x + 20, y + height / 2],
      [x + 20, y + height * 2.5],
    ] as const
    await drag(page, ...downTwoRows, () => wait(400))
    await page.getByRole('button', { name: '确定' }).click()
    await expect(row).toHaveValue(new RegExp(`^${year - 3}`))

    // A touch that starts while the picker opens does not move it.
    await atOnce(page, async () => {
      await row.tap()
      await next.waitFor()
      await drag(page, ...downTwoRows)
    })
    await seen(page)
    await page.getByRole('button', { name: '确定' }).click()
    await expect(row).toHaveValue(new RegExp(`^${year - 3}`))
  })

  test('who scrolls the next post under the thumb can like it at once', async ({ page }) => {
    await signIn(page)
    await page.goto('/#/pages/WorkplaceShow/index')
    const likes = main(page).getByRole('button', { name: /个赞/, pressed: false })
    await likes.first().click({ trial: true })
    await seen(page)
    const count = await likes.count()
    const first = (await likes.first().boundingBox())!
    const [x, y] = [first.x + 20, first.y + 20]
    await page.touchscreen.tap(x, y)
    await expect(likes).toHaveCount(count - 1)
    await drag(page, [100, 700], [100, 640])
    await wait(200)
    await likes.first().evaluate((like, y) => {
      const { top } = like.getBoundingClientRect()
      like.closest('main')!.scrollBy(0, top - y)
    }, first.y)
    await page.touchscreen.tap(x, y)
    await expect(likes).toHaveCount(count - 2)
  })

  test('who writes two messages within a second sends both', async ({ page }) => {
    await signIn(page)
    await page.goto(`/#/pages/CompanyCenter/advisory/index?id=${seedId('consulting room')}&roomStatus=3`)
    const box = page.getByLabel('消息')
    await box.click()
    await seen(page)
    for (const text of ['在吗？', '安许证过期了']) {
      await box.fill(text)
      await wait(400)
      await page.getByRole('button', { name: '发送', exact: true }).tap()
      await expect(box).toHaveValue('')
    }
  })

  test('every tab can be tapped while the tabs scroll', async ({ page }) => {
    await signIn(page)
    await page.goto('/#/pages/mall/my/order/MyOrderList/MyOrderList')
    const tabs = main(page).getByRole('tab')
    await tabs.first().click()
    await seen(page)
    for (const tab of await tabs.all()) {
      await quickly(250, tab)
      await expect(tab).toHaveAttribute('aria-selected', 'true')
    }
  })

  test('four taps on the back arrow go back four pages', { tag: older }, async ({ page }) => {
    for (const query of ['', '?id=1', '?id=2', '?id=3', '?id=4']) {
      await page.goto(`/#/pages/user/aboutus${query}`)
      await expect(main(page).getByRole('heading', { name: '关于我们' })).toBeVisible()
    }
    await seen(page)
    const arrow = main(page).getByRole('button', { name: '返回' })
    for (const below of [/id=3$/, /id=2$/, /id=1$/, /aboutus$/]) {
      await quickly(400, arrow)
      await expect(page).toHaveURL(below)
    }
  })
})

test('a page that has just appeared ignores taps, wherever the last one was', async ({ page }) => {
  await page.goto('/#/pages/enterprises/enterprises')
  const refuse = await holdAnswer(page, '/api/org/company/detail', refused('', 401))
  await main(page).getByRole('article').first().getByRole('heading').click()
  await expect(page).toHaveURL(/Details/)
  await seen(page)
  const dialog = page.getByRole('alertdialog', { name: '温馨提示' })
  const yes = dialog.getByRole('button').last()
  await atOnce(page, async () => {
    await refuse()
    await yes.tap()
  })
  await expect(dialog).toBeVisible()
  await seen(page)
  await yes.tap()
  await expect(dialog).toBeHidden()
})
