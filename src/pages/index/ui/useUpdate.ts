import { computed, ref } from 'vue'
import { once } from '@/composables/actions/once'
import { openOutside } from '@/platform/browser'
import { networkType } from '@/platform/device'
import { alert, confirm, loading, toast } from '@/platform/dialogs'
import { restart } from '@/platform/install'
import { download } from '@/platform/network'
import type { UpdateInfo } from '@/utils/update/app-update-check'
import { installRelease, isPackage } from '@/utils/update/release'

const megabytes = (bytes: number) => `${(bytes / 1024 / 1024).toFixed(2)}M`

/** Downloads and installs an update, or opens its page in the store. */
export function useUpdate({ now_url, net_check, force }: UpdateInfo) {
  /** In bytes. Set from the first data until the update is installed or has failed. */
  const progress = ref<{ received: number; total: number }>()
  const percent = computed(() => {
    const { received = 0, total = 0 } = progress.value ?? {}
    return total ? Number(((received / total) * 100).toFixed(2)) : 0
  })
  const progressText = computed(() => {
    const { received = 0, total = 0 } = progress.value ?? {}
    return `下载进度:${megabytes(received)}/${megabytes(total)}`
  })

  const mayDownload = async () =>
    net_check !== 1 ||
    force === 1 ||
    (await networkType()) === 'wifi' ||
    confirm({ title: '提示', text: '当前网络非WIFI,继续更新可能会产生流量,确认要更新吗？' })

  let handedOn = false
  async function openStore() {
    handedOn = await openOutside(now_url)
    if (!handedOn) toast('打开错误')
  }

  function fetchPackage() {
    const end = loading('下载更新文件...')
    // Android refuses http, unless the service itself uses it.
    const address = location.protocol === 'https:' ? now_url.replace(/^http:/, 'https:') : now_url
    return download(address, {
      onProgress(_, received, total) {
        end()
        progress.value = { received, total }
      },
    })
      .catch(() => void toast('下载出错'))
      .finally(end)
  }

  async function install(file: Blob) {
    const end = loading('安装更新文件...')
    const restarts = await installRelease(now_url, file).finally(end)
    if (!restarts) return
    await alert({ text: '更新完成,请重启APP！' })
    restart()
  }

  /** Stays for whoever has cancelled the phone's installer, as its question about unknown apps invites to. */
  let file: Blob | undefined
  const { run: onUpdate } = once(async () => {
    if (handedOn || !(file || (await mayDownload()))) return
    if (!isPackage(now_url)) return openStore()
    try {
      file ??= await fetchPackage()
      if (file) await install(file)
    } catch (error) {
      file = undefined
      const { code = '', message } = error as Error & { code?: string }
      await alert({ text: `安装更新文件失败[${code}]：${message}` })
    }
    progress.value = undefined
  })

  return { progress, percent, progressText, onUpdate }
}
