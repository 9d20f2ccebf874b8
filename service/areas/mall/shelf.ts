import type { BuyLogVO, GoodsCommentVO, GoodsRowVO } from '../../../src/api/mall.ts'
import { one, records, Refusal, type World } from '../../kit.ts'
import { goneGoods, seedBuyLogs, seedComments, seedGoods, type Goods } from '../../seeds/goods.ts'

/** Includes discontinued goods, because old orders refer to them. */
const all = records(() => [...seedGoods(), { ...goneGoods }])
export const goodsOnSale = (world: World) => all(world).filter(({ off }) => !off)
export const goodsOf = (world: World, id: unknown) => one(all(world), id, '商品不存在')

/** The goods with this variant. Refuses if fewer than `count` are in stock. */
export function skuOf(world: World, skuId: unknown, count = 0) {
  const goods = goodsOnSale(world).find(({ skus }) => skus.some(({ id }) => id === skuId))
  const sku = goods?.skus.find(({ id }) => id === skuId)
  if (!goods || !sku) throw new Refusal('商品已下架')
  if (sku.stock < count) throw new Refusal(`${goods.name}库存不足`)
  return { goods, sku }
}

/** Goods as lists show them. */
export const listed = (goods: Goods): GoodsRowVO => {
  const { id, goodsNature, name, brand, thumbnail, price, salesSum, collectSum, coordinate } = goods
  return { id, goodsNature, name, brand, thumbnail, price, salesSum, collectSum, coordinate }
}

/** Comments or purchases of each product, newest first. */
const byGoods = <T>(seed: (goods: Goods) => T[]) => {
  const kept = records(() => new Map<string, T[]>())
  return (world: World, goods: Goods) => {
    const map = kept(world)
    if (!map.has(goods.id)) map.set(goods.id, seed(goods))
    return map.get(goods.id)!
  }
}
export const commentsOn = byGoods<GoodsCommentVO>(seedComments)
export const buyLogsOf = byGoods<BuyLogVO>(seedBuyLogs)
