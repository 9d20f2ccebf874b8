import type { Page, Route } from '@playwright/test'
import { firstAccount } from '../service/accounts'
import { seedId } from '../service/kit'
import {
  chooseFiles,
  answer,
  callService,
  expect,
  holdAnswer,
  otherPhone,
  returnToApp,
  setStorage,
  refused,
  signIn,
  test,
  waitUntilIdle,
} from './kit'

test('lectures are filtered by category and status; signing up works once and keeps the input after an error', async ({
  page,
}) => {
  const main = page.getByRole('main')
  const rows = main.getByRole('button', { name: '公开课' })
  let sent = 0
  page.on('request', (request) => request.url().endsWith('/open/enter2') && sent++)
  await answer(page, '/api/api-open/category/list', { lost: true, times: 1 })

  await page.goto('/#/pages/CompanyCenter/index')
  await main.getByRole('button', { name: '企管讲堂' }).click()
  await expect(rows.first()).toBeVisible()
  await main.getByRole('button', { name: '筛选' }).click()
  await main.getByRole('button', { name: '未开始' }).click()
  await expect(rows).toHaveCount(5)
  const answerFirst = await holdAnswer(page, '/api/api-edu/open')
  await main.getByRole('tab', { name: '资质管理' }).click()
  await main.getByRole('tab', { name: '财税合规' }).click()
  await expect(rows).toHaveCount(1)
  await answerFirst()
  await expect(rows, 'the late answer to an older request is ignored').toContainText('￥19.9')

  await rows.click()
  await expect(main.getByText('剩余')).toBeVisible()
  await main.getByRole('button', { name: '立即报名' }).click()
  await expect(page).toHaveURL(/loginRegister$/)
  await setStorage(page, { userInfo: { phone: firstAccount.phone, account: '13800138009' } })
  await signIn(page)
  await page.reload()
  await page.getByRole('button', { name: '返回' }).last().click()
  await main.getByRole('button', { name: '立即报名' }).click()
  await main.getByRole('button', { name: '提交' }).click()
  await expect(page.getByText('姓名不能为空!')).toBeVisible()
  await main.getByLabel('姓名').fill('罗建国')
  await expect(main.getByLabel('电话')).toHaveValue('13800138009')

  await answer(page, '/api/api-edu/open/enter2', { ...refused('名额已满'), times: 1 })
  await main.getByRole('button', { name: '提交' }).click()
  await expect(page.getByText('名额已满')).toBeVisible()
  await expect(main.getByLabel('姓名')).toHaveValue('罗建国')
  const letGo = await holdAnswer(page, '/api/api-edu/open/enter2')
  await main.getByRole('button', { name: '提交' }).dblclick()
  await letGo()
  await expect(page.getByRole('alertdialog')).toContainText('报名信息提交成功！')
  await page.getByRole('button', { name: '确定' }).click()
  await expect(page).toHaveURL(/activityDetails/)
  expect(sent).toBe(2)
})

test('requirements for licences and qualifications, and people who help with them', async ({ page }) => {
  const main = page.getByRole('main')
  await page.goto('/#/pages/CompanyCenter/index')
  await main.getByRole('button', { name: '企业证照' }).click()
  // The fourth and fifth tile have swapped numbers.
  await main.getByRole('button', { name: '体系认证' }).click()
  await expect(main.getByRole('heading', { name: '三项体系' })).toBeVisible()
  await page.getByRole('button', { name: '返回' }).last().click()

  await main.getByRole('button', { name: '资质证书' }).click()
  await main.getByRole('button', { name: '特级' }).first().click()
  await expect(main.getByRole('cell', { name: '3.6亿元以上' })).toBeVisible()
  await page.getByRole('button', { name: '返回' }).last().click()
  await page.getByRole('button', { name: '返回' }).last().click()

  await main.getByRole('button', { name: '杨秀芬' }).click()
  await expect(main.getByRole('heading', { name: '杨秀芬' })).toBeVisible()
})

test('a selected website template is sent once, even after a retry', async ({ page }) => {
  const main = page.getByRole('main')
  const leads: unknown[] = []
  page.on('request', (request) => request.url().endsWith('/business_chance/add') && leads.push(request.postDataJSON()))
  await page.goto('/#/pages/CompanyCenter/officialWebsiteTemplate/chooseTemplate')
  await main.getByRole('article').filter({ hasText: '3号模板' }).getByRole('button', { name: '选用' }).click()
  await main.getByRole('button', { name: '提交' }).click()
  await expect(page.getByText('称呼不能为空!')).toBeVisible()
  await main.getByLabel('称呼').fill('罗工')
  await answer(page, '/api/desk/business_chance/add', { lost: true, times: 1 })
  await main.getByRole('button', { name: '提交' }).click()
  await expect(page.getByText('网络错误，请重试')).toBeVisible()
  await main.getByRole('button', { name: '提交' }).click()
  await page.getByRole('button', { name: '再提交' }).click()
  await expect(main.getByText('官网模板')).toBeVisible()
  expect(leads).toEqual(Array(2).fill({ name: '罗工', required: '(3号模板)', source: '企业中心' }))
})

test('visitors are asked to sign in before they consult somebody; then a chat opens', async ({ page }) => {
  await page.goto('/#/examples?name=chat')
  await page.getByRole('button', { name: '一对一咨询' }).click()
  await page.getByRole('button', { name: '去登录' }).click()
  await expect(page).toHaveURL(/loginRegister/)
  await signIn(page)
  await page.reload()
  await page.goto('/#/examples?name=chat')
  await page.getByRole('button', { name: '一对一咨询' }).click()
  await expect(page.getByRole('log')).toContainText('咨询开始')
})

const roomPage = `/#/pages/CompanyCenter/advisory/index?id=${seedId('consulting room')}`

