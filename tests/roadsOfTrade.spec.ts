import type { Page } from '@playwright/test'
import { firstAccount } from '../service/accounts'
import {
  answer,
  chooseTraining,
  expect,
  pay,
  setPayPassword,
  signIn,
  test,
  typePayPassword,
  waitUntilIdle,
} from './kit'

const buyer = { ...firstAccount, phone: '13800138001' }

const main = (page: Page) => page.locator('main:not([inert])')
const enter = (page: Page, area: string) =>
  page.getByRole('navigation', { name: '服务' }).getByRole('link', { name: area }).click()
async function tap(page: Page, ...names: (string | RegExp)[]) {
  for (const name of names) await main(page).getByRole('button', { name }).first().click()
}
const entry = (page: Page, text: string) => main(page).getByRole('article').filter({ hasText: text })

/** Ends on the page of recharges. */
async function recharge(page: Page) {
  await expect(page).toHaveURL(/wallet\/recharge$/)
  await tap(page, '200元')
  await main(page).getByText('微信').click()
  await tap(page, '充值 ￥200')
  await page.getByRole('button', { name: '成功', exact: true }).click()
  await expect(page).toHaveURL(/wallet\/history$/)
}

/** For each product: how to get there from home, and what the page shows after paying. */
const purchases: Record<string, [choose: (page: Page) => Promise<void>, bought: (page: Page) => Promise<void>]> = {
  塔式起重机安装拆卸方案: [
    async (page) => {
      await enter(page, '技术中心')
      await main(page).getByPlaceholder('请输入文本').fill('塔式')
      await main(page).getByText('搜索', { exact: true }).click()
      await expect(main(page).getByRole('article')).toHaveCount(3)
      await entry(page, '安装拆卸方案').getByRole('button', { name: '购买' }).click()
    },
    async (page) => {
      await expect(entry(page, '安装拆卸方案').getByRole('button', { name: '下载', exact: true })).toBeVisible()
      await expect(main(page).getByPlaceholder('请输入文本')).toHaveValue('塔式')
      await expect(main(page).getByRole('article')).toHaveCount(3)
    },
  ],
  '法规数字考点：日期、比例、年限一次记清 / 平法识图': [
    async (page) => {
      await enter(page, '考试培训')
      await tap(page, /法规数字考点/, '立即报名', '选择报名课程', '八大员', /平法识图/, '选好了', '提交订单')
    },
    async (page) => {
      await expect(main(page).getByRole('heading', { name: '法规数字考点' })).toBeVisible()
      await expect(main(page).getByRole('button', { name: '立即报名' })).toHaveCount(0)
    },
  ],
  钢结构安装的测量与校正: [
    async (page) => {
      await enter(page, '考试培训')
      await tap(page, /^课程$/)
      await entry(page, '钢结构安装').getByRole('button', { name: '预约' }).click()
    },
    async (page) => {
      await waitUntilIdle(page)
      await entry(page, '钢结构安装').getByRole('button', { name: '预约' }).click()
      await expect(page.getByRole('heading', { name: '预约成功' })).toBeVisible()
    },
  ],
  网络计划计算表: [
    async (page) => {
      await enter(page, '考试培训')
      await tap(page, /^课程$/, '资料库')
      await entry(page, '建筑实务案例突破').getByRole('button', { name: '展开' }).click()
      await entry(page, '网络计划计算表').getByRole('button', { name: '￥9.90' }).click()
    },
    (page) => expect(entry(page, '网络计划计算表').getByRole('button', { name: '免费' })).toBeVisible(),
  ],
}
for (const [title, [choose, bought]] of Object.entries(purchases))
  test(`users with too little money recharge, and return to pay for ${title}`, async ({ page }) => {
    await signIn(page, buyer)
    await chooseTraining(page)
    await page.goto('/')
    await setPayPassword(page, buyer)
    await choose(page)
    const sheet = page.getByRole('dialog', { name: '订单支付' })
    await sheet.getByRole('button', { name: '钱包余额不足，请充值' }).click()
    await recharge(page)
    await tap(page, '返回')
    await expect(sheet).toContainText(title)
    await pay(page)
    await expect(page.getByText('支付成功')).toBeVisible()
    await bought(page)
  })

