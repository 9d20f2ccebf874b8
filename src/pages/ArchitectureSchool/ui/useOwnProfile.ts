import type { Path } from '@/api/path'
import type { PageVO } from '@/api/types'
import { once } from '@/composables/actions/once'
import { useRecordForm } from '@/composables/forms/useRecordForm'
import { toast } from '@/platform/dialogs'
import { usePage } from '@/platform/pages'
import { useSession } from '@/store/session'
import { rowsOf } from '@/utils/received'
import { $http, isOK, tellLost } from '@/utils/request'
import type { Rule } from '@/utils/validate'

interface Profile {
  id?: string
  userId?: string
}

/**
 * What a student tells of themselves, as the first record of a list: it is changed from then on. Nothing is asked for
 * without its owner, or a stranger's would come and be written over.
 */
export function useOwnProfile<T extends Profile>(
  paths: { list: Path<PageVO<T>>; submit: Path<null>; remove?: Path<null> },
  rules: Rule<keyof T & string>[],
  done: string,
) {
  const userId = usePage().query.userId || useSession().userId
  const { form, saved, check, load, ...rest } = useRecordForm<T & { records?: never; [Symbol.iterator]?: never }>(
    async () => {
      const answer = userId ? await $http.get(paths.list, { userId }) : undefined
      if (!isOK(answer)) return
      const own = rowsOf<T>(answer.data).find((record) => record.userId === userId)
      return { ...answer, data: (own ?? {}) as T }
    },
    rules,
  )

  const { run: save, busy } = once(async () => {
    if (!check()) return
    const answer = await $http.post(paths.submit, { ...form, userId }).catch(tellLost)
    if (answer && !isOK(answer)) return
    if (answer) toast(done, { ms: 2000 })
    // A new record has an id from now on, if it arrived: the next save changes that one.
    if (!form.id) await load()
    if (answer) await saved()
  })
  return { form, busy, save, load, ...rest }
}