test('questions reach the consultant; a failed one stays in the input, and blank ones are not sent', async ({
  page,
  browser,
}) => {
  const said = page.getByRole('log')
  const box = page.getByLabel('消息')
  const send = page.getByRole('button', { name: '发送', exact: true })
  await signIn(page)
  await answer(page, '/api/legal/online/consulting/list', { lost: true, times: 1 })
  await page.goto(`${roomPage}&roomStatus=3&lawyered=false`)
  await page.getByRole('button', { name: '重新加载' }).click()
  await expect(said).toContainText('顾问已加入，咨询开始')
  await expect(said.getByText('明天整理好发给您')).toBeInViewport()

  await answer(page, '/api/legal/online/consulting/save', { lost: true, times: 1 })
  await box.fill('安许证过期了要紧吗？')
  await send.click()
  await expect(page.getByText('网络错误，请重试')).toBeVisible()
  await expect(box).toHaveValue('安许证过期了要紧吗？')
  await send.click()
  await page.getByRole('button', { name: '再提交' }).click()
  await expect(said.getByText('安许证过期了要紧吗？')).toBeInViewport()
  await expect(box).toHaveValue('')

  const finish = await holdAnswer(page, '/api/legal/online/consulting/save')
  await box.fill('谢谢')
  await send.click()
  await expect(said.getByText('谢谢'), 'seen on its way').toBeInViewport()
  await box.fill('  ')
  await finish()
  await send.click()
  const sendPicture = () => chooseFiles(page.getByRole('button', { name: '发送图片' }), 'look/pictures/photos/site.jpg')
  await answer(page, '/api/blade-resource/oss/endpoint/put-file', { ...refused('存储已满'), times: 1 })
  await sendPicture()
  await expect(page.getByText('上传失败，请重试')).toBeVisible()
  await sendPicture()
  await expect(said.getByRole('button', { name: '查看图片' }).locator('img')).toHaveJSProperty('complete', true)

  const consultant = await otherPhone(browser, '13800138005')
  await consultant.goto('/')
  const reply = { roomId: seedId('consulting room'), contentType: 1, content: '请先办延期' }
  await callService(consultant, '/api/legal/online/consulting/save', reply)
  await returnToApp(page)
  await expect(said.getByText('请先办延期')).toBeInViewport()
  await answer(page, '/api/legal/online/consulting/list', refused('系统繁忙'))
  await box.fill('好的')
  await send.click()
  await expect(said.getByText('好的', { exact: true })).toBeVisible()
  await waitUntilIdle(page)
  expect(await page.getByText('系统繁忙').isVisible(), 'the message was sent').toBe(false)
  await page.unrouteAll()
  await callService(consultant, '/api/legal/online/consulting/save', { ...reply, content: '再补社保' })
  await box.fill('好')
  await send.click()
  await expect(said.getByText('再补社保')).toBeVisible()
  await page.reload()
  await expect(said.locator('.own')).toHaveCount(8)
})

test('a finished consultation is read-only', async ({ page }) => {
  await signIn(page)
  for (const state of ['roomStatus=2', 'roomStatus=3&lawyered=true']) {
    await page.goto(`${roomPage}&${state}`)
    await expect(page.getByRole('log')).toContainText('明天整理好发给您')
    await expect(page.getByLabel('消息')).toBeHidden()
  }
})

test('the same words are another message, unless they stay in the input without an answer', async ({ page }) => {
  const box = page.getByLabel('消息')
  const said = page.getByRole('log').getByText('好的', { exact: true })
  const send = () => page.getByRole('button', { name: '发送', exact: true }).click()
  /** The message arrives, and then the line is gone. */
  const lose = async (route: Route) => {
    await route.fetch()
    await answer(page, '/api/legal/online/consulting/list', { lost: true, times: 2 })
    await route.abort()
  }
  await signIn(page)
  await page.goto(`${roomPage}&roomStatus=1`)
  for (const [afterError, count] of [
    ['', 1],
    ['', 2],
    ['sent again', 3],
    ['typed again', 5],
  ] as const) {
    await box.fill('好的')
    if (afterError) {
      await page.route('**/consulting/save', lose, { times: 1 })
      await send()
      await expect(page.getByText('网络错误，请重试')).toBeVisible()
      if (afterError === 'typed again') await box.fill('')
      await box.fill('好的')
    }
    await send()
    await waitUntilIdle(page)
    await page.reload()
    await expect(said).toHaveCount(count)
  }
})

test('questions and replies are in the order of the service, also after one got no answer', async ({
  page,
  browser,
}) => {
  const say = async (who: Page, text: string) => {
    await who.getByLabel('消息').fill(text)
    await who.getByRole('button', { name: '发送', exact: true }).click()
  }
  await signIn(page)
  const consultant = await otherPhone(browser, '13800138005')
  for (const phone of [page, consultant]) await phone.goto(`${roomPage}&roomStatus=1`)
  await say(page, '安许证过期了要紧吗？')
  await expect(page.getByText('安许证过期了要紧吗？')).toBeVisible()
  await say(consultant, '要紧，先办延期。')
  await expect(consultant.getByText('要紧，先办延期。')).toBeVisible()
  await answer(page, '/api/legal/online/consulting/save', { lost: true, times: 1 })
  await say(page, '延期要多久？')
  await expect(page.locator('.bubble').last()).toHaveText('要紧，先办延期。')

  await answer(page, '/api/legal/online/consulting/save', { body: { code: 200, data: null }, arrives: true, times: 1 })
  await say(page, '谢谢')
  await waitUntilIdle(page)
  await expect(page.locator('.bubble').last()).toHaveText('谢谢')
  await expect(page.getByLabel('消息'), 'nothing to send again').toHaveValue('')
})
