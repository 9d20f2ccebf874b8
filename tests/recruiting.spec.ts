import type { Page } from '@playwright/test'
import { answer, expect, keep, refused, signIn, test } from './kit'

/** Signed in as who recruits for a company, on its side of "我的". */
async function recruit(page: Page) {
  await signIn(page)
  await keep(page, { type: 'center' })
  await page.goto('/#/pages/TalentCenter/index')
  await page.getByRole('button', { name: '切换到企业' }).click()
}
const back = (page: Page) => page.getByRole('button', { name: '返回' }).last().click()

test("a company's counts open its people, each kind with its own rows", async ({ page }) => {
  const main = page.getByRole('main')
  await recruit(page)
  await main.getByRole('button', { name: '面试邀请' }).click()
  await expect(main.getByRole('tab', { name: '面试邀请' })).toHaveAttribute('aria-selected', 'true')
  await expect(main.getByRole('button', { name: '陈开林' })).toContainText('已超时')
  // A tab that is chosen while the one before is still on its way shows its own rows.
  await answer(page, '/api/qv-api/talent-center/recruit-get-resume', { late: 600 })
  await main.getByRole('tab', { name: '收到简历' }).click()
  await main.getByRole('tab', { name: '收藏人才' }).click()
  await page.waitForTimeout(800)
  await expect(main.getByText('还没有收藏人才')).toBeVisible()
})

const owned = [
  {
    list: '职位管理',
    change: '/api/recruit-api/post/on-off',
    record: '/api/recruit-api/post/detail',
    row: '土建施工员',
    told: { 停止招聘: '职位已下架', 重新发布: '职位招聘中!' },
  },
  {
    list: '招工管理',
    change: '/api/recruit-api/releaseinfo/releaseManagerEdit',
    record: '/api/recruit-api/releaseinfo/releaseManagerInfo',
    row: '防水工',
    told: { 停止招聘: '已下架!', 重新发布: '招工中!' },
  },
]
for (const { list, change, record, row, told } of owned)
  test(`${list}: the page and the list below follow every step, also one without an answer`, async ({ page }) => {
    const main = page.getByRole('main')
    const step = (name: keyof typeof told) => main.getByRole('button', { name }).click()
    await recruit(page)
    await main.getByRole('button', { name: list }).click()
    await main.getByRole('button', { name: row }).click()
    await answer(page, change, { ...refused('服务维护中'), times: 1 })
    await step('停止招聘')
    await expect(page.getByText('服务维护中')).toBeVisible()
    await expect(main.getByText(told.重新发布)).toBeVisible()
    await answer(page, change, { lost: true, arrives: true, times: 1 })
    await step('停止招聘')
    await expect(main.getByText(told.停止招聘)).toBeVisible()
    // Of a record that did not come again nobody knows which step is next.
    await answer(page, record, { lost: true, times: 1 })
    await step('重新发布')
    await expect(main.getByRole('button', { name: '重新发布' })).toHaveCount(0)
    await main.getByRole('button', { name: '重新加载' }).click()
    await expect(main.getByText(told.重新发布)).toBeVisible()
    await step('停止招聘')
    await expect(main.getByText(told.停止招聘)).toBeVisible()
    await back(page)
    await expect(main.getByRole('button', { name: row })).toContainText('已关闭')
  })
