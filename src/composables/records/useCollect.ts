import { TalentCenter, type CollectType } from '@/api/talentCenter'
import { once } from '@/composables/actions/once'
import { requireLogin } from '@/composables/signIn/requireLogin'
import { toast } from '@/platform/dialogs'
import { $http, isOK } from '@/utils/request'

export interface Collectable {
  id?: string
  collected?: boolean
}

/** Adds or removes a favourite, then reloads the record with `load`. */
export function useCollect(
  collectType: CollectType,
  item: () => Collectable | undefined,
  load: () => Promise<unknown>,
) {
  const { run } = once(async () => {
    const { id: parentId, collected } = item() ?? {}
    if (!parentId) return
    const sent = { collectType, parentId, collected: !collected }
    const answer = await $http.post(TalentCenter.collectManager, sent).catch((error) => {
      // The service may have saved it anyway.
      void load()
      throw error
    })
    if (isOK(answer)) toast(collected ? '取消收藏！' : '收藏成功！')
    await load()
  })
  return requireLogin(run)
}
