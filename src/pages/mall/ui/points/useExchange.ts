import { Mall, type AddressVO, type ScoreSkuVO } from '@/api/mall'
import { once } from '@/composables/actions/once'
import { mayPay, takePayment } from '@/composables/wallet/takePayment'
import { toast } from '@/platform/dialogs'
import { open, replace, usePage } from '@/platform/pages'
import { $http, isOK, outcomeOf } from '@/utils/request'

const byPoints = 7

/** Orders goods for points and pays immediately. Unpaid orders expire. */
export function useExchange(findAddress: () => Promise<AddressVO | undefined>) {
  const { stays } = usePage()
  return once(async (goodsSum: number, sku?: ScoreSkuVO) => {
    if (!sku?.id) return toast('请选择商品规格')
    const address = await findAddress()
    if (!address || !(await mayPay('exchange'))) return
    const order = { addressId: address.id, items: [{ goodsNature: 3, goodsSum, skuId: sku.id }] }
    const made = await $http.post(Mall.orderCreate, order)
    if (!isOK(made) || !(await stays())) return
    const { combinedSn: orderNo } = made.data
    const isPaid = await takePayment('exchange', { orderNo }, async () => {
      const { isDone } = await outcomeOf($http.post(Mall.orderPay, { orderNo, payWay: byPoints }))
      return isDone
    })
    if (!(await stays())) return isPaid && toast('刚才的兑换已经成功')
    if (isPaid) await replace('pages/mall/my/myIntegral/ExchangeResult/ExchangeResult', { orderNo })
    else if (isPaid === undefined) await open('pages/mall/my/myIntegral/ExchangeRecord/ExchangeRecord')
  })
}
