import { Mall, type ScoreSkuVO } from '@/api/mall'
import { once } from '@/composables/actions/once'
import { toast } from '@/platform/dialogs'
import { replace, usePage } from '@/platform/pages'
import { recordOf } from '@/utils/received'
import { $http, isOK } from '@/utils/request'
import { useNewOrder } from '../orders/useNewOrder'

const byPoints = 7

/** Whether the points for an order went. As long as the service does not tell, this rejects. */
async function isExchanged(orderNo: string) {
  const answer = await $http.get(Mall.scoreInfo, { orderNo }, { load: false, isPrompt: false })
  if (!answer) throw new Error('nobody knows whether it was paid')
  return isOK(answer) && !!recordOf(answer.data)
}
const resultPage = 'pages/mall/my/myIntegral/ExchangeResult/ExchangeResult'

/** Orders goods for points and pays them. Where no answer came, the next try first looks whether the points are gone. */
export function useExchange(findAddress: () => Promise<string | undefined>) {
  const { later } = usePage()
  const finish = (orderNo: string) => later(0, () => replace(resultPage, { orderNo }))
  let make = useNewOrder()
  let unanswered = ''

  return once(async (goodsSum: number, sku?: ScoreSkuVO) => {
    if (unanswered && (await isExchanged(unanswered))) return finish(unanswered)
    unanswered = ''
    if (!sku?.id) return toast('请选择商品规格')
    const addressId = await findAddress()
    if (!addressId) return
    const orderNo = await make({ addressId, items: [{ goodsNature: 3, goodsSum, skuId: sku.id }] })
    if (!orderNo) return
    unanswered = orderNo
    const answer = await $http.post(Mall.orderPay, { orderNo, payWay: byPoints })
    if (isOK(answer)) return finish(orderNo)
    if (!answer) return
    // The service may have dropped what it would not take points for.
    unanswered = ''
    make = useNewOrder()
  })
}
