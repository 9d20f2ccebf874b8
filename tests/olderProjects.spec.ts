import { seedId } from '../service/kit'
import {
  chooseFiles,
  answer,
  expect,
  letStaffDecide,
  nextExternalUrl,
  otherPhone,
  returnToApp,
  waitUntilIdle,
  signIn,
  test,
  holdAnswer,
  holdRequest,
  pickValues,
} from './kit'

const area = '/#/pages/ProjectCenter'
const provider = '13800138001'

test('a rejected order is edited, receives bids and is awarded', async ({ page, browser }) => {
  const main = page.getByRole('main')
  const orderNo = seedId('order refused 罗建国')
  const publishers = `${area}/demandSideDetails/demandSideDetails?orderNo=${orderNo}`
  await signIn(page)
  await page.goto(publishers)
  await expect(main.getByText('未通过原因：描述太简单')).toBeVisible()
  await main.getByRole('button', { name: '修改需求' }).click()
  await expect(main.getByRole('button', { name: '资料代理' })).toHaveAttribute('aria-pressed', 'true')
  await main.getByLabel('项目预算').fill('')
  await expect(page.getByText('请输入正整数')).toBeVisible()
  await main.getByLabel('项目预算').fill('0')
  await main.getByLabel('需求描述').fill('四层商业街的施工组织设计，两周内完成')
  await expect(main.getByLabel('项目预算')).toHaveValue('')
  await main.getByLabel('项目预算').fill('0.5')
  await main.getByRole('button', { name: '删除winter-concrete.pdf' }).click()
  await answer(page, '/api/projectapi/project/order/orderStateTo1Again', { lost: true, arrives: true, times: 1 })
  await main.getByRole('button', { name: '提交' }).click()
  await expect(page.getByText('通过平台审核，即可公开征集投标')).toBeVisible()
  await expect(main.getByText('四层商业街的施工组织设计'), 'the order in its current state').toBeVisible()
  await expect(main.getByText('未通过原因')).toHaveCount(0)

  const other = await otherPhone(browser, provider)
  const theirs = other.getByRole('main')
  await letStaffDecide(page)
  await other.goto(`${area}/tradingFloorDetails/tradingFloorDetails?orderNo=${orderNo}`)
  await theirs.getByRole('button', { name: '立即投标' }).click()
  await theirs.getByRole('button', { name: '提交' }).click()
  await expect(other.getByText('请输入需求描述')).toBeVisible()
  await theirs.getByLabel('投标理由').fill('做过三条商业街')
  await theirs.getByRole('button', { name: '提交' }).dblclick()
  await expect(other.getByText('投标成功，请耐心等待买方选标')).toBeVisible()
  await expect(theirs.getByText('我的投标')).toBeVisible()

  await letStaffDecide(page)
  await page.goto(publishers)
  await page.reload()
  await expect(main.getByText('做过三条商业街')).toBeVisible()
  await expect(main.getByText('￥0.5')).toBeVisible()
  await answer(page, '/api/projectapi/project/order/chooseMyDeliveryOrderByOrderNo', {
    lost: true,
    arrives: true,
    times: 1,
  })
  await main.getByRole('button', { name: '选TA中标' }).click()
  await page.getByRole('button', { name: '确定' }).click()
  await expect(page.getByText('选标成功')).toBeVisible()
  await expect(main.getByText('投标列表')).toHaveCount(0)

  await page.goto(publishers.replace(orderNo, seedId('order lost 罗建国')))
  await expect(main.getByRole('button', { name: '联系对方' })).toBeVisible()
  const called = nextExternalUrl(page)
  await main.getByRole('button', { name: '联系对方' }).click()
  expect(await called, 'the second of three bidders has won').toBe('tel:13800138002')
})

test('a rejected bid keeps its text and files, and is sent for the same order', async ({ page }) => {
  const main = page.getByRole('main')
  await signIn(page)
  await page.goto(`${area}/myBidContentDetail/myBidContentDetail?orderNo=${seedId('order returned 周德明')}`)
  await expect(main.getByText('您的投标未通过审核，请修改后重新提交')).toBeVisible()
  await main.getByRole('button', { name: '修改投标' }).click()
  await expect(main.getByLabel('投标理由')).toBeVisible()
  await page.reload()
  await expect(main.getByLabel('投标理由')).toHaveValue(/在贵阳做过三个同类项目/)
  await expect(main.getByText('labour-con...docx')).toBeVisible()
  const arrive = await holdAnswer(page, /put-file$/)
  await chooseFiles(main.getByRole('button', { name: '上传附件' }), 'public/static/avatar.png')
  await main.getByRole('button', { name: '提交' }).click()
  await arrive()
  await answer(page, '/api/api-project-new/bid', { lost: true, times: 1 })
  await main.getByRole('button', { name: '提交' }).click()
  await expect(page.getByText('网络错误，请重试')).toBeVisible()
  const sent = page.waitForRequest('**/api/api-project-new/bid')
  await main.getByRole('button', { name: '提交' }).click()
  const { docUrl } = (await sent).postDataJSON()
  expect(JSON.parse(docUrl).map(({ name }: { name: string }) => name)).toEqual(['labour-contract.docx', 'avatar.png'])
  await expect(page.getByText('投标成功')).toBeVisible()
  await expect(main.getByText('我的投标')).toBeVisible()
})

