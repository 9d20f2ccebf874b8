import { answer, expect, otherPhone, refused, signIn, test } from './kit'

const centre = '/#/pages/TalentCenter'
const pageOf = (...records: object[]) => ({
  body: { code: 200, success: true, data: { records, total: records.length, pages: 1 } },
})

test('a company marks a received CV, and the applicant sees the mark', async ({ page, browser }) => {
  const main = page.getByRole('main')
  const dialog = page.getByRole('alertdialog')
  const cv = main.getByRole('article').filter({ hasText: '周德明' }).first()
  const choose = cv.getByRole('button', { name: '列为候选人' })
  await signIn(page)
  await page.goto(`${centre}/receivedCV/index`)
  await answer(page, '/api/recruit-api/contact-post/wait', { ...refused('服务维护中'), times: 1 })
  for (const outcome of ['操作失败！', '操作成功！']) {
    await choose.click()
    await dialog.getByRole('button', { name: '确定' }).click()
    await expect(dialog).toContainText(outcome)
    await dialog.getByRole('button', { name: '确定' }).click()
  }
  await expect(cv).toContainText('候选人')
  await expect(choose).toBeDisabled()

  const phone = await otherPhone(browser, '13800138001')
  const application = phone.getByRole('article').filter({ hasText: '土建施工员' })
  await phone.goto(`${centre}/resume/resume`)
  await expect(application).toContainText('候选人')
  await cv.getByRole('button', { name: '标记不合适' }).click()
  await dialog.getByRole('button', { name: '确定' }).click()
  await expect(choose).toBeEnabled()
  await phone.reload()
  await expect(application).toContainText('不合适')
})

test('an almost empty CV is listed, too', async ({ page }) => {
  await answer(
    page,
    '/api/recruit-api/cv/rev-list',
    pageOf({ id: '1', regionValue: '黔西南布依族苗族自治州兴义市', time: '2026-03-01T08:00:00', name: '' }),
  )
  await page.goto(`${centre}/receivedCV/index`)
  const said = /^无无名氏黔西南布依族苗族自治\.\.\. \| N年 \| 未知.*2026-03-01列为/
  await expect(page.getByRole('main').getByRole('article')).toHaveText(said)
})

test("a deleted application disappears from the list, and a post that was taken down doesn't open", async ({
  page,
}) => {
  const main = page.getByRole('main')
  await signIn(page)
  await page.goto(`${centre}/resume/resume`)
  const cvs = main.getByRole('article')
  await expect(cvs).toHaveCount(2)
  await answer(page, '/api/recruit-api/cv/cv-del', { arrives: true, lost: true, times: 1 })
  await cvs.filter({ hasText: '专职安全员' }).getByRole('button', { name: '删除' }).click()
  await page.getByRole('button', { name: '确认' }).click()
  await expect(page.getByText('网络错误，请重试')).toBeVisible()
  await expect(cvs).toHaveCount(1)

  await answer(page, '/api/recruit-api/cv/send-list', pageOf({ id: '1', name: '普工', onOff: 2 }))
  await page.reload()
  await main.getByRole('button', { name: '普工' }).click()
  await expect(page.getByText('该岗位已下架或删除！')).toBeVisible()
})

test('bookmarks open, unless the item was taken down', async ({ page }) => {
  const main = page.getByRole('main')
  await signIn(page)
  await answer(
    page,
    '/api/api-user/collect/manager',
    pageOf(
      { collectType: 1, type: 'recruit', parentId: '7', onOff: 2, postVO: { name: '普工' } },
      { collectType: 2, type: 'talent', parentId: '8', onOff: 1, cvVO: { username: '周德明' }, salaryValue: '面议' },
      { collectType: 3, type: 'hire', parentId: '9', onOff: 2, infoVo: null },
    ),
  )
  await page.goto(`${centre}/myContact/index`)
  await main.getByRole('button', { name: '查看职位详情' }).click()
  await expect(page.getByRole('alertdialog')).toContainText('该内容已下架！')
  await page.getByRole('button', { name: '确定' }).click()
  await expect(main.getByRole('article').filter({ hasText: '周德明个人档案' })).toContainText('面议')
  for (const [button, address] of [
    ['查看人才详情', /recruitment\/detail\?id=8/],
    ['查看招工详情', /recruitDetile\?orderNo=9/],
  ] as const) {
    await main.getByRole('button', { name: button }).click()
    await expect(page).toHaveURL(address)
    await page.goBack()
  }
})

test('a company asks the staff to recruit for it', async ({ page }) => {
  const main = page.getByRole('main')
  const leads: unknown[] = []
  page.on('request', (request) => request.url().includes('business_chance') && leads.push(request.postDataJSON()))
  await page.goto(`${centre}/servicePage/index`)
  await main.getByRole('button', { name: '我要招聘' }).click()
  const send = main.getByRole('button', { name: '提交' })
  const lead = { name: '罗建国', phone: '0851-123456', orgName: '贵阳砺垣', occupation: '钢筋工12人' }
  for (const [label, text, told] of [
    ['姓名', lead.name, '请输入联系电话'],
    ['联系电话', lead.phone, '请输入联系电话'],
    ['联系电话', (lead.phone += '7'), '请输入公司名称'],
    ['公司名称', lead.orgName, '请输入您的招聘需求'],
    ['招聘需求', lead.occupation, '需求提交成功，请耐心等待，我们的后台工作人员会与你联系！'],
  ] as const) {
    await main.getByRole('textbox', { name: label }).fill(text)
    await send.click()
    await expect(page.getByRole('status').getByText(told)).toBeVisible()
  }
  expect(leads).toEqual([{ ...lead, source: '人才中心' }])
  await expect(page).toHaveURL(/servicePage\/index$/)
})
