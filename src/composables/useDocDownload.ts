import { reactive, ref } from 'vue'
import type { LibraryDocVO } from '@/api/technologyCenter'
import { toast } from '@/platform/dialogs'
import { extensionOf, fileName, files } from '@/platform/files'
import { onBack } from '@/platform/pages'
import { bearerFor } from '@/utils/request'

/**
 * Downloads documents into a folder of the phone and opens them there. `counted` tells the service, which it learns
 * at the start of a download, whatever becomes of it.
 */
export function useDocDownload(folder: string, counted?: (document: LibraryDocVO) => Promise<unknown>) {
  /** In per cent, while a download runs. */
  const totalRate = ref(0)
  const modalName = ref(false)
  let running = new AbortController()
  // The way back ends the download that covers the page.
  onBack((by) => {
    if (by === 'page' || !modalName.value) return
    running.abort()
    return false
  })

  async function download(document: LibraryDocVO) {
    if (modalName.value) return
    const url = document.allPdfForm || document.primaryForm
    if (!url) return toast('下载失败')
    modalName.value = true
    totalRate.value = 0
    running = new AbortController()
    void counted?.(document)
      .catch(() => {})
      .then(() => (reactive(document).downloadNum = Number(document.downloadNum ?? 0) + 1))
    const path = folder + fileName(document.title || '文档', extensionOf(url))
    const onProgress = (part: number) => (totalRate.value = Math.ceil(part * 100))
    try {
      await files.download(url, path, { headers: bearerFor(url), onProgress, signal: running.signal })
    } catch (error) {
      console.debug('download', error)
      return void (running.signal.aborted || toast('下载失败'))
    } finally {
      modalName.value = false
    }
    toast('下载成功')
    await files.open(path).catch(() => toast('已下载，手机上没有能打开它的应用'))
  }
  return { totalRate, modalName, download }
}
