import { ProjectCenter } from '@/api/projectCenter'
import type { ProjectOrderVO } from '@/api/projectOrders'
import type { ApiResult } from '@/api/types'
import { onDataChange } from '@/composables/records/onDataChange'
import { useRecord } from '@/composables/records/useRecord'
import { $http, isOK, recordOf } from '@/utils/request'

/** The number of bids that an order accepts; Infinity when the service can't tell. */
export async function fetchMaxBids(orderNo?: string) {
  const answer = await $http.query(ProjectCenter.systemConfig, { orderNo }).catch(() => undefined)
  return (isOK(answer) && Number(recordOf(answer.data)?.value)) || Infinity
}

/** Loads an order with its maximum number of bids. */
export function useOrder(orderNo: string, call: () => Promise<ApiResult<ProjectOrderVO | undefined> | undefined>) {
  const order = useRecord(async () => {
    const [answer, maxBids] = await Promise.all([call(), fetchMaxBids(orderNo)])
    const record = recordOf(answer?.data)
    return answer && { ...answer, data: record && { ...record, maxBids } }
  })
  onDataChange(order.load)
  return order
}