test("users with too little money at the mall's cashier recharge, and pay the same order", async ({ page }) => {
  await signIn(page, buyer)
  await page.goto('/')
  await enter(page, '建筑商城')
  await tap(page, /V 型透气/)
  await tap(page, '立即购买')
  const sheet = page.getByRole('dialog', { name: '选择规格' })
  await sheet.getByRole('button', { name: '白色' }).click()
  await sheet.getByRole('button', { name: '增加' }).click()
  await sheet.getByRole('button', { name: '确定' }).click()
  await tap(page, '提交订单')
  await main(page).getByText('余额支付').click()
  await setPayPassword(page, buyer)
  await tap(page, '余额支付￥44.40')
  await typePayPassword(page)
  await page.getByRole('button', { name: '立即充值' }).click()
  await tap(page, '充值')
  await recharge(page)
  await tap(page, '返回')
  await expect(main(page).getByText('200.00')).toBeVisible()
  await tap(page, '返回', '余额支付￥44.40')
  await typePayPassword(page)
  await expect(main(page).getByText('支付金额：￥44.40')).toBeVisible()
})

test("returning before a recharge is credited doesn't ask to recharge again", async ({ page }) => {
  await signIn(page, buyer)
  await page.goto('/')
  await enter(page, '财税服务')
  await tap(page, '财税范本')
  await entry(page, '农民工工资专户台账').getByRole('button', { name: '购买' }).click()
  const tooLow = page.getByRole('button', { name: '钱包余额不足，请充值' })
  await tooLow.click()
  await recharge(page)
  // When the sheet shows again it still gets the old balance, and then no answer.
  await answer(page, '/api/base/manager/money/detail', { lost: true, times: 1 })
  await answer(page, '/api/base/manager/money/detail', { body: { code: 200, data: { total: 0, pwd: true } }, times: 1 })
  await tap(page, '返回')
  await tooLow.click()
  await expect(page.getByText('网络错误，请重试')).toBeVisible()
  await tooLow.click()
  await expect(page.getByRole('dialog', { name: '订单支付' })).toContainText('余额 200.00')
  await expect(page.getByRole('button', { name: '立即支付' })).toBeVisible()
})

test('a visitor messages an employer, can always go back, and finds the chat in the list', async ({ page }) => {
  const offer = (title: string) => expect(main(page).getByRole('heading', { name: title, level: 1 })).toBeVisible()
  async function write(title: string, name: string, text: string) {
    await offer(title)
    await tap(page, '立即沟通')
    await expect(main(page).getByRole('heading', { name })).toBeVisible()
    await main(page).getByLabel('消息').fill(text)
    await tap(page, '发送')
    await expect(main(page).getByRole('log')).toContainText(text)
    await tap(page, '返回')
    await offer(title)
  }
  await page.goto('/')
  await enter(page, '找人才')
  await tap(page, '土建结算审核工程师', '立即沟通')
  await main(page).getByLabel('手机号').fill(buyer.phone)
  await main(page).getByLabel('密码', { exact: true }).fill(buyer.password)
  await tap(page, '立即登陆')
  await write('土建结算审核工程师', '杨秀芬', '您好，还招人吗？')

  await tap(page, '返回', '建筑招工', '钢筋工')
  await write('钢筋工', '龙志强', '明天能到工地')
  await tap(page, '返回', '塔吊司机', '立即沟通')
  await expect(page.getByText('不能和自己聊天')).toBeVisible()

  await tap(page, '返回', '返回', '消息')
  await expect(main(page).getByRole('button', { name: '杨秀芬' })).toContainText('您好，还招人吗？')
  await tap(page, '龙志强')
  await expect(main(page).getByRole('log')).toContainText('明天能到工地')
  await tap(page, '返回')
  await expect(main(page).getByRole('heading', { name: '会话列表' })).toBeVisible()
  await tap(page, '返回')
  await expect(main(page).getByRole('heading', { name: '人才中心' })).toBeVisible()
  await tap(page, '返回')
  await expect(page).toHaveURL(/home\/home$/)
})
