import type { Page } from '@playwright/test'
import { readFileSync } from 'node:fs'
import { firstAccount } from '../service/accounts'
import { ProjectCenter } from '../src/api/projectCenter'
import {
  chooseFiles,
  answer,
  expect,
  letStaffDecide,
  holdAnswer,
  older,
  refused,
  expireSession,
  signIn,
  test,
} from './kit'

const submit = '/api/api-eng/provider/apply/submit'
const picture = { name: '工地.png', mimeType: 'image/png', buffer: readFileSync('service/files/column-rebar.png') }
const film = { name: '塔吊.mp4', mimeType: 'video/mp4', buffer: readFileSync('service/files/tower-crane.mp4') }
const kept = (originalName: string) => ({ link: expect.any(String), originalName })

const shared = { providerGoodatId: '8,4', providerGoodat: '造价咨询,工程培训,' }
const region = { providerRegionCode: '52,5201,520102', providerRegion: '贵州省-贵阳市-南明区' }

/** The input of each form, and what the service receives. */
const applications = {
  个人: {
    texts: { 联系人: '罗师傅', 联系电话: '0851-85551234' },
    files: {},
    choices: ['服务项目', '项目地区'],
    sent: { providerType: 1, providerName: '罗师傅', userPhone: '0851-85551234' },
  },
  机构: {
    texts: {
      团队姓名: '南明测量队',
      团队负责人: '罗建国',
      负责人身份证号: '520102198001010011',
      团队介绍: '测了十年路',
    },
    files: { 团队宣传照片: picture, '团队宣传视频 (选填)': film, '负责人身份证扫描件 (选填)': picture },
    choices: ['擅长领域', '项目地区'],
    sent: {
      providerType: 2,
      providerName: '南明测量队',
      providerLeader: '罗建国',
      providerIdcard: '520102198001010011',
      privaterIntroduce: '测了十年路',
      providerImage: kept(picture.name),
      privaterVideo: kept(film.name),
      privaterCardImage: [kept(picture.name)],
    },
  },
  企业: {
    texts: { 企业名称: '南明测绘公司', 企业介绍: '测过三十座桥', 简介: '桥梁测量' },
    files: { 封面照片: picture },
    choices: ['业务领域', '所在地区'],
    sent: {
      providerType: 3,
      providerName: '南明测绘公司',
      privaterIntroduce: '测过三十座桥',
      providerBrief: '桥梁测量',
      providerImage: kept(picture.name),
    },
  },
}

async function upload(page: Page, row: string, file: typeof picture) {
  const group = page.getByRole('group', { name: row })
  await chooseFiles(group.getByRole('button', { name: '添加' }), file)
  await expect(group.getByRole('button', { name: '查看' })).toBeVisible()
}

async function choose(page: Page, row: string, ...names: string[]) {
  await page.getByRole('textbox', { name: row }).click()
  const sheet = page.getByRole('dialog', { name: row })
  for (const name of [...names, '确定']) await sheet.getByRole('button', { name, exact: true }).click()
  await expect(sheet).toBeHidden()
}

