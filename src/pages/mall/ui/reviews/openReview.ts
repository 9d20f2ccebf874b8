import type { MallOrderVO } from '@/api/mall'
import { open } from '@/platform/pages'

/** What the form of an evaluation is told; `type` 1 when it comes from the user's evaluations. */
export interface ReviewedGoods extends Pick<
  MallOrderVO,
  'orderNo' | 'goodsId' | 'goodsName' | 'skuId' | 'goodsNature' | 'thumbnail'
> {
  field?: string
  type?: 1
}

export function openReview(order: MallOrderVO, type?: 1) {
  const { sku: field, orderNo, goodsId, goodsName, skuId, goodsNature, thumbnail } = order
  const sent: ReviewedGoods = { field, orderNo, goodsId, goodsName, skuId, goodsNature, thumbnail, type }
  return open('pages/mall/my/order/MyEvaluatePush/MyEvaluatePush', { data: JSON.stringify(sent) })
}
