import { ref } from 'vue'
import { loading, toast } from '@/platform/dialogs'
import { extensionOf, fileName, files } from '@/platform/files'
import { onBack } from '@/platform/pages'
import { fetchLink } from '@/utils/links'
import { bearerFor } from '@/utils/request'

export interface DocToDownload {
  title?: string | null
  url?: string | null
  /** For addresses without a file extension. */
  extension?: string
  /** For addresses that the app itself has chosen. Others get the token only if files lie there. */
  headers?: Record<string, string>
  /** Called at the start, to count the download at the service. */
  count?: () => unknown
}

/**
 * Downloads documents into a folder on the phone and opens them. Shows a loading dialog, unless the page shows a
 * `downloadRing`.
 */
export function useDocDownload(folder: string, { ring = false } = {}) {
  /** Progress in per cent. */
  const totalRate = ref(0)
  const modalName = ref(false)
  let running = new AbortController()
  // Going back cancels the download.
  onBack((by) => {
    if (by !== 'user' || !modalName.value) return
    running.abort()
    return false
  })

  async function download({ title, url, extension, headers, count }: DocToDownload) {
    if (modalName.value) return
    if (!url) return toast('下载失败')
    modalName.value = true
    totalRate.value = 0
    running = new AbortController()
    const done = ring ? () => {} : loading('下载中')
    count?.()
    let path = folder + fileName(title || '文档', extension ?? extensionOf(url))
    const onProgress = (part: number) => (totalRate.value = Math.ceil(part * 100))
    try {
      const link = fetchLink(url)
      path = await files.download(link, path, {
        headers: headers ?? bearerFor(link),
        onProgress,
        signal: running.signal,
      })
    } catch (error) {
      console.debug('download', error)
      return void (running.signal.aborted || toast('下载失败'))
    } finally {
      modalName.value = false
      done()
    }
    toast('下载成功')
    await files.open(path).catch(() => toast('已下载，手机上没有能打开它的应用'))
  }
  return { totalRate, modalName, download }
}
