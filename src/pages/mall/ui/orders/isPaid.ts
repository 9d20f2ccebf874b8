import { Mall } from '@/api/mall'
import { $http, isOK, quietly } from '@/utils/request'

/**
 * Whether the service has the money for an order; nothing where it does not tell. Orders that were made together are
 * known to the cashier alone, and only while they are to be paid.
 */
export async function isPaid(orderNo: string) {
  const order = await $http.get(Mall.orderInfo, { orderNo }, quietly)
  if (isOK(order)) return Number(order.data.payStatus) > 0
  return isOK(await $http.get(Mall.orderfresh, { orderNo }, quietly)) ? false : undefined
}
