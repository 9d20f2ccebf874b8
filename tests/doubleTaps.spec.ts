import type { Locator } from '@playwright/test'
import { seedId } from '../service/kit'
import {
  answer,
  chooseTraining,
  expect,
  fillWallet,
  setStorage,
  main,
  older,
  refused,
  signIn,
  tap,
  test,
  typePayPassword,
} from './kit'

test.use({ fastTaps: true })

/** Taps twice in one place, after a usual pause. Returns a function that taps there again. */
async function tapTwice(target: Locator, pause = 150) {
  await target.click({ trial: true })
  await aMoment()
  const { x, y, width, height } = (await target.boundingBox())!
  const again = () => target.page().touchscreen.tap(x + width / 2, y + height / 2)
  await again()
  await new Promise((resolve) => setTimeout(resolve, pause))
  await again()
  return again
}
/** Long enough for the second tap to have an effect. */
const aMoment = () => new Promise((resolve) => setTimeout(resolve, 600))

test('a double tap on "保存" or the back arrow closes only one page', async ({ page }) => {
  await signIn(page)
  await page.goto('/#/pages/talentFiles/talentFiles')
  await page.evaluate(() => (location.hash = '#/pages/talentFiles/list/workExperience'))
  await main(page).getByLabel('公司名称').fill('黔灵建设')
  await main(page).getByLabel('工作内容').click()
  await expect(page).toHaveURL(/workDescribe/)
  await main(page).getByRole('textbox').fill('塔吊安装')
  await tapTwice(main(page).getByRole('button', { name: '保存' }))
  await aMoment()
  await expect(main(page).getByLabel('公司名称')).toHaveValue('黔灵建设')
  await expect(main(page).getByLabel('工作内容')).toHaveValue('塔吊安装')

  await main(page).getByLabel('工作内容').click()
  await expect(page).toHaveURL(/workDescribe/)
  await tapTwice(main(page).getByRole('button', { name: '返回' }))
  await aMoment()
  await expect(page).toHaveURL(/list\/workExperience/)
  await expect(page.getByRole('alertdialog')).toBeHidden()
})

test('a double tap answers one dialog, and the next one stays open', async ({ page }) => {
  await signIn(page)
  await page.goto('/#/pages/TalentCenter/receivedCV/index')
  const dialog = page.getByRole('alertdialog')
  await main(page).getByRole('button', { name: '列为候选人' }).first().click()
  await tapTwice(dialog.getByRole('button', { name: '确定' }))
  await aMoment()
  await expect(dialog).toContainText('操作成功！')
  await tapTwice(dialog.getByRole('button', { name: '确定' }))
  await expect(dialog).toBeHidden()
  await expect(page).toHaveURL(/receivedCV/)

  await main(page).getByRole('button', { name: '标记不合适' }).first().focus()
  await page.keyboard.press('Enter')
  await page.keyboard.press('Enter')
  await aMoment()
  await expect(dialog).toContainText('是否标记不合适？')
  await page.keyboard.down('Enter')
  await expect(dialog).toContainText('操作成功！')
  await page.keyboard.down('Enter')
  await aMoment()
  await expect(dialog).toContainText('操作成功！')
  await page.keyboard.up('Enter')
  await page.keyboard.press('Enter')
  await expect(dialog).toBeHidden()
})

test("a double tap doesn't press the button that replaces the tapped one", async ({ page }) => {
  await signIn(page)
  await setStorage(page, { auditCompany: { id: seedId('company 0') } })
  const centre = '/#/pages/TalentCenter'
  await page.goto(`${centre}/interviewManagement/detail?type=user&id=${seedId('interview 0')}`)
  await tapTwice(main(page).getByRole('button', { name: '接受面试' }))
  await aMoment()
  await expect(main(page).getByRole('heading', { name: '待面试' })).toBeVisible()
  await page.goto(`${centre}/postManagement/postInformation?id=${seedId('post 0')}`)
  await aMoment()
  await tapTwice(main(page).getByRole('button', { name: '停止招聘' }))
  await aMoment()
  await expect(main(page).getByText('职位已下架')).toBeVisible()
})

test("a double tap answers one question, but fast readers aren't slowed down", async ({ page }) => {
  await signIn(page)
  await chooseTraining(page)
  await page.goto('/#/pages/exam/index?PageCur=3')
  await tap(page, /随机模考/)
  await main(page).getByRole('button', { name: '开始考试' }).click()
  const question = (number: number) => page.getByRole('article', { name: `第${number}题`, exact: true })
  await tapTwice(question(1).getByRole('radio').first())
  await aMoment()
  await expect(question(2)).toBeInViewport({ ratio: 0.9 })
  await expect(question(2).getByRole('radio', { checked: true })).toHaveCount(0)
  await tapTwice(question(2).getByRole('radio').first(), 600)
  await expect(question(4)).toBeInViewport({ ratio: 0.9 })
})

