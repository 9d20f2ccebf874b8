import type { Page } from '@playwright/test'
import { seedId } from '../service/kit.ts'
import { thisYear } from '../src/utils/chinaTime'
import { answer, expect, otherPhone, refused, signIn, test } from './kit'

const wu = '13800138003'
const show = (tab: string) => `/#/pages/WorkplaceShow/index?type=${tab}`
const post = (page: Page, text: string) => page.getByRole('article').filter({ hasText: text })

test('a private circle is founded, lets somebody in, and is disbanded', async ({ page, browser }) => {
  await signIn(page)
  await page.goto(show('圈子'))
  await page.getByRole('button', { name: '创建圈子' }).click()
  const create = page.getByRole('button', { name: '立即创建' })
  await create.click()
  await expect(page.getByText('圈子名称不能为空!')).toBeVisible()
  await page.getByLabel('圈子名称').fill('夜班测量')
  await page.getByRole('main').getByLabel('隐私设置').click()
  await page.getByRole('button', { name: '私密' }).click()
  // The answer is lost, the circle is there: a second try founds no other.
  await answer(page, '/api/api-career/show/circle', { lost: true, arrives: true, times: 1 })
  await create.click()
  await expect(page.getByText('网络错误，请重试')).toBeVisible()
  await create.click()
  await expect(post(page, '夜班测量')).toHaveCount(1)
  await expect(post(page, '夜班测量')).toContainText('我创建的')

  const other = await otherPhone(browser, wu)
  await other.goto(show('圈子'))
  const asked: string[] = []
  other.on('request', (request) => request.url().endsWith('/member/save') && asked.push(request.url()))
  await answer(other, '/api/api-career/show/circle', { late: 1000 })
  const join = post(other, '夜班测量').locator('.circle-join')
  await join.click()
  await expect(other.getByText('加入申请已提交！')).toBeVisible()
  await join.click({ force: true })
  await expect(post(other, '夜班测量')).toContainText('已申请')
  expect(asked).toHaveLength(1)
  await expect(post(other, '夜班测量').getByRole('button')).toBeDisabled()

  await page.getByRole('tab', { name: '申请记录' }).click()
  await post(page, '夜班测量').getByRole('button', { name: '同意' }).click()
  await expect(page.getByText('已同意申请！')).toBeVisible()
  await expect(post(page, '夜班测量')).toBeHidden()

  await other.getByRole('tab', { name: '加入的圈子' }).click()
  await post(other, '夜班测量').getByRole('button').click()
  await other.getByRole('button', { name: '退出圈子' }).click()
  await other.getByRole('button', { name: '取消' }).click()
  await expect(other.getByText('已取消！')).toBeVisible()
  await other.getByRole('button', { name: '退出圈子' }).click()
  await other.getByRole('button', { name: '确定' }).click()
  await expect(other.getByText('退出成功！')).toBeVisible()
  await expect(post(other, '夜班测量')).toBeHidden()

  await page.getByRole('tab', { name: '创建的圈子' }).click()
  await post(page, '夜班测量').getByRole('button').click()
  await page.getByRole('button', { name: '编辑圈子' }).click()
  await expect(page.getByLabel('圈子名称')).toHaveValue('夜班测量')
  // The circle is gone, its answer too: the second try finds that out.
  await answer(page, '/api/api-career/show/circle/remove', { lost: true, arrives: true, times: 1 })
  const disband = async () => {
    await page.getByRole('button', { name: '解散圈子' }).click()
    await page.getByRole('button', { name: '确定' }).click()
  }
  await disband()
  await expect(page.getByText('网络错误，请重试')).toBeVisible()
  await disband()
  await expect(page.getByRole('tab', { name: '创建的圈子' })).toBeVisible()
  await expect(post(page, '夜班测量')).toBeHidden()
})

test('members who were chosen and then hidden by a search go with the new circle', async ({ page }) => {
  await signIn(page)
  const records = ['吴小梅', '周德明', '杨秀芬'].map((userName) => ({ userId: seedId(userName), userName }))
  const fans = { code: 200, data: { records: [...records, { userId: seedId('罗建国'), userName: '罗建国' }] } }
  await answer(page, '/api/career/show/activityUserLog/list/fans', { body: fans })
  await page.goto('/#/pages/WorkplaceShow/circleMember/addCircle')
  await page.getByLabel('圈子名称').fill('早班')
  await page.getByRole('main').getByLabel('圈子成员').click()
  await expect(page.getByRole('checkbox')).toHaveCount(3)
  await page.getByRole('checkbox', { name: '周德明' }).click()
  await page.getByRole('checkbox', { name: '吴小梅' }).click()
  await page.getByRole('searchbox').fill('杨')
  await expect(page.getByRole('checkbox')).toHaveCount(1)
  await page.getByRole('button', { name: '完成' }).click()
  await expect(page.getByRole('main').getByLabel('圈子成员')).toHaveValue('2人')
  const sent = page.waitForRequest((request) => request.method() === 'POST' && request.url().endsWith('/show/circle'))
  await page.getByRole('button', { name: '立即创建' }).click()
  const userIds = [seedId('吴小梅'), seedId('周德明')]
  expect((await sent).postDataJSON()).toMatchObject({ name: '早班', examined: 1, userIds })
})

