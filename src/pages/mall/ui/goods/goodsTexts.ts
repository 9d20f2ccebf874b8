import type { GoodsRowVO } from '@/api/mall'

/** The brand before the name; of a long one its beginning. */
export const goodsTitle = ({ brand, name }: Partial<GoodsRowVO>) =>
  (brand && brand.length > 4 ? `${brand.slice(0, 4)}...` : (brand ?? '')) + (name ?? '')

/** Where goods are sent from, by their address. */
export const dispatchCity = (address?: string) => /省(\S*?)市/.exec(address ?? '')?.[1] ?? ''

/** What stands beside the heading of the evaluations. */
export const commentCount = (count?: number) => (Number(count) > 999 ? '999+' : Number(count) > 0 ? `${count}` : '')

/** How far away goods stand. */
export const distanceText = (metres: number) => (metres < 1000 ? `${metres}m` : `${(metres / 1000).toFixed(2)}km`)
