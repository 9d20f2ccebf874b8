import type { Page } from '@playwright/test'
import { firstAccount } from '../service/accounts'
import { seedId } from '../service/kit'
import { answer, expect, main, pickValues, refused, signIn, tap, test, waitUntilIdle } from './kit'

const back = (page: Page) => page.getByRole('button', { name: '返回' }).last().click()
const overview = '/#/pages/TalentCenter/user/agResume'

test('an almost empty CV shows what it has, and links to every form', async ({ page }) => {
  await signIn(page, { ...firstAccount, phone: '13800138004' })
  await page.goto(overview)
  await expect(main(page).getByRole('heading', { name: '龙志强' })).toBeVisible()
  await expect(main(page).getByText(/^0年工作经验 \| 无 \| \d+岁 \| 贵州省$/)).toBeVisible()
  const forms = {
    编辑基本信息: '姓名',
    编辑求职意向: '期望岗位',
    添加工作经历: '公司名称',
    添加项目业绩: '项目名称',
    添加教育经历: '学校名称',
    添加持有证书: '证书类别',
  }
  for (const [button, field] of Object.entries(forms)) {
    await tap(page, button)
    await expect(main(page).getByLabel(field)).toBeVisible()
    await back(page)
  }
  await tap(page, '编辑个人优势')
  await main(page).getByRole('textbox').fill('手脚快&不怕高#50米')
  await tap(page, '保存')
  await expect(main(page).getByText('手脚快&不怕高#50米')).toBeVisible()
  await tap(page, '预览')
  await expect(main(page).getByText('手脚快&不怕高#50米')).toBeVisible()
  await expect(main(page).getByRole('heading', { name: '工作经历' })).toBeVisible()
  await expect(main(page).getByRole('heading', { name: '项目业绩' })).toHaveCount(0)
})

test("a sent application keeps its content, even if the applicant's file changes", async ({ page }) => {
  const copy = `/#/pages/myResume/talentFilesPreview?id=${seedId('copy 罗建国')}&resume=1`
  await signIn(page)
  await page.goto(overview)
  await main(page).getByRole('button', { name: '毕节垣陌建设有限公司' }).click()
  await main(page).getByLabel('公司名称').fill('垒川市政路桥工程有限公司')
  await tap(page, '保存')
  await expect(main(page).getByRole('button', { name: '垒川市政路桥工程有限公司' })).toBeVisible()

  await page.goto('/#/pages/myResume/talentFilesPreview')
  await expect(main(page).getByRole('heading', { name: '简历详情' })).toBeVisible()
  await expect(main(page).getByText('垒川市政路桥工程有限公司')).toBeVisible()
  await page.goto(copy)
  await expect(main(page).getByText('毕节垣陌建设有限公司')).toBeVisible()
  await expect(main(page).getByText('垒川市政路桥工程有限公司')).toHaveCount(0)
  await expect(main(page).getByText('13800138000')).toBeVisible()

  // Markup is shown as text, and unreadable parts are left out.
  const work = [{ companyName: '某公司', startTime: '2019-03', workContent: '<b>带班</b><img src=x onerror=alert(1)>' }]
  const data = { username: '', userResume02WorkExperienceJson: JSON.stringify(work), userResume02CertJson: '[{' }
  await answer(page, '/api/api-user/resume02/deliver/log', { body: { code: 200, success: true, data } })
  await page.reload()
  await expect(main(page).getByRole('heading', { name: '无名氏' })).toBeVisible()
  await expect(main(page).getByText('带班')).toHaveCSS('font-weight', '700')
  await expect(main(page).locator('[onerror]')).toHaveCount(0)
  await expect(main(page).getByRole('heading', { name: '持有证书' })).toHaveCount(0)
})

test('a recruiter bookmarks, invites and messages somebody', async ({ page }) => {
  const detail = '/api/api-user/resume02/detail'
  const star = main(page).getByRole('button', { name: '收藏' })
  await signIn(page)
  await page.goto('/#/pages/TalentCenter/recruitment/index')
  await answer(page, detail, { lost: true, times: 1 })
  await main(page).getByRole('button', { name: '周德明' }).click()
  await tap(page, '重新加载')
  await expect(main(page).getByText(/139|138\*{4}8001/)).toBeVisible()
  await answer(page, '/api/api-user/collect/manager', { ...refused('服务维护中'), times: 1 })
  await star.click()
  await expect(page.getByText('服务维护中')).toBeVisible()
  await waitUntilIdle(page)
  await expect(star).toHaveAttribute('aria-pressed', 'false')
  await star.click()
  await expect(page.getByText('收藏成功！')).toBeVisible()
  await expect(star).toHaveAttribute('aria-pressed', 'true')

  await tap(page, '面试邀请')
  await expect(page).toHaveURL(/interviewInvitation\?data=/)
  const { data } = Object.fromEntries(new URLSearchParams(new URL(page.url()).hash.split('?')[1]))
  expect(JSON.parse(data!)).toMatchObject({ userName: '周德明', sex: 1 })
  await back(page)
  await tap(page, '立即沟通')
  await expect(page).toHaveURL(new RegExp(`conversationID=C2C${seedId('周德明')}`))
})

