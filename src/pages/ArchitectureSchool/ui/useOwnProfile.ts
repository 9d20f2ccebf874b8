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
 * What a student tells of themselves, as the first record of a list: it is changed from then on. Nothing is asked for
 * without its owner, or a stranger's would come and be written over. Who has none yet begins with `first`.
 */
export function useOwnProfile<T extends Profile>(
  paths: { list: Path<PageVO<T>>; submit: Path<null> },
  rules: Rule<keyof T & string>[],
  done: string,
  first: object = {},
) {
  const { query } = usePage<Query>()
  const session = useSession()
  const owner = () => query.userId || session.userId

  async function own() {
    const userId = owner()
    const answer = userId ? await $http.get(paths.list, { userId }) : undefined
    if (!isOK(answer)) return
    const record = rowsOf<T>(answer.data).find((record) => record.userId === userId)
    // The service also hears whether others could find it when it was loaded.
    const published = record && 'ynPublish' in record && { ynPublishs: record.ynPublish === 1 }
    return { ...answer, data: { ...(record ?? first), ...published } as T }
  }
  const { form, saved, check, load, ...rest } = useRecordForm<T & { records?: never; [Symbol.iterator]?: never }>(
    own,
    rules,
  )

  /** A new record was sent. If it arrived it has an id, and the next save changes that one. */
  let sentNew = false
  async function findId() {
    const found = await own()
    if (!found) return
    Object.assign(form, { id: found.data.id })
    sentNew = false
  }

  const { run: save, busy } = once(async () => {
    if (!check()) return
    if (sentNew) await findId()
    if (sentNew) return
    sentNew = !form.id
    const answer = await $http.post(paths.submit, { ...form, userId: owner() }).catch(toastNetworkError)
    if (answer && !isOK(answer)) return
    if (answer) toast(done, { ms: 2000 })
    if (sentNew) await findId().catch(() => undefined)
    if (answer) await saved()
  })
  return { form, busy, save, own, load: requireLogin(load), ...rest }
}
