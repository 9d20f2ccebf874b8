import type { GoodsRowVO } from '@/api/mall'
import { open } from '@/platform/pages'

/** What is had for points has a page of its own. */
export const openGoods = ({ id, goodsNature }: Pick<GoodsRowVO, 'id' | 'goodsNature'>) =>
  Number(goodsNature) === 3
    ? open('pages/mall/my/myIntegral/IntegralGoodsDetails/IntegralGoodsDetails', { id })
    : open('pages/mall/home/GoodsDetails/GoodsDetails', { id, goodsNature })