test('a draft is published as a project; one that failed to load is never published as new', async ({ page }) => {
  const main = page.getByRole('main')
  await signIn(page)
  await answer(page, '/api/projectapi/project/order/queryMyOrderByOrderNo', { lost: true, times: 1 })
  await page.goto(`${area}/postDemand/index?orderNo=${seedId('order refused 罗建国')}`)
  await expect(main.getByRole('button', { name: '重新加载' })).toBeVisible()
  await expect(main.getByRole('button', { name: '提交' })).toHaveCount(0)

  await page.goto(`${area}/postDemand/index`)
  await main.getByRole('button', { name: '工程设计' }).click()
  await main.getByLabel('项目预算').fill('12.34')
  await main.getByLabel('需求描述').fill('太短')
  await main.getByRole('button', { name: '提交' }).click()
  await expect(page.getByText('请选择服务地区省')).toBeVisible()
  await pickValues(page, '服务地区', '贵州省', '遵义市')
  await main.getByRole('button', { name: '提交' }).click()
  await expect(page.getByText('长度在10到500个字符')).toBeVisible()
  await main.getByLabel('需求描述').fill('两栋标准厂房的方案设计')
  const needs = '/api/api-project-new/publish/needs'
  const bodies: unknown[] = []
  page.on('request', (request) => request.url().endsWith(needs) && bodies.push(request.postDataJSON()))
  // The gateway times out while the service is still working. The result is only known later.
  const arrive = await holdRequest(page, needs)
  await main.getByRole('button', { name: '提交' }).click()
  await expect(page.getByText('系统错误！')).toBeVisible()
  await waitUntilIdle(page)
  await main.getByRole('button', { name: '提交' }).click()
  await expect(page.getByText('上一份可能已经')).toBeVisible()
  await page.getByRole('button', { name: '不用了' }).click()
  await arrive()
  await main.getByRole('button', { name: '提交' }).click()
  await expect(page).toHaveURL(/demandDetails/)
  await expect(main.getByText('两栋标准厂房的方案设计')).toBeVisible()
  expect(bodies, 'sent once').toMatchObject([
    { budgetMoney: '12.34', provinceCode: '52', cityCode: '5203', endTime: expect.stringMatching(/23:59:59$/) },
  ])
})

test('a user becomes a certified provider, step by step', async ({ page }) => {
  const main = page.getByRole('main')
  const wizard = '/#/pages/serviceProviderCertification/index'
  await signIn(page)
  await page.goto(wizard)
  await main.getByRole('button', { name: '提交' }).click()
  await expect(page.getByText('请输入姓名')).toBeVisible()
  await main.getByLabel('真实姓名').fill('罗建国')
  await main.getByLabel('身份证号').fill('52010219880312001X')
  for (const side of ['身份证正面', '身份证反面']) {
    await chooseFiles(
      main.getByRole('group', { name: side }).getByRole('button', { name: '添加图片' }),
      'public/static/avatar.png',
    )
    await expect(main.getByRole('group', { name: side }).getByRole('button', { name: '查看图片' })).toBeVisible()
  }
  await waitUntilIdle(page)
  await main.getByRole('button', { name: '提交' }).click()
  await expect(page.getByText('基本信息提交成功！')).toBeVisible()
  await main.getByRole('button', { name: '回到首页' }).click()
  await expect(page, 'nothing is lost').toHaveURL(/home\/home$/)
  await page.goto(wizard)

  await main.getByLabel('个人简介').click()
  await expect(main.getByLabel('最多只能输入500字')).toBeVisible()
  await page.reload()
  await main.getByLabel('最多只能输入500字').fill('做过三所医院的结算')
  await main.getByRole('button', { name: '保存' }).click()
  await main.getByRole('button', { name: '造价咨询' }).click()
  await main.getByRole('button', { name: '工程培训' }).click()
  await pickValues(page, '现居地址', '贵州省', '遵义市')
  await main.getByLabel('一句话介绍自己').fill('驳回：试一试')
  await expect(main.getByText('做过三所医院的结算')).toBeVisible()
  await answer(page, '/api/api-base/role/service', { lost: true, arrives: true, times: 1 })
  await main.getByRole('button', { name: '提交' }).click()
  await expect(main.getByText('我们将尽快完成审核，请耐心等待…')).toBeVisible()

  await letStaffDecide(page)
  await page.clock.install()
  await returnToApp(page, '01:00:00')
  await expect(main.getByText('原因：资料不完整')).toBeVisible()
  await main.getByRole('button', { name: '修改角色信息' }).click()
  await expect(main.getByRole('button', { name: '重新提交' })).toBeVisible()
  await expect(main.getByText('做过三所医院的结算')).toBeVisible()
  await main.getByText('基本信息').click()
  await expect(main.getByText('52010219880312001X')).toBeVisible()
  await expect(main.getByRole('button', { name: '已认证' })).toBeDisabled()
})