for (const [role, { texts, files, choices, sent }] of Object.entries(applications))
  test(`a user applies as ${role}, is approved, and bids`, { tag: role === '个人' ? older : [] }, async ({ page }) => {
    const main = page.getByRole('main')
    await signIn(page)
    await page.goto('/#/pages/project/project')
    await main.getByRole('button', { name: '住宅楼土建结算审核' }).click()
    await main.getByRole('button', { name: '我要投标' }).click()
    await expect(page.getByRole('alertdialog')).toContainText('您还未认证服务商，是否前去申请？')
    await page.getByRole('button', { name: '去申请' }).click()

    await main.getByRole('button', { name: role, exact: true }).click()
    for (const [row, text] of Object.entries(texts)) await main.getByLabel(row, { exact: true }).fill(text)
    for (const [row, file] of Object.entries(files)) await upload(page, row, file)
    const [items = '', place = ''] = choices
    await choose(page, items, '工程培训', '造价咨询')
    await choose(page, place, '贵州省', '贵阳市', '南明区')
    const applied: unknown[] = []
    page.on('request', (request) => request.url().endsWith(submit) && applied.push(request.postDataJSON()))
    await main.getByRole('button', { name: '提交' }).dblclick()
    await expect(page.getByText('感谢您申请Kestova服务商，工作人员将尽快与您联系！')).toBeVisible()
    await expect(page).toHaveURL(/ProjectCenter\/index$/)
    expect(applied).toEqual([{ ...sent, ...shared, ...region }])

    await page.goBack()
    await main.getByRole('button', { name: '我要投标' }).click()
    await page.getByRole('button', { name: '去申请' }).click()
    await expect(main.getByText('您的申请正在审核中')).toBeVisible()
    await page.goBack()
    await letStaffDecide(page)
    await main.getByRole('button', { name: '我要投标' }).click()
    await expect(page.getByText('投标成功！')).toBeVisible()
  })

test('who was refused as a provider reads the reason before applying again', async ({ page }) => {
  await signIn(page)
  await answer(page, ProjectCenter.serviceUserInfo, {
    body: { code: 200, data: { id: '1', status: 3, reason: '资料不全' } },
  })
  await page.goto('/#/pages/ProjectCenter/authentication/index')
  await expect(page.getByText('原因：资料不全')).toBeVisible()
})

test('changing the role keeps services and regions, but not the name; errors show one by one, and a failure keeps the input', async ({
  page,
}) => {
  const main = page.getByRole('main')
  const send = async (told: string) => {
    await main.getByRole('button', { name: '提交' }).click()
    await expect(page.getByText(told)).toBeVisible()
  }
  await signIn(page)
  await page.goto('/#/pages/ProjectCenter/authentication/index')
  await send('请输入联系人！')
  await main.getByLabel('联系人').fill('罗师傅')
  await send('请选择服务项目！')
  await choose(page, '服务项目', '工程培训')
  await choose(page, '项目地区')
  await main.getByLabel('联系电话').fill('12345')
  await send('请输入正确的手机格式！')

  await main.getByRole('button', { name: '企业', exact: true }).click()
  await expect(main.getByLabel('业务领域')).toHaveValue('工程培训')
  await expect(main.getByLabel('所在地区')).not.toHaveValue('')
  await expect(main.getByLabel('企业名称')).toHaveValue('')
  await main.getByLabel('企业名称').fill('南明测绘公司')
  await answer(page, '/api/base-api/oss/put-file', { lost: true, times: 1 })
  const group = main.getByRole('group', { name: '封面照片' })
  await chooseFiles(group.getByRole('button', { name: '添加' }), picture)
  await group.getByText('重试').click()
  await expect(group.getByText('重试')).toBeHidden()
  await group.getByRole('button', { name: '删除' }).click()
  await send('请上传封面图片！')

  await main.getByRole('button', { name: '个人', exact: true }).click()
  await main.getByLabel('联系人').fill('罗师傅')
  await main.getByLabel('联系电话').fill('13800138000')
  await answer(page, submit, { ...refused('您的申请正在审核'), times: 1 })
  await send('您的申请正在审核')
  await answer(page, submit, { lost: true, times: 1 })
  await send('网络错误，请重试')
  await expect(main.getByLabel('联系人')).toHaveValue('罗师傅')
  await send('感谢您申请Kestova服务商')
})

test('a provider whose session expired sees their record after signing in again', async ({ page }) => {
  const main = page.getByRole('main')
  await signIn(page, { ...firstAccount, phone: '13800138002' })
  await expireSession(page, '/api/api-eng/provider/detail')
  await page.goto('/#/pages/ProjectCenter/index')
  await main.getByRole('button', { name: '我的' }).click()
  await page.getByRole('button', { name: '去登录' }).click()
  await main.getByLabel('手机号').fill('13800138002')
  await main.getByLabel('密码', { exact: true }).fill(firstAccount.password)
  await main.getByRole('button', { name: '立即登陆' }).click()
  await main.getByRole('button', { name: '服务商资料' }).click()
  await expect(main.getByRole('heading', { name: '杨秀芬 个人' })).toBeVisible()
})

