import type { MallOrderVO } from '../api/mall.ts'
import { stateOf } from '../api/mallOrders.ts'
import { parseTime, serviceNow } from './chinaTime.ts'

/** Seconds left for the buyer to pay, or to return the goods; 0 when the order has no time limit. */
export function secondsLeft(order: MallOrderVO) {
  const { limit } = stateOf(order)
  if (!limit) return 0
  const [from, seconds] = limit
  const start = parseTime(order[from]) || serviceNow()
  return Math.max(0, Math.floor(seconds - (serviceNow() - start) / 1000))
}
