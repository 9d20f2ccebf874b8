import { expect, test } from 'vitest'
import type { ProjectOrderStatus, ProjectOrderVO } from '@/api/projectOrders'
import { tradingFloorNotices, publisherNotices } from './orderNotices'

const order = (state: ProjectOrderStatus, deliveryCount: number, maxBids = 5) => ({
  baseOrderInfo: { state } as ProjectOrderVO['baseOrderInfo'],
  extendOrderInfo: { auditInfo: '太简单' },
  deliveryCount,
  maxBids,
})

test.each([
  [2, 0, ['暂时无人投标'], ['服务商投标中，请耐心等待']],
  [2, 4, ['目前仅有4人投标'], []],
  [2, 5, ['已凑满5人投标，看看其他需求吧'], ['本需求已凑齐5人投标，请立即选标']],
  [3, 5, [''], [expect.stringContaining('立即选标')]],
  [-2, 0, ['需求已完成'], [expect.stringContaining('可联系平台客服')]],
  [-1, 0, [], ['您的需求未通过审核，请修改后重新提交']],
] as const)(
  'in state %i with %i of 5 bids, the trading floor and the publisher see different notices',
  (state, count, ...lines) => {
    const read = [tradingFloorNotices, publisherNotices].map((notices) =>
      notices(order(state, count)).map(({ text }) => text),
    )
    expect(read).toEqual(lines)
  },
)

test('an order without a limit is never full, and only a rejection has a reason', () => {
  expect(tradingFloorNotices(order(2, 9, Infinity))[0]?.text).toBe('目前仅有9人投标')
  expect([-1, 1].map((state) => publisherNotices(order(state as 1, 0))[0]?.reason)).toEqual(['太简单', undefined])
})
