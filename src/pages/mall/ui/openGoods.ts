import type { GoodsRowVO } from '@/api/mall'
import { open } from '@/platform/pages'

export const openGoods = ({ id, goodsNature }: Pick<GoodsRowVO, 'id' | 'goodsNature'>) =>
  open('pages/mall/home/GoodsDetails/GoodsDetails', { id, goodsNature })
