import { ProjectCenter } from '@/api/projectCenter'
import type { ProjectOrderVO } from '@/api/projectOrders'
import type { ApiResult } from '@/api/types'
import { useRecord } from '@/composables/records/useRecord'
import { $http, isOK, recordOf } from '@/utils/request'

/** How many may bid on an order; no bound while the service does not tell. */
export async function mostBids(orderNo?: string) {
  const answer = await $http.post(ProjectCenter.systemConfig, { orderNo }).catch(() => undefined)
  return (isOK(answer) && Number(recordOf(answer.data)?.value)) || Infinity
}

/** An order with the bound of its bids, as new as the page that shows it. */
export const useOrder = (orderNo: string, call: () => Promise<ApiResult<ProjectOrderVO | undefined> | undefined>) =>
  useRecord(
    async () => {
      const [answer, most] = await Promise.all([call(), mostBids(orderNo)])
      const order = recordOf(answer?.data)
      return answer && { ...answer, data: order && { ...order, most } }
    },
    { onShow: true },
  )