test('the older resume keeps its status when the job wishes change, and has its own record', async ({ page }) => {
  await signIn(page)
  await page.goto('/#/pages/myResume/index')
  await pickValues(page, '求职状态', '离职-随时到岗')

  await tap(page, '添加')
  await expect(main(page).getByRole('heading', { name: '编辑求职意向' })).toBeVisible()
  for (const missing of ['请选择企业类别', '请选择期望月薪', '请选择求职岗位', '请选择期望工作地址']) {
    await tap(page, '保存')
    await expect(page.getByText(missing)).toBeVisible()
    if (missing === '请选择企业类别') await pickValues(page, '企业类别', '工程监理')
    if (missing === '请选择期望月薪') await pickValues(page, '期望月薪', '面议')
    if (missing === '请选择求职岗位') await pickValues(page, '求职岗位')
    if (missing === '请选择期望工作地址') await pickValues(page, '期望工作地址', '贵州省')
  }
  await answer(page, '/api/recruit-api/cv/add-wanted', { arrives: true, lost: true, times: 1 })
  await tap(page, '保存')
  await expect(page.getByText('新增成功！')).toBeVisible()
  const wish = main(page).getByRole('button', { name: '工程监理' })
  await expect(wish).toHaveCount(1)
  await expect(wish).toContainText('求职岗位：不限')
  await expect(main(page).getByLabel('求职状态')).toHaveValue('离职-随时到岗')

  await tap(page, '保存')
  await expect(page.getByText('保存成功！')).toBeVisible()
  await tap(page, '预览')
  await expect(main(page).getByText('离职-随时到岗')).toBeVisible()
  await expect(main(page).getByText('工程监理')).toBeVisible()
  await page.goto(overview)
  await expect(main(page).getByText('在职-有机会考虑')).toBeVisible()

  await page.goto('/#/pages/myResume/index')
  await wish.click()
  await expect(main(page).getByLabel('企业类别')).toHaveValue('工程监理')
  await tap(page, '删除')
  await page.getByRole('button', { name: '确定' }).click()
  await expect(page.getByText('删除成功！')).toBeVisible()
  await expect(wish).toHaveCount(0)
})

test('users without an older resume start one with a job wish', async ({ page }) => {
  await signIn(page)
  await answer(page, '/api/recruit-api/cv/read', { ...refused('', 1001), times: 3 })
  await page.goto('/#/pages/myResume/index')
  await expect(main(page).getByText('无名氏')).toBeVisible()
  await tap(page, '预览')
  await expect(main(page).getByText('暂时没有您要的内容')).toBeVisible()
  await page.goBack()
  await tap(page, '添加')
  await pickValues(page, '企业类别', '工程监理')
  for (const row of ['期望月薪', '求职岗位', '期望工作地址']) await pickValues(page, row)
  await answer(page, '/api/recruit-api/cv/add-wanted', { arrives: true, lost: true, times: 1 })
  await tap(page, '保存')
  await expect(page.getByText('新增成功！')).toBeVisible()
  await expect(main(page).getByRole('button', { name: '工程监理' })).toBeVisible()
})

test('the older people search hides details until they are requested', async ({ page }) => {
  await page.goto('/#/pages/personnel/personnel')
  await main(page).getByPlaceholder('请输入意向').fill('塔吊')
  await expect(main(page).getByRole('button', { name: '意向：' })).toHaveCount(2)
  await main(page).getByRole('button', { name: '周**' }).click()
  await expect(page).toHaveURL(/loginRegister$/)

  await signIn(page)
  await page.goto('/')
  await page.goto(`/#/pages/TalentCenter/talent/talentDetail?id=${seedId('周德明')}`)
  await expect(main(page).getByRole('heading', { name: '周**' })).toBeVisible()
  await expect(main(page).getByText('某施工总承包公司').first()).toBeVisible()
  await expect(main(page).getByText('13800138001')).toHaveCount(0)
  await tap(page, '查看联系方式')
  await expect(main(page).getByRole('heading', { name: '周德明' })).toBeVisible()
  await expect(main(page).getByText('13800138001')).toBeVisible()

  await page.goto('/#/pages/TalentCenter/talentCity/index')
  await pickValues(page, '持有证书', '特种作业', '塔吊司机证')
  const person = main(page).getByRole('article').filter({ hasText: '周德明' })
  await expect(main(page).getByRole('article')).toHaveCount(2)
  await person.getByRole('button', { name: '+关注' }).click()
  await expect(person.getByRole('button', { name: '已关注' })).toBeVisible()
})
