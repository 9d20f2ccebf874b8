import { Mall, type GoodsVO, type LookcarSaveVO, type MallOrderVO } from '@/api/mall'
import { handedOver } from '@/composables/records/handedOver'
import { useRecord } from '@/composables/records/useRecord'
import { $http, quietly, requireData } from '@/utils/request'

/** What the goods' page hands over to the pages about its goods. */
export const boughtGoods = ({ id: goodsId, goodsNature, thumbnail, name }: GoodsVO) => ({
  goodsId,
  goodsNature,
  thumbnail,
  name,
})
export const askedGoods = ({ id: goodsId, goodsNature, thumbnail, name: goodsName }: GoodsVO) => ({
  goodsName,
  goodsNature,
  thumbnail,
  goodsId,
})
export const viewedMachine = (machine: GoodsVO): LookcarSaveVO => {
  const { id: goodsId, goodsNature, name, coordinate, skus: sku = [], seeTime, salasMan } = machine
  return { name, coordinate, sku, goodsId, goodsNature, salesConsultantId: salasMan?.id, seeTime }
}

/** The goods that were handed over, in the form that `from` makes of their record. */
export const useHandedGoods = <T extends Pick<LookcarSaveVO, 'goodsId' | 'goodsNature'>>(from: (goods: GoodsVO) => T) =>
  useRecord(
    handedOver<T>(async ({ goodsId: id, goodsNature }) =>
      from(requireData(await $http.get(Mall.goodsDetails, { id, goodsNature }))),
    ),
    { reloads: false },
  )

export const orderOf = async (orderNo?: string) => requireData(await $http.get(Mall.orderInfo, { orderNo }, quietly))
/** The same for an order. */
export const useHandedOrder = <T extends Pick<MallOrderVO, 'orderNo'>>(from: (order: MallOrderVO) => T) =>
  useRecord(
    handedOver<T>(async ({ orderNo }) => from(await orderOf(orderNo))),
    { reloads: false },
  )
