import { current, open } from '@/platform/pages'
import { storage } from '@/platform/storage'
import { installSilently } from './release'

/** An available update, as passed to the update page. */
export interface UpdateInfo {
  version: string
  now_url: string
  /** 1: a resource package (.wgt) is installed in the background. */
  silent: number
  /** 1: the user cannot decline. */
  force: number
  /** 1: ask before downloading on mobile data. */
  net_check: number
  /** Markup. */
  note: string
}

/** The version that the user last declined. */
export const ignoredVersion = {
  get: () => storage.get('update_ignore') || '0.0.0',
  set: (version: string) => storage.set('update_ignore', version),
}

/** Installs the update silently or opens the update page. Mode 1: the user tapped "check for updates". */
export async function checkUpdate(info: UpdateInfo, mode: 0 | 1 = 0): Promise<{ msg: string }> {
  if (info.now_url.endsWith('.wgt') && info.silent === 1) {
    if (mode === 1) return { msg: '已经是最新版本了' }
    void installSilently(info.now_url)
  } else if (mode === 1 || info.force === 1 || ignoredVersion.get() !== info.version) {
    const page = 'pages/index/app-update'
    // The phone may have ended the app while the user looked at the store.
    if (current()?.path !== page) await open(page, { updata_info: JSON.stringify(info) })
  }
  return { msg: '' }
}
