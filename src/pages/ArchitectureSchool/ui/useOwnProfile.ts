import type { Path } from '@/api/path'
import type { PageVO } from '@/api/types'
import { once } from '@/composables/actions/once'
import { useRecordForm } from '@/composables/forms/useRecordForm'
import { requireLogin } from '@/composables/signIn/requireLogin'
import { toast } from '@/platform/dialogs'
import { usePage } from '@/platform/pages'
import { useSession } from '@/store/session'
import { $http, isOK, rowsOf, toastNetworkError } from '@/utils/request'
import type { Rule } from '@/utils/validate'

interface Profile {
  id?: string
  userId?: string
  ynPublish?: 0 | 1
}

export type Query = { userId: string }
/**
 * The user's profile is the first record of a list. It is never requested without a user id, because the service would
 * return other users' records, and saving would overwrite them. `defaults` fills a new profile.
 */
export function useOwnProfile<T extends Profile>(
  paths: { list: Path<PageVO<T>>; submit: Path<null> },
  rules: Rule<keyof T & string>[],
  successText: string,
  defaults: object = {},
) {
  const { query } = usePage<Query>()
  const session = useSession()
  const owner = () => query.userId || session.userId

  async function loadOwn() {
    const userId = owner()
    const answer = userId ? await $http.get(paths.list, { userId }) : undefined
    if (!isOK(answer)) return
    const record = rowsOf<T>(answer.data).find((record) => record.userId === userId)
    // The service expects the loaded value of `ynPublish` as `ynPublishs` when the profile is saved.
    const published = record && 'ynPublish' in record && { ynPublishs: record.ynPublish === 1 }
    return { ...answer, data: { ...(record ?? defaults), ...published } as T }
  }
  const { form, saved, check, load, ...rest } = useRecordForm<T & { records?: never; [Symbol.iterator]?: never }>(
    loadOwn,
    rules,
  )

  /** Finds the id of a new profile. Returns whether the service has answered: it may not list the profile yet. */
  async function loadId() {
    const found = await loadOwn()
    if (found?.data.id) Object.assign(form, { id: found.data.id })
    return !!found
  }
  let isSent = false

  const { run: save, busy } = once(async () => {
    if (!check()) return
    // Sent again without its id, it could become a second one.
    if (isSent && !form.id && !(await loadId())) return
    isSent = true
    const answer = await $http.post(paths.submit, { ...form, userId: owner() }).catch(toastNetworkError)
    if (answer && !isOK(answer)) return
    if (answer) toast(successText, { ms: 2000 })
    if (!form.id) await loadId().catch(() => undefined)
    if (answer) await saved()
  })
  return { form, busy, save, loadOwn, load: requireLogin(load), ...rest }
}
