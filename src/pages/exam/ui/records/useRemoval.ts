import type { ApiResult } from '@/api/types'
import { once } from '@/composables/actions/once'
import { confirm, toast } from '@/platform/dialogs'
import { isOK, toastNetworkError } from '@/utils/request'

/** Deletes records after a confirmation. When no answer arrived, the reloaded list shows whether it worked. */
export function useRemoval(reload: () => Promise<unknown>) {
  const { run: remove, busy } = once(async (text: string, send: () => Promise<ApiResult<null> | undefined>) => {
    if (!(await confirm({ title: '温馨提示', text }))) return
    const answer = await send().catch(toastNetworkError)
    if (answer && !isOK(answer)) return
    if (answer) toast('删除成功！')
    await reload()
  })
  return { remove, busy }
}
