import { ref, watch } from 'vue'
import { Mall, moduleTypes, type GoodsVO } from '@/api/mall'
import { once } from '@/composables/actions/once'
import { $http, isOK } from '@/utils/request'

/** Whether the user follows the goods. The mark turns at once, and back when the service did not take it. */
export function useFollow(goods: () => GoodsVO) {
  const followed = ref(false)
  watch(goods, ({ ynCollect }) => (followed.value = !!ynCollect), { immediate: true })

  const { run: toggle } = once(async () => {
    const { id: parentId, goodsNature } = goods()
    if (!parentId) return
    const collected = !followed.value
    followed.value = collected
    let taken = false
    try {
      taken = isOK(await $http.post(Mall.userCollect, { collected, moduleType: moduleTypes[goodsNature], parentId }))
    } finally {
      if (!taken) followed.value = !collected
    }
  })
  return { followed, toggle }
}
