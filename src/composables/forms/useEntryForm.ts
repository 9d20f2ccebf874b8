import { withQuery, type Path } from '@/api/path'
import type { ApiResult } from '@/api/types'
import { once } from '@/composables/actions/once'
import { sendChange } from '@/composables/actions/sendChange'
import { sendNew } from '@/composables/actions/sendNew'
import { useTalentFileSave } from '@/composables/cv/talentFileChange'
import { confirm } from '@/platform/dialogs'
import { usePage } from '@/platform/pages'
import { storage } from '@/platform/storage'
import { $http, requireData, rowsOf } from '@/utils/request'
import type { Rule } from '@/utils/validate'
import { fillFromPicker } from './useDraft'
import { useForm } from './useForm'

interface EntryCalls<Entry> {
  list: () => Promise<ApiResult<Entry[]> | undefined>
  save: Path<null>
  update: Path<null>
  remove: Path<null>
}

/** The entry to edit. Old records contain the text "undefined" in empty fields. */
const storedEntry = () =>
  Object.fromEntries(Object.entries(storage.get('newArchives') || {}).filter(([, value]) => value !== 'undefined'))

export type Query = { postType?: string }
/**
 * The form for a list entry of the talent file: a new one, or with the query `postType` the stored one. `idField` is the
 * name under which a deletion sends the id.
 */
export function useEntryForm<Entry extends { id?: string }>(
  { list, save, update, remove }: EntryCalls<Entry>,
  rules: Rule<keyof Entry & string>[],
  idField = 'ids',
) {
  const entry = (usePage<Query>().query.postType ? storedEntry() : {}) as Entry
  const isNew = !entry.id
  const { form, bad, check } = useForm(entry, rules)
  fillFromPicker(form)

  const entries = async () => rowsOf(requireData(await list()))
  const sendEntry = sendNew({ rows: entries })
  const sendRemoval = sendChange(async () => (await entries()).every(({ id }) => id !== form.id))

  const change = useTalentFileSave()
  const { run: postVEven, busy: saving } = once(async () => {
    if (!check()) return
    if (isNew) await change(() => sendEntry(form, (sent) => $http.post(save, sent)), '新增成功！')
    else await change(() => $http.post(update, form), '修改成功！')
  })
  const { run: postDeteleEven, busy: deleting } = once(async (question: string) => {
    if (!(await confirm({ title: '温馨提示', text: question }))) return
    const id = { [idField]: form.id! }
    // The service expects the id in the address and in the body.
    const post = () => $http.post(withQuery(remove, id), id)
    await change(() => sendRemoval(post), '删除成功！')
  })

  return { form, bad, section: { isNew, saving, deleting, postVEven, postDeteleEven } }
}
