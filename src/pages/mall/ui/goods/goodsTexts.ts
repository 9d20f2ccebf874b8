import type { GoodsRowVO } from '@/api/mall'

/** Shortens long brands. */
export const goodsTitle = ({ brand, name }: Partial<GoodsRowVO>) =>
  (brand && brand.length > 4 ? `${brand.slice(0, 4)}...` : (brand ?? '')) + (name ?? '')

/** The city in an address such as "江苏省南京市鼓楼区". */
export const dispatchCity = (address?: string) => /省(\S*?)市/.exec(address ?? '')?.[1] ?? ''

export const commentCount = (count?: number) => (Number(count) > 999 ? '999+' : Number(count) > 0 ? `${count}` : '')

export const distanceText = (metres: number) => (metres < 1000 ? `${metres}m` : `${(metres / 1000).toFixed(2)}km`)
