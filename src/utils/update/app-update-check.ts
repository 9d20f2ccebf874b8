import { open } from '@/platform/pages'
import { storage } from '@/platform/storage'
import { installSilently } from './release'

/** An offered release, as the update page gets it. */
export interface UpdateInfo {
  version: string
  now_url: string
  /** 1: a resource package installs itself in the background. */
  silent: number
  /** 1: cannot be declined. */
  force: number
  /** 1: asks before it downloads outside WiFi. */
  net_check: number
  /** Markup. */
  note: string
}

/** Version of the last offer that the person closed. */
export const ignoredVersion = {
  get: () => storage.get('update_ignore') || '0.0.0',
  set: (version: string) => storage.set('update_ignore', version),
}

/** Installs, offers or keeps quiet. `msg` is what is left to say; mode 1 is a check that the person asked for. */
export async function checkUpdate(info: UpdateInfo, mode: 0 | 1 = 0): Promise<{ msg: string }> {
  if (info.now_url.endsWith('.wgt') && info.silent === 1) {
    if (mode === 1) return { msg: '已经是最新版本了' }
    void installSilently(info.now_url)
  } else if (mode === 1 || info.force === 1 || ignoredVersion.get() !== info.version)
    await open('pages/index/app-update', { updata_info: JSON.stringify(info) })
  return { msg: '' }
}
