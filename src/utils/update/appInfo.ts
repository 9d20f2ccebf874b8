import { Common, type VersionRecord } from '@/api/common'
import { $base } from '@/config/base'
import { systemName } from '@/platform/device'
import { toast } from '@/platform/dialogs'
import { $http, isOK } from '@/utils/request'
import { checkUpdate, type UpdateInfo } from './app-update-check'
import { releaseError } from './release'

const number = (part: string) => Number(/^\d+/.exec(part)?.[0])

/** True when `remote` is newer. Compares four parts; a part with more digits is newer, so "1.08" follows "1.9". */
export function compareVersion(local?: string, remote?: string) {
  if (!local || !remote) return false
  const ours = local.split('.', 4)
  const theirs = remote.split('.', 4)
  for (const [i, part] of ours.slice(0, theirs.length).entries()) {
    const other = theirs[i]!
    if (number(other) > number(part) || other.length > part.length) return true
    if (number(other) < number(part)) return false
  }
  return theirs.length > ours.length && remote.startsWith(local)
}

/**
 * The native package if it is newer, otherwise the resource package if that is newer. Packages that this build would
 * refuse are skipped: a forced update would lock the user out.
 */
export function findUpdate(record: VersionRecord, system: string): UpdateInfo | undefined {
  const ios = system === 'ios'
  // The App Store has schemes of its own for the same addresses.
  const iosUrl = record.iosUrl?.replace(/^itms(-appss?)?:/, 'https:')
  if (system === 'web' || (ios && record.iosAudit)) return
  const [version, now_url] = compareVersion($base.baseVersion, record.baseVersion)
    ? [record.baseVersion, ios ? iosUrl : record.androidUrl]
    : compareVersion($base.version, record.wgtVersion)
      ? [record.wgtVersion, record.wgtUrl?.[0]?.value]
      : []
  if (!version || !now_url || releaseError(now_url)) return
  const { silent = 0, force = 0, netCheck = 0, content = '' } = record
  return { version, now_url, silent, force, net_check: netCheck, note: content }
}

/** Checks for updates; see `checkUpdate` for `mode`. */
export async function getAppInfo(mode: 0 | 1) {
  const answer = await $http.get(Common.version, undefined, { load: false, hideAuth: true })
  const info = isOK(answer) && answer.data ? findUpdate(answer.data, systemName) : undefined
  if (!info) return
  const { msg } = await checkUpdate(info, mode)
  if (msg) toast(msg)
}