test('a page that opens late opens once, and ignores taps meant for the previous one', async ({ page }) => {
  await page.route(/CompanyCenter-[^/]+js$/, async (route) => {
    await new Promise((resolve) => setTimeout(resolve, 800))
    await route.continue()
  })
  await page.goto('/')
  const again = await tapTwice(page.getByRole('button', { name: '建筑资质' }), 300)
  await page.waitForURL(/CompanyCenter/)
  await again()
  await aMoment()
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
  await tapTwice(main(page).getByRole('button', { name: '立即支付' }))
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
    await tapTwice(button)
    await aMoment()
    await expect(button).toHaveAttribute('aria-expanded', 'true')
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
      await new Promise((resolve) => setTimeout(resolve, pause))
    }
  }

  test('six taps on the next year move the picker by six years', { tag: older }, async ({ page }) => {
    await page.goto('/#/examples?name=forms')
    const row = page.getByRole('textbox', { name: '出生日期' })
    const sheet = page.getByRole('dialog', { name: '出生日期' })
    for (const [i, pause] of [200, 300, 400].entries()) {
      await row.click()
      await aMoment()
      const years = [1, 2, 3, 4, 5, 6].map((n) => sheet.getByRole('button', { name: `${year - 6 * i - n}年` }))
      await quickly(pause, ...years)
      await aMoment()
      await sheet.getByRole('button', { name: '确定' }).click()
      await expect(row).toHaveValue(new RegExp(`^${year - 6 * (i + 1)}`))
    }
  })

  test('the picker can be dragged right after a tap', async ({ page }) => {
    await page.goto('/#/examples?name=forms')
    const row = page.getByRole('textbox', { name: '出生日期' })
    await row.click()
    await aMoment()
    const next = page.getByRole('button', { name: `${year - 1}年` })
    const { x, y, height } = (await next.boundingBox())!
    await quickly(100, next)
    const finger = await page.context().newCDPSession(page)
    const touch = (type: 'touchStart' | 'touchMove' | 'touchEnd', rows = 0) =>
      finger.send('Input.dispatchTouchEvent', {
        type,
        touchPoints: type === 'touchEnd' ? [] : [{ x: x + 20, y: y + height * (rows + 0.5) }],
      })
    await touch('touchStart')
    for (const rows of [0.5, 1, 1.5, 2]) await touch('touchMove', rows)
    await new Promise((resolve) => setTimeout(resolve, 400))
    await touch('touchEnd')
    await page.getByRole('button', { name: '确定' }).click()
    await expect(row).toHaveValue(new RegExp(`^${year - 3}`))

    // A touch that starts while the picker opens does not move it.
    await row.tap()
    await next.waitFor()
    await touch('touchStart')
    for (const rows of [0.5, 1, 1.5, 2]) await touch('touchMove', rows)
    await touch('touchEnd')
    await aMoment()
    await page.getByRole('button', { name: '确定' }).click()
    await expect(row).toHaveValue(new RegExp(`^${year - 3}`))
  })

  test('every tab can be tapped while the tabs scroll', async ({ page }) => {
    await signIn(page)
    await page.goto('/#/pages/mall/my/order/MyOrderList/MyOrderList')
    const tabs = main(page).getByRole('tab')
    await tabs.first().click()
    await aMoment()
    for (const tab of await tabs.all()) {
      await quickly(250, tab)
      await expect(tab).toHaveAttribute('aria-selected', 'true', { timeout: 1 })
    }
  })

  test('four taps on the back arrow go back four pages', { tag: older }, async ({ page }) => {
    await page.goto('/#/pages/user/aboutus')
    for (const id of [1, 2, 3, 4]) {
      await page.evaluate((id) => (location.hash = `#/pages/user/aboutus?id=${id}`), id)
      await expect(page).toHaveURL(new RegExp(`id=${id}$`))
    }
    await aMoment()
    const arrow = main(page).getByRole('button', { name: '返回' })
    await quickly(400, arrow, arrow, arrow, arrow)
    await expect(page).toHaveURL(/aboutus$/)
  })
})

test('a page that has just appeared ignores taps, wherever the last one was', async ({ page }) => {
  await page.goto('/#/pages/enterprises/enterprises')
  await answer(page, '/api/org/company/detail', { ...refused('', 401), late: 700 })
  await main(page).getByRole('article').first().getByRole('heading').click()
  const dialog = page.getByRole('alertdialog', { name: '温馨提示' })
  const yes = dialog.getByRole('button').last()
  await yes.tap({ force: true })
  await aMoment()
  await expect(dialog).toBeVisible()
  await yes.tap()
  await expect(dialog).toBeHidden()
})
