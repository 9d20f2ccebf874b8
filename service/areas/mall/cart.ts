/*
 * Keeps the shopping cart and the address book of each world. A cart row holds a variant and a
 * count; name, price and picture are looked up through `skuOf` when the cart is listed, so they
 * follow the product. Changes and removals search the caller's own rows, while additions go into
 * the shared list.
 */
import { Mall, type AddressVO, type CartItemVO } from '../../../src/api/mall.ts'
import { own, signedIn } from '../../accounts.ts'
import { get, need, newId, one, post, records, Refusal, remove, save } from '../../kit.ts'
import { seedAddresses, seedCart } from '../../seeds/buyers.ts'
import { skuOf } from './shelf.ts'

export interface CartRow {
  id: string
  userId: string
  skuId: string
  goodsSum: number
}
export const cart = records((): CartRow[] => seedCart())

const maxCount = 99

/** Adds goods to the cart, beside the same variant if that is in it, or changes the row with the given id. */
post(Mall.cartReload, (call) => {
  const { userId } = signedIn(call)
  const { id, skuId, goodsSum: sum } = need(call.input, { skuId: '商品规格' })
  // A missing, zero or non-numeric count becomes 1.
  const goodsSum = Number(sum) || 1
  if (goodsSum > maxCount) throw new Refusal('最多可购买99件商品')
  // Called for its check against the stock, with the result unused. It has to precede the write,
  // so that a refused count leaves the cart as it was.
  skuOf(call.world, skuId, goodsSum)
  // With an id the row changes in place and may even switch to another variant.
  if (id) Object.assign(one(own(call, cart(call.world)), id, '购物车里没有这件商品'), { skuId, goodsSum })
  else cart(call.world).unshift({ id: newId(), userId, skuId, goodsSum })
})

post(Mall.cartList, (call) =>
  own(call, cart(call.world)).map(({ id, skuId, goodsSum }): CartItemVO => {
    const { goods, sku } = skuOf(call.world, skuId)
    const { id: goodsId, goodsNature, name, skus, thumbnail } = goods
    return {
      id,
      goodsId,
      goodsNature,
      goodsSum,
      skuId,
      skus,
      name,
      thumbnail: sku.image ?? thumbnail,
      price: sku.price,
    }
  }),
)

post(Mall.cartRemove, (call) => remove(cart(call.world), call.body, own(call, cart(call.world))))

export type Address = AddressVO & { userId: string }
export const addresses = records((): Address[] => seedAddresses())

get(Mall.addressList, (call) => own(call, addresses(call.world)))

/** Only one address is the default: a new default replaces the old one. */
post(Mall.addressAdd, (call) => {
  const { userId } = signedIn(call)
  need(call.input, { name: '收货人', phone: '手机号', regionCode: '所在地区', address: '详细地址' })
  const kept = save(addresses(call.world), call.input, { userId })
  // Runs after saving, so the new address is among those visited. The comparison is by identity
  // and needs `save` to return the stored object. Saving an address that is not the default leaves
  // the others alone.
  if (kept.isDefault) for (const other of own(call, addresses(call.world))) other.isDefault = other === kept
})
post(Mall.addressRemove, (call) => remove(addresses(call.world), call.input.ids, own(call, addresses(call.world))))
