import { Mall } from '@/api/mall'
import { known } from '@/composables/actions/sendNew'
import { $http } from '@/utils/request'

/** Whether the service has the money for an order. As long as it does not tell, this rejects. */
export async function isPaid(orderNo: string) {
  const { payStatus } = known(await $http.get(Mall.orderInfo, { orderNo }, { load: false }))
  return Number(payStatus) > 0
}
