import { Mall } from '@/api/mall'
import { $http, isOK, isRefused, quietly } from '@/utils/request'

/** Whether an order still waits for its money; nothing where the service does not tell. */
export async function isPayable(orderNo: string) {
  const answer = await $http.get(Mall.orderfresh, { orderNo }, quietly)
  return isOK(answer) || (isRefused(answer) ? false : undefined)
}

/**
 * Whether the service has the money for an order. The number of orders that were made together is known to the cashier
 * alone: once somebody has tried to pay them they are paid when they can't be paid any more.
 */
export async function isPaid(orderNo: string) {
  const order = await $http.get(Mall.orderInfo, { orderNo }, quietly)
  if (isOK(order)) return Number(order.data.payStatus) > 0
  const waits = await isPayable(orderNo)
  return waits === undefined ? undefined : !waits
}
