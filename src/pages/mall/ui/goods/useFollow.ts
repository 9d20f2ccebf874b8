import { ref, watch } from 'vue'
import { Mall, moduleTypes, type GoodsVO } from '@/api/mall'
import { sendChange } from '@/composables/actions/sendChange'
import { useMark } from '@/composables/actions/useMark'
import { $http, isOK, quietly, requireData } from '@/utils/request'

const isFollowed = async ({ id, goodsNature }: GoodsVO) =>
  !!requireData(await $http.get(Mall.goodsDetails, { id, goodsNature }, quietly)).ynCollect

/** Whether the user follows the goods. */
export function useFollow(goods: () => GoodsVO) {
  const isSet = ref(false)
  watch(goods, ({ ynCollect }) => (isSet.value = !!ynCollect), { immediate: true })

  const { run: toggle, isOn: followed } = useMark(
    () => isSet.value,
    async (collected) => {
      const { id: parentId, goodsNature } = goods()
      if (!parentId) return
      const sent = { collected, moduleType: moduleTypes[goodsNature], parentId }
      const isSaved = async () => (await isFollowed(goods())) === collected
      if (isOK(await sendChange(isSaved)(() => $http.post(Mall.userCollect, sent)))) isSet.value = collected
    },
  )
  return { followed, toggle }
}
