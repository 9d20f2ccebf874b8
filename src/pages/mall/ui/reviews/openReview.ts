import type { MallOrderVO } from '@/api/mall'
import { open } from '@/platform/pages'

/** What the review form needs. `type` is 1 when it was opened from "我的评价". */
export interface ReviewedGoods extends Pick<
  MallOrderVO,
  'orderNo' | 'goodsId' | 'goodsName' | 'skuId' | 'goodsNature' | 'thumbnail'
> {
  field?: string
  type?: 1
}
export const reviewedGoods = (order: MallOrderVO): ReviewedGoods => {
  const { sku: field, orderNo, goodsId, goodsName, skuId, goodsNature, thumbnail } = order
  return { field, orderNo, goodsId, goodsName, skuId, goodsNature, thumbnail }
}

export const openReview = (order: MallOrderVO, type?: 1) =>
  open('pages/mall/my/order/MyEvaluatePush/MyEvaluatePush', {
    data: JSON.stringify({ ...reviewedGoods(order), type }),
  })