test('an administrator removes a post and its author, and only in the own circle', async ({ page }) => {
  await signIn(page)
  await page.goto(`/#/pages/WorkplaceShow/my/circleDetails?circleId=${seedId('circle 0')}`)
  await expect(page.getByText('3人')).toBeVisible()
  const theirs = post(page, '吴小梅')
  const lists: string[] = []
  page.on('request', (request) => request.url().includes('/content/list') && lists.push(request.url()))
  await answer(page, '/api/api-career/show/circle/content/like', { ...refused('点赞失败'), times: 1 })
  await theirs.getByRole('button', { name: '个赞' }).click()
  await expect(page.getByText('点赞失败')).toBeVisible()
  expect(lists).toEqual([])
  await answer(page, '/api/api-career/show/circle/member/del', { ...refused('请稍后再试'), times: 1 })
  await theirs.getByRole('button', { name: '管理动态' }).click()
  await page.getByRole('button', { name: '踢出成员' }).click()
  await expect(page.getByText('请稍后再试')).toBeVisible()
  await page.getByRole('button', { name: '踢出成员' }).click()
  await expect(page.getByText('已将该成员踢出！')).toBeVisible()
  await theirs.getByRole('button', { name: '管理动态' }).click()
  await page.getByRole('button', { name: '删除' }).click()
  await expect(theirs).toBeHidden()

  await page.goto(`/#/pages/WorkplaceShow/my/circleDetails?circleId=${seedId('circle 1')}`)
  await expect(post(page, '罗建国').getByRole('button', { name: '管理动态' })).toBeVisible()
  await expect(post(page, '龙志强').getByRole('button', { name: '管理动态' })).toBeHidden()
})

test('a person is followed on their page, and stands in the list of those whom one follows', async ({ page }) => {
  await signIn(page)
  await page.goto(`/#/pages/TalentCenter/user/details?id=${seedId('周德明')}`)
  const main = page.getByRole('main')
  await expect(main).toContainText(`塔吊司机-${thisYear() - 2011}年经验-贵州省贵阳市`)
  await expect(page.getByRole('tab', { name: '评论' })).toBeHidden()
  await page.getByRole('button', { name: '+关注' }).click()
  await expect(page.getByRole('button', { name: '已关注' })).toBeVisible()
  await expect(main).toContainText('关注TA2')

  await page.goto('/#/pages/TalentCenter/user/myFollow')
  await post(page, '周德明').getByRole('button', { name: '已关注' }).click()
  await expect(post(page, '周德明')).toBeHidden()
  await page.getByRole('tab', { name: '关注我' }).click()
  await expect(post(page, '吴小梅')).toBeVisible()
})

test('a certificate is chosen from its tree or taken away; one whose tree did not come stays', async ({ page }) => {
  await signIn(page)
  await answer(page, '/api/base-api/dict-biz/dictionary-tree', refused('系统错误'))
  await page.goto(show('我的'))
  await page.getByRole('button', { name: '编辑个人信息' }).click()
  const row = page.getByRole('textbox', { name: '持有证书' })
  const sheet = page.getByRole('dialog', { name: '持有证书' })
  await row.click()
  await sheet.getByRole('button', { name: '取消' }).click()
  await expect(row).toHaveValue('一级建造师')
  await page.unrouteAll()

  await row.click()
  await sheet.locator('[aria-expanded]').first().click()
  const leaf = sheet.locator('[aria-pressed]').first()
  const name = (await leaf.textContent())!.trim()
  await leaf.click()
  await sheet.getByRole('button', { name: '确认' }).click()
  await expect(row).toHaveValue(new RegExp(`/${name}$`))
  await row.click()
  await sheet.getByRole('button', { name: '取消' }).click()
  await expect(row).toHaveValue('')
  await page.getByRole('button', { name: '保存' }).click()
  await expect(page.getByText('职称：高级工程师')).toBeVisible()
  await expect(page.getByText('持有证书：')).toBeHidden()
})
