import { ProjectCenter } from '@/api/projectCenter'
import type { ProjectOrderVO } from '@/api/projectOrders'
import type { ApiResult } from '@/api/types'
import { useRecord } from '@/composables/records/useRecord'
import { $http, isOK, recordOf } from '@/utils/request'

/** The number of bids that an order accepts; Infinity when the service can't tell. */
export async function fetchMaxBids(orderNo?: string) {
  const answer = await $http.query(ProjectCenter.systemConfig, { orderNo }).catch(() => undefined)
  return (isOK(answer) && Number(recordOf(answer.data)?.value)) || Infinity
}

/** Loads an order with its maximum number of bids. */
export const useOrder = (orderNo: string, call: () => Promise<ApiResult<ProjectOrderVO | undefined> | undefined>) =>
  useRecord(async () => {
    const [answer, maxBids] = await Promise.all([call(), fetchMaxBids(orderNo)])
    const record = recordOf(answer?.data)
    return answer && { ...answer, data: record && { ...record, maxBids } }
  })
