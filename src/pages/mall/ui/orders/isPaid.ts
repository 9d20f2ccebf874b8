import { Mall } from '@/api/mall'
import { $http, isOK, isRefused, quietly } from '@/utils/request'

/** Undefined when the service doesn't answer. */
export async function isPayable(orderNo: string) {
  const answer = await $http.get(Mall.orderfresh, { orderNo }, quietly)
  return isOK(answer) || (isRefused(answer) ? false : undefined)
}

/**
 * Several orders from one checkout are paid under a common number, which only the cashier's path knows. After an
 * attempt to pay them, they are paid when they aren't payable any more.
 */
export async function isPaid(orderNo: string) {
  const order = await $http.get(Mall.orderInfo, { orderNo }, quietly)
  if (isOK(order)) return Number(order.data.payStatus) > 0
  const payable = await isPayable(orderNo)
  return payable === undefined ? undefined : !payable
}
