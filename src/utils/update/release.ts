import { $base } from '@/config/base'
import { isWebAddress } from '@/platform/browser'
import { installNative, installPages } from '@/platform/install'
import { download } from '@/platform/network'

/** A release is a native package (.apk) or new pages for the installed one (.wgt). */
const isPages = (url: string) => url.endsWith('.wgt')
export const isPackage = (url: string) => isPages(url) || url.endsWith('.apk')

/** `code` helps whoever is told of it on the phone. */
class InstallError extends Error {
  readonly code: string
  constructor(code: string, message: string) {
    super(message)
    this.code = code
  }
}

/** Why this build would refuse a release. Pages are code: they come over https only, and from the publisher only. */
export function faultOf(url: string) {
  if (!isWebAddress(url)) return new InstallError('address', '更新的地址打不开')
  if (!isPages(url)) return undefined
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

/** True when the new release runs from the next start on; a native package is the system's to install. */
export async function installRelease(url: string, file: Blob): Promise<boolean> {
  if (!isPages(url)) {
    await installNative(file)
    return false
  }
  const fault = faultOf(url)
  if (fault) throw fault
  await checkSignature(url, file)
  await installPages(file, $base.baseVersion)
  return true
}

/** In the background: whatever fails is tried again at the next start. */
export async function installSilently(url: string) {
  try {
    await installRelease(url, await download(url))
  } catch (error) {
    console.debug('silent update', error)
  }
}
