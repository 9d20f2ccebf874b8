import type { Path } from '@/api/path'
import { entryCalls, type FileLists } from '@/api/userCenter'
import { once } from '@/composables/once'
import { holds, sendNew } from '@/composables/sendNew'
import { takeFields } from '@/composables/takeFields'
import { useFileChanged } from '@/composables/fileChange'
import { useForm } from '@/composables/useForm'
import { confirm } from '@/platform/dialogs'
import { usePage } from '@/platform/pages'
import { storage } from '@/platform/storage'
import { rowsOf } from '@/utils/received'
import { $http, isOK } from '@/utils/request'
import type { Rule } from '@/utils/validate'

interface Entry {
  id?: string
}

/** The entry that was handed over. Old ones say "undefined" where they have nothing. */
const handed = () =>
  Object.fromEntries(Object.entries(storage.get('newArchives') || {}).filter(([, value]) => value !== 'undefined'))

/** The form of one entry of a list: a new one, or with the query `postType` the one that was handed over. */
export function useSection<List extends keyof FileLists>(
  list: List,
  rules: Rule<keyof FileLists[List][number] & string>[],
) {
  const given: FileLists[List][number] = usePage().query.postType ? handed() : {}
  const isNew = !given.id
  const { form, bad, check } = useForm(given, rules)
  takeFields(form)

  const { save, update, remove, ...calls } = entryCalls[list]
  async function entries() {
    const answer = await $http.get(calls.list as Path<Entry[]>, { current: 1, size: 99 }, { load: false })
    if (!isOK(answer)) throw new Error('nobody knows what arrived')
    return rowsOf(answer.data)
  }
  let sent: Entry = {}
  /** An entry that arrived without an answer is changed from then on. */
  const sendEntry = sendNew(async () => {
    form.id ??= (await entries()).find((entry) => holds(entry, sent))?.id
    return false
  })
  const sendRemoval = sendNew(async () => (await entries()).every(({ id }) => id !== form.id))

  const changed = useFileChanged()
  const { run, busy } = once((action: () => Promise<unknown>) => action())

  async function postEntry() {
    if (!check()) return
    const answer = await sendEntry(() => {
      sent = { ...form }
      return $http.post(form.id ? update : save, sent)
    })
    if (isOK(answer)) await changed(isNew ? '新增成功！' : '修改成功！')
  }
  async function deleteEntry(question: string) {
    if (!(await confirm({ title: '温馨提示', text: question }))) return
    const { id: ids } = form
    const answer = await sendRemoval(() => $http.post(`${remove}?ids=${ids}` as Path<null>, { ids }))
    if (isOK(answer)) await changed('删除成功！')
  }

  return {
    form,
    bad,
    section: {
      isNew,
      busy,
      postVEven: () => run(postEntry),
      postDeteleEven: (question: string) => run(() => deleteEntry(question)),
    },
  }
}
