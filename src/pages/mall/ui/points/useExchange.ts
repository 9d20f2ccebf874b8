import { Mall, type AddressVO, type ScoreSkuVO } from '@/api/mall'
import { once } from '@/composables/actions/once'
import { takePayment } from '@/composables/wallet/takePayment'
import { toast } from '@/platform/dialogs'
import { replace } from '@/platform/pages'
import { $http, isOK, quietly, recordOf, toastNetworkError } from '@/utils/request'

const byPoints = 7

/** Orders goods for points and pays immediately. Unpaid orders expire. */
export const useExchange = (findAddress: () => Promise<AddressVO | undefined>) =>
  once(async (goodsSum: number, sku?: ScoreSkuVO) => {
    if (!sku?.id) return toast('请选择商品规格')
    const address = await findAddress()
    if (!address) return
    const order = { addressId: address.id, items: [{ goodsNature: 3, goodsSum, skuId: sku.id }] }
    let orderNo = ''
    await takePayment(`points ${sku.id}`, {
      name: '兑换',
      async pay() {
        const made = await $http.post(Mall.orderCreate, order).catch(toastNetworkError)
        if (!isOK(made)) return false
        orderNo = made.data.combinedSn
        const answer = await $http.post(Mall.orderPay, { orderNo, payWay: byPoints })
        return answer && isOK(answer)
      },
      async isPaid() {
        const answer = await $http.get(Mall.scoreInfo, { orderNo }, quietly)
        return answer && isOK(answer) && !!recordOf(answer.data)
      },
      succeed: () => replace('pages/mall/my/myIntegral/ExchangeResult/ExchangeResult', { orderNo }),
      advice: '到“兑换记录”看看',
    })
  })
