import { watch } from 'vue'
import type { ApiResult } from '@/api/types'
import { toast } from '@/platform/dialogs'
import { usePage } from '@/platform/pages'
import { useHandOver } from '@/store/handOver'
import { isOK } from '@/utils/request'

/** Every open page that shows the talent file loads it again. */
export function loadFileAgain() {
  const handOver = useHandOver()
  handOver.setArchivesIsAgain(!handOver.archivesIsAgain)
}
export function onFileChanged(action: () => unknown) {
  const handOver = useHandOver()
  watch(() => handOver.archivesIsAgain, action)
}

/** How a form of the talent file ends: it sends its change, tells that it is `done`, and closes. */
export function useFileChange() {
  const { close } = usePage()
  return async (send: () => Promise<ApiResult<unknown> | undefined>, done: string) => {
    let answer
    try {
      answer = await send()
    } finally {
      // Without an answer the change may have arrived all the same.
      if (!answer || isOK(answer)) loadFileAgain()
    }
    if (!isOK(answer)) return
    toast(done, { ms: 2000 })
    await close()
  }
}