test('providers are searched, filtered and paged, and show their past work', async ({ page }) => {
  const main = page.getByRole('main')
  const list = '/api/api-eng/provider/list'
  const rows = main.getByRole('article')
  await answer(page, list, { lost: true, times: 1 })
  await page.goto('/#/pages/ProjectCenter/index')
  await main.getByRole('button', { name: '服务商', exact: true }).click()
  await main.getByRole('button', { name: '重新加载' }).click()
  await rows.nth(19).scrollIntoViewIfNeeded()
  await expect(rows.nth(29)).toBeAttached()

  const answerFirst = await holdAnswer(page, list)
  await main.getByRole('searchbox').fill('测')
  await main.getByRole('searchbox').fill(' 造 价 ')
  await expect(rows).toHaveCount(2)
  await answerFirst()
  await expect(rows).toHaveCount(2)

  await main.getByRole('button', { name: '项目类型' }).click()
  await main.getByRole('button', { name: '工程财务', exact: true }).click()
  await main.getByRole('button', { name: '代理记账', exact: true }).click()
  await expect(rows).toHaveCount(4)
  await expect(main.getByRole('searchbox')).toHaveValue('')
  await main.getByRole('button', { name: '重置' }).click()
  await main.getByRole('searchbox').fill('黔岫')
  await rows.first().getByRole('button').click()
  await expect(main.getByText('企业简介：幕墙深化设计')).toBeVisible()
  await main.getByRole('button', { name: '查看营业执照' }).click()
  await page.goBack()
  await expect(page).toHaveURL(/otherServiceProviderDetails/)
  await expect(main.getByText('项目经验')).toBeVisible()
})

test('tender notices are filtered and paged, and show their files; trading centres link to their websites', async ({
  page,
}) => {
  const main = page.getByRole('main')
  const list = '/api/project-api/bidding/list'
  const rows = main.getByRole('button').filter({ has: page.getByRole('time') })
  const pick = async (menu: string, entry: string) => {
    await main.getByRole('button', { name: menu, exact: true }).first().click()
    await main.getByRole('button', { name: entry, exact: true }).last().click()
  }
  await answer(page, list, { lost: true, times: 1 })
  await page.goto('/#/pages/ProjectCenter/index')
  await main.getByRole('button', { name: '政府项目' }).click()
  await main.getByRole('button', { name: '重新加载' }).click()
  await rows.nth(19).scrollIntoViewIfNeeded()
  await expect(rows.nth(29)).toBeAttached()

  const answerFirst = await holdAnswer(page, list)
  await pick('公告类型', '废标公告')
  await pick('废标公告', '中标结果')
  const results = rows.filter({ hasText: '中标结果' })
  await expect(results).toHaveCount(9)
  await answerFirst()
  await expect(results).toHaveCount(9)
  const asked = page.waitForRequest((request) => request.url().includes('inTypeName=&source=%'))
  await pick('中标结果', '全部')
  await pick('信息来源', '六盘水交易中心')
  await asked

  await rows.first().click()
  await expect(main.getByRole('heading', { name: '公告内容' })).toBeVisible()
  await main.getByRole('button', { name: '工程量清单' }).click()
  await expect(page.getByRole('dialog').getByRole('cell', { name: '5,382,446.50' })).toBeVisible()
  await page.goBack()
  await expect(page.getByRole('dialog')).toBeHidden()
  await page.goBack()

  await main.getByRole('tab', { name: '全省交易中心' }).click()
  await main.getByRole('button', { name: '遵义交易中心' }).click()
  await expect(page.locator('iframe')).toHaveAttribute('src', 'https://zunyi.trade.example/')
})
