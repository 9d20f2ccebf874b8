import type { ApiResult } from '@/api/types'
import { once } from '@/composables/actions/once'
import { confirm, toast } from '@/platform/dialogs'
import { isOK, toastNetworkError } from '@/utils/request'

/** Deletes records after a confirmation. `done` runs if that worked. */
export const useRemoval = () =>
  once(async (text: string, send: () => Promise<ApiResult<null> | undefined>, done?: () => unknown) => {
    if (!(await confirm({ title: '温馨提示', text }))) return
    if (!isOK(await send().catch(toastNetworkError))) return
    done?.()
    toast('删除成功！')
  })
