import { ref, watch } from 'vue'
import { Mall, moduleTypes, type GoodsVO } from '@/api/mall'
import { once } from '@/composables/actions/once'
import { toast } from '@/platform/dialogs'
import { recordOf } from '@/utils/received'
import { $http, isOK, quietly } from '@/utils/request'

async function isFollowed({ id, goodsNature }: GoodsVO) {
  const answer = await $http.get(Mall.goodsDetails, { id, goodsNature }, quietly)
  return isOK(answer) ? !!recordOf(answer.data)?.ynCollect : undefined
}

/** Whether the user follows the goods. The mark turns at once, and back when the service did not take it. */
export function useFollow(goods: () => GoodsVO) {
  const followed = ref(false)
  watch(goods, ({ ynCollect }) => (followed.value = !!ynCollect), { immediate: true })

  const { run: toggle } = once(async () => {
    const { id: parentId, goodsNature } = goods()
    if (!parentId) return
    const collected = !followed.value
    followed.value = collected
    const sent = { collected, moduleType: moduleTypes[goodsNature], parentId }
    const answer = await $http.post(Mall.userCollect, sent).catch(() => undefined)
    const isTaken = answer ? isOK(answer) : (await isFollowed(goods()).catch(() => undefined)) === collected
    if (isTaken) return
    followed.value = !collected
    if (!answer) toast('网络错误，请重试')
  })
  return { followed, toggle }
}
