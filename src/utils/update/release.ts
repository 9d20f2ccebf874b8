import { $base } from '@/config/base'
import { isWebAddress } from '@/platform/browser'
import { installNative, installPages } from '@/platform/install'
import { download } from '@/platform/network'

/** A resource package holds new pages for the installed native package. */
const isResources = (url: string) => url.endsWith('.wgt')
/** Other addresses lead to an app store. */
export const isPackage = (url: string) => isResources(url) || url.endsWith('.apk')

/** The update page shows the `code`, for support. */
class InstallError extends Error {
  readonly code: string
  constructor(code: string, message: string) {
    super(message)
    this.code = code
  }
}

/** Why this build refuses a release. Resource packages are code: they need https and the publisher's signature. */
export function releaseError(url: string) {
  if (!isWebAddress(url)) return new InstallError('address', '更新的地址打不开')
  if (!isResources(url)) return undefined
  if (!url.startsWith('https://')) return new InstallError('address', '更新包的地址不安全')
  return $base.updateKey ? undefined : new InstallError('key', '这个版本不接受更新包')
}

const signing = { name: 'RSASSA-PKCS1-v1_5', hash: 'SHA-256' }

async function checkSignature(url: string, file: Blob) {
  const signature = await download(`${url}.sig`)
  const publisher = Uint8Array.from(atob($base.updateKey), (letter) => letter.charCodeAt(0))
  const key = await crypto.subtle.importKey('spki', publisher, signing, false, ['verify'])
  if (!(await crypto.subtle.verify(signing, key, await signature.arrayBuffer(), await file.arrayBuffer())))
    throw new InstallError('signature', '更新包的签名不对')
}

/** Returns true when the release is active after a restart; native packages are installed by the system. */
export async function installRelease(url: string, file: Blob): Promise<boolean> {
  if (!isResources(url)) {
    await installNative(file)
    return false
  }
  const error = releaseError(url)
  if (error) throw error
  await checkSignature(url, file)
  await installPages(file, $base.baseVersion)
  return true
}

/** Errors are ignored: the next start of the app tries again. */
export async function installSilently(url: string) {
  try {
    await installRelease(url, await download(url))
  } catch (error) {
    console.debug('silent update', error)
  }
}
