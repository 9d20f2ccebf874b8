// @vitest-environment node
import { expect, test, vi } from 'vitest'
import { ProjectCenter } from '../../../src/api/projectCenter.ts'
import { seedId } from '../../kit.ts'
import { testPhone } from '../../testPhone.ts'

const phone = testPhone()
const [publisher, provider] = ['13800138000', '13800138001']
const ok = { code: 200 }
/**
 * Matches the status code only, so the refusals below may have different messages.
 */
const refused = { code: 400 }

test('a refused order is sent again, bid on and given away, each by whom it concerns', async () => {
  // Must come before the first request that starts a staff review: the reviews are then held back
  // until `runAllTimers`, which lets the test look at the state in between.
  vi.useFakeTimers()
  // The text has to match the one the seeds are made from, stage name and publisher included, or
  // the number belongs to no order.
  const orderNo = seedId('order refused 罗建国')
  const { data: types } = await phone.get(ProjectCenter.getAttr)
  const place = { provinceCode: '52', cityCode: '5201' }
  const work = { introduce: '两百米临时围挡的设计', budgetMoney: '3000', storeSysConfigId: types[4]!.id }
  const body = { ...work, ...place, endTime: '2099-01-01 23:59:59', orderNo }
  await phone.signIn(provider)
  // The same body is sent by both accounts, so only the ownership of the order can make the
  // difference.
  expect(await phone.post(ProjectCenter.updateOrder, body)).toMatchObject(refused)
  await phone.signIn(publisher)
  expect(await phone.post(ProjectCenter.updateOrder, body)).toMatchObject(ok)
  vi.runAllTimers()
  expect((await phone.post(ProjectCenter.queryMyOrderByOrderNo, { orderNo })).data).toMatchObject({
    baseOrderInfo: { state: 2, type: types[4]!.value },
    deliveryCount: 0,
  })

  await phone.signIn(provider)
  // A text that begins with 驳回 makes the staff review reject the bid, as the state -1 below shows.
  const bid = { parentId: orderNo, introduce: '驳回：没有写清楚' }
  expect(await phone.post(ProjectCenter.projectBid, bid)).toMatchObject(ok)
  // The first bid is still waiting in state 1, and only a rejected bid may be replaced.
  expect(await phone.post(ProjectCenter.projectBid, bid)).toMatchObject(refused)
  vi.runAllTimers()
  // The order's number is enough here, because the bid is looked up by the signed-in caller.
  const { baseOrderDeliveryInfo } = (await phone.post(ProjectCenter.getBidInfo, { orderNo })).data
  expect(baseOrderDeliveryInfo.state).toBe(-1)
  // This time the parent is the number of the rejected bid, not of the order. The new bid takes
  // that number over, which is why `choice` can use it below.
  const again = { parentId: baseOrderDeliveryInfo.orderNo, introduce: '做过三个同类项目' }
  expect(await phone.post(ProjectCenter.projectBid, again)).toMatchObject(ok)
  vi.runAllTimers()

  await phone.signIn(publisher)
  const choice = { orderNo: baseOrderDeliveryInfo.orderNo }
  expect(await phone.post(ProjectCenter.selectBid, choice)).toMatchObject(ok)
  // The first choice has put the order in state 4, where no bid can be chosen any more.
  expect(await phone.post(ProjectCenter.selectBid, choice)).toMatchObject(refused)
})

test('a need goes from its bid over the agreement and paid phases to its score', async () => {
  const id = seedId('need waiting 罗建国')
  const detail = async () => (await phone.get(ProjectCenter.needsDetail, { id })).data
  await phone.signIn(publisher)
  const bid = (await detail()).bids!.find(({ userId }) => userId === seedId('周德明'))!
  expect(await phone.post(ProjectCenter.projectBidUpdate, { id: bid.id })).toMatchObject(ok)
  // Two phases of 1500 each make up the 3000 that the need shows as `payMoney` at the end.
  const stageAddDtos = ['初稿', '成果'].map((stage) => ({ stage, introduce: stage, payMoney: '1500', manHour: '5' }))
  const agreement = { parentId: id, introduce: '设计', startTime: '2026-05-01', endTime: '2026-06-01', stageAddDtos }
  const { data: made } = await phone.post(ProjectCenter.projectAgreement, agreement)

  await phone.signIn(provider)
  const signed = { id: made.id, agreementStatus: 2 }
  expect(await phone.post(ProjectCenter.projectAgreementStatus, signed)).toMatchObject(ok)
  // The agreement can be answered once; the same answer sent again is refused.
  expect(await phone.post(ProjectCenter.projectAgreementStatus, signed)).toMatchObject(refused)
  const { stages } = (await phone.get(ProjectCenter.projectAgreementDetails, { id: made.id })).data
  for (const { id: stageId } of stages!) {
    const ask = { stageId, docUrl: '[]', docUrlRole: '[]' }
    // The loop ends with the publisher signed in, so the provider has to sign in again for the
    // second phase.
    await phone.signIn(provider)
    const { data: check } = await phone.post(ProjectCenter.projectCheck, ask)
    // Asking twice for the same phase gives back the request that is already there, not a second
    // one.
    expect((await phone.post(ProjectCenter.projectCheck, ask)).data, 'one request').toEqual(check)
    const accepted = { id: check.id, checkStatus: 1 }
    // The provider can't accept the work that they handed in; only the publisher's answer counts,
    // and only once.
    expect(await phone.post(ProjectCenter.projectCheckStatus, accepted)).toMatchObject(refused)
    await phone.signIn(publisher)
    expect(await phone.post(ProjectCenter.projectCheckStatus, accepted)).toMatchObject(ok)
    expect(await phone.post(ProjectCenter.projectCheckStatus, accepted)).toMatchObject(refused)
  }
  // Status 5 is expected only after both phases have been accepted. The score then moves the need
  // to 6.
  expect(await detail()).toMatchObject({ needsStatus: 5, bid: { payMoney: 3000 } })
  await phone.post(ProjectCenter.projectScore, { score: 10, needsId: id })
  expect((await detail()).needsStatus).toBe(6)
})
