import { afterEach, expect, test, vi } from 'vitest'
import type { MallOrderVO } from '@/api/mall'
import { secondsLeft } from './secondsLeft'

afterEach(() => void vi.useRealTimers())

test.each<[codes: string, times: object, left: number]>([
  ['0,0,0', { createTime: '2026-03-10 12:00:00' }, 432_000],
  ['0,0,0', { createTime: '2026-03-05 12:00:30' }, 30],
  ['0,0,0', { createTime: '2026-03-05 12:00:00' }, 0],
  ['0,0,0', {}, 432_000],
  ['1,3,3', { createTime: '2026-02-01 12:00:00', agreeGoodsTime: '2026-03-04 12:00:00' }, 86_400],
  ['1,0,0', { createTime: '2026-03-10 12:00:00' }, 0],
])('an order with the codes %s and %o has %i seconds left', (codes, times, left) => {
  vi.useFakeTimers({ now: new Date('2026-03-10T12:00:00+08:00') })
  const [payStatus, orderStatus, logisticsStatus] = codes.split(',').map(Number)
  expect(secondsLeft({ payStatus, orderStatus, logisticsStatus, ...times } as MallOrderVO)).toBe(left)
})
