import type { GoodsRowVO } from '@/api/mall'

/** The brand before the name; of a long one its beginning. */
export const goodsTitle = ({ brand, name }: Partial<GoodsRowVO>) =>
  (brand && brand.length > 4 ? `${brand.slice(0, 4)}...` : (brand ?? '')) + (name ?? '')
