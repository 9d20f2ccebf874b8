import type { GoodsRowVO } from '@/api/mall'
import { open } from '@/platform/pages'

/** Goods for points (3) have their own page. */
export const openGoods = ({ id, goodsNature }: Pick<GoodsRowVO, 'id' | 'goodsNature'>) =>
  Number(goodsNature) === 3
    ? open('pages/mall/my/myIntegral/IntegralGoodsDetails/IntegralGoodsDetails', { id })
    : open('pages/mall/home/GoodsDetails/GoodsDetails', { id, goodsNature })
