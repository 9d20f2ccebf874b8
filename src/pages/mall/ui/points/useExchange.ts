import { Mall, type AddressVO, type ScoreSkuVO } from '@/api/mall'
import { once } from '@/composables/actions/once'
import { maySendAgain } from '@/composables/actions/sendNew'
import { tellOpen } from '@/composables/wallet/tellOpen'
import { toast } from '@/platform/dialogs'
import { replace, usePage } from '@/platform/pages'
import { recordOf } from '@/utils/received'
import { $http, isOK, quietly } from '@/utils/request'

const byPoints = 7

/** Whether the points for an order went. As long as the service does not tell, this rejects. */
async function isExchanged(orderNo: string) {
  const answer = await $http.get(Mall.scoreInfo, { orderNo }, quietly)
  if (!answer) throw new Error('nobody knows whether it was paid')
  return isOK(answer) && !!recordOf(answer.data)
}
const resultPage = 'pages/mall/my/myIntegral/ExchangeResult/ExchangeResult'

/** Orders goods for points and pays them. An order takes the points once; one that nobody pays is dropped. */
export function useExchange(findAddress: () => Promise<AddressVO | undefined>) {
  const { later } = usePage()
  const finish = (orderNo: string) => later(0, () => replace(resultPage, { orderNo }))
  /** Nobody said whether its points went. */
  let open: { order: string; orderNo: string } | undefined

  return once(async (goodsSum: number, sku?: ScoreSkuVO) => {
    if (!sku?.id) return toast('请选择商品规格')
    const address = await findAddress()
    if (!address) return
    const sent = { addressId: address.id, items: [{ goodsNature: 3, goodsSum, skuId: sku.id }] }
    const order = JSON.stringify([sent, address])
    if (open && (await isExchanged(open.orderNo))) {
      if (open.order === order) return finish(open.orderNo)
      if (!(await maySendAgain(true))) return
      open = undefined
    }
    if (open?.order !== order) {
      const made = await $http.post(Mall.orderCreate, sent)
      if (!isOK(made)) return
      open = { order, orderNo: made.data.combinedSn }
    }
    const { orderNo } = open
    const answer = await $http.post(Mall.orderPay, { orderNo, payWay: byPoints }).catch(() => undefined)
    if (answer) open = undefined
    // Looked up at once: who leaves now would begin anew.
    const went = answer ? isOK(answer) : await isExchanged(orderNo).catch(() => undefined)
    if (went) return finish(orderNo)
    if (went === undefined) return tellOpen('到“兑换记录”看看')
    if (!answer) toast('网络错误，请重试')
  })
}
