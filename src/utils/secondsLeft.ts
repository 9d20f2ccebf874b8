import type { MallOrderVO } from '../api/mall.ts'
import { stateOf } from '../api/mallOrders.ts'
import { readTime, serviceNow } from './chinaTime.ts'

/** Whole seconds in which the buyer can still pay, or send the goods back; 0 when the time is over, or there is none. */
export function secondsLeft(order: MallOrderVO) {
  const { limit } = stateOf(order)
  if (!limit) return 0
  const [from, seconds] = limit
  const start = readTime(order[from]) || serviceNow()
  return Math.max(0, Math.floor(seconds - (serviceNow() - start) / 1000))
}
