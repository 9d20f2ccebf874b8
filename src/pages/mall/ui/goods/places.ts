import type { GoodsRowVO } from '@/api/mall'

export interface GoodsPlace {
  longitude: number
  latitude: number
  address: string
  goods: GoodsRowVO[]
}

/** Where goods stand, each place once; those of which nobody knows are left out. */
export function goodsByPlace(all: GoodsRowVO[]): GoodsPlace[] {
  const places = new Map<string, GoodsPlace>()
  for (const one of all) {
    if (one.coordinate?.length !== 3) continue
    const [longitude, latitude, address] = [Number(one.coordinate[0]), Number(one.coordinate[1]), one.coordinate[2]]
    if (!longitude || !latitude) continue
    const key = `${longitude},${latitude}`
    const place = places.get(key) ?? { longitude, latitude, address, goods: [] }
    places.set(key, place)
    place.goods.push(one)
  }
  return [...places.values()]
}

/** Fits beside a mark on the map. */
export const shortName = ({ name = '' }: Partial<GoodsRowVO> = {}) => (name.length > 10 ? name.slice(0, 9) : name)
