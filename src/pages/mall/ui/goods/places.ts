import type { GoodsRowVO } from '@/api/mall'

export interface GoodsPlace {
  longitude: number
  latitude: number
  address: string
  goods: GoodsRowVO[]
}

/** Groups goods by location. Those without one are left out. */
export function goodsByPlace(goodsList: GoodsRowVO[]): GoodsPlace[] {
  const places = new Map<string, GoodsPlace>()
  for (const item of goodsList) {
    if (item.coordinate?.length !== 3) continue
    const [longitude, latitude, address] = [Number(item.coordinate[0]), Number(item.coordinate[1]), item.coordinate[2]]
    if (!longitude || !latitude) continue
    const key = `${longitude},${latitude}`
    const place = places.get(key) ?? { longitude, latitude, address, goods: [] }
    places.set(key, place)
    place.goods.push(item)
  }
  return [...places.values()]
}

/** Short enough for a marker on the map. */
export const shortName = ({ name = '' }: Partial<GoodsRowVO> = {}) => (name.length > 10 ? name.slice(0, 9) : name)
