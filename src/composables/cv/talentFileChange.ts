import { watch } from 'vue'
import type { ApiResult } from '@/api/types'
import { toast } from '@/platform/dialogs'
import { usePage } from '@/platform/pages'
import { useHandOver } from '@/store/handOver'
import { isOK } from '@/utils/request'

/** Makes all open pages that show the talent file reload it. */
export function reloadTalentFile() {
  const handOver = useHandOver()
  handOver.setArchivesIsAgain(!handOver.archivesIsAgain)
}
export function onTalentFileChange(action: () => unknown) {
  const handOver = useHandOver()
  watch(() => handOver.archivesIsAgain, action)
}

/** For forms of the talent file: sends the change, toasts `message` and closes the page. */
export function useTalentFileSave() {
  const { close } = usePage()
  return async (send: () => Promise<ApiResult<unknown> | undefined>, message: string) => {
    let answer
    try {
      answer = await send()
    } finally {
      // Without a response, the change may have been saved anyway.
      if (!answer || isOK(answer)) reloadTalentFile()
    }
    if (!isOK(answer)) return
    toast(message, { ms: 2000 })
    await close()
  }
}
