import { TalentCenter, type CollectType } from '@/api/talentCenter'
import { once } from '@/composables/actions/once'
import { requireLogin } from '@/composables/signIn/requireLogin'
import { toast } from '@/platform/dialogs'
import { below } from '@/platform/pages'
import { $http, isOK } from '@/utils/request'

interface Collectable {
  id?: string
  collected?: boolean
}

/** The star of a post or a person. `load` asks for the record anew; the page below hears of it too. */
export function useCollect(
  collectType: CollectType,
  item: () => Collectable | undefined,
  load: () => Promise<unknown>,
) {
  const { run } = once(async () => {
    const { id: parentId, collected } = item() ?? {}
    if (!parentId) return
    // The person may be back there before the answer.
    const under = below<{ callback(): unknown }>()
    const show = () => load().then(() => under?.callback?.())
    const sent = { collectType, parentId, collected: !collected }
    const answer = await $http.post(TalentCenter.collectManager, sent).catch((error) => {
      // It may have arrived all the same.
      void show()
      throw error
    })
    if (isOK(answer)) toast(collected ? '取消收藏！' : '收藏成功！')
    await show()
  })
  return requireLogin(run)
}
