import { ref, watch } from 'vue'
import { Mall, moduleTypes, type GoodsVO } from '@/api/mall'
import { once } from '@/composables/actions/once'
import { sendChange } from '@/composables/actions/sendChange'
import { $http, isOK, quietly, requireData, toastNetworkError } from '@/utils/request'

const isFollowed = async ({ id, goodsNature }: GoodsVO) =>
  !!requireData(await $http.get(Mall.goodsDetails, { id, goodsNature }, quietly)).ynCollect

/** Whether the user follows the goods. The button changes immediately, and back when the request fails. */
export function useFollow(goods: () => GoodsVO) {
  const followed = ref(false)
  watch(goods, ({ ynCollect }) => (followed.value = !!ynCollect), { immediate: true })

  const { run: toggle } = once(async () => {
    const { id: parentId, goodsNature } = goods()
    if (!parentId) return
    const collected = !followed.value
    followed.value = collected
    const sent = { collected, moduleType: moduleTypes[goodsNature], parentId }
    const isSaved = async () => (await isFollowed(goods())) === collected
    const answer = await sendChange(isSaved)(() => $http.post(Mall.userCollect, sent)).catch(toastNetworkError)
    if (!isOK(answer)) followed.value = !collected
  })
  return { followed, toggle }
}
