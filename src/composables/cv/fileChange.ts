import { watch } from 'vue'
import { toast } from '@/platform/dialogs'
import { usePage } from '@/platform/pages'
import { useHandOver } from '@/store/handOver'

/** How a form of the talent file ends: the person is told, and the pages that show the file load it again. */
export function useFileChanged() {
  const { close } = usePage()
  const handOver = useHandOver()
  return async (text: string) => {
    toast(text, { ms: 2000 })
    handOver.setArchivesIsAgain(!handOver.archivesIsAgain)
    await close()
  }
}

/** Runs whenever one of these forms has changed something. */
export function onFileChanged(action: () => unknown) {
  const handOver = useHandOver()
  watch(() => handOver.archivesIsAgain, action)
}
