import { TalentCenter, type CollectType } from '@/api/talentCenter'
import { once } from '@/composables/actions/once'
import { requireLogin } from '@/composables/signIn/requireLogin'
import { toast } from '@/platform/dialogs'
import { usePage } from '@/platform/pages'
import { $http, isOK } from '@/utils/request'

interface Collectable {
  id?: string
  collected?: boolean
}

/** Adds or removes a favourite, then reloads the record with `load` and updates the page below. */
export function useCollect(
  collectType: CollectType,
  item: () => Collectable | undefined,
  load: () => Promise<unknown>,
) {
  const { handBack } = usePage()
  const { run } = once(async () => {
    const { id: parentId, collected } = item() ?? {}
    if (!parentId) return
    const update = () => load().then(() => handBack())
    const sent = { collectType, parentId, collected: !collected }
    const answer = await $http.post(TalentCenter.collectManager, sent).catch((error) => {
      // The service may have saved it anyway.
      void update()
      throw error
    })
    if (isOK(answer)) toast(collected ? '取消收藏！' : '收藏成功！')
    await update()
  })
  return requireLogin(run)
}
