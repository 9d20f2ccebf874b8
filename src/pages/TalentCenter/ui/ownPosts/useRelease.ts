import type { OnOff } from '@/api/talentCenter'
import type { ApiResult } from '@/api/types'
import { once } from '@/composables/actions/once'
import { sendChange } from '@/composables/actions/sendChange'
import { hasFields, sendNew } from '@/composables/actions/sendNew'
import { useFormEnd } from '@/composables/forms/useFormEnd'
import { useRecordForm } from '@/composables/forms/useRecordForm'
import type { PageAnswer } from '@/composables/lists/usePagedList'
import type { OneRecord } from '@/composables/records/useRecord'
import { toast } from '@/platform/dialogs'
import { isOK, recordOf, requireData, rowsOf } from '@/utils/request'
import type { Rule } from '@/utils/validate'

type OwnPost = OneRecord & { id?: string; orderNo?: string; onOff?: OnOff; createTime?: string; updateTime?: string }

interface Release<Form> {
  /** For messages to the user. */
  name: string
  initial: Form
  /** Loads an existing record. */
  fetch?: () => Promise<ApiResult<Form> | undefined>
  /** Fields that the form shows differently. */
  toForm: (record: Form) => Form
  rules: Rule<keyof Form & string>[]
  send: (form: Form) => Promise<ApiResult<null> | undefined>
  /** Loads the user's newest records. */
  fetchNewest: () => Promise<PageAnswer<Form>>
  /** Recognise a record that was sent: the service returns them unchanged. */
  sameFields: (keyof Form & string)[]
}

/** The form of a post or labour notice, for `releaseForm`. The user saves a draft (0) or publishes it (1). */
export function useRelease<Form extends OwnPost>({
  name,
  initial,
  fetch,
  toForm,
  rules,
  send,
  fetchNewest,
  sameFields,
}: Release<Form>) {
  const { form, bad, check, state, load } = useRecordForm(async () => {
    if (!fetch) return { code: 200, data: initial }
    const answer = await fetch()
    const record = isOK(answer) ? recordOf(answer.data) : undefined
    // Without an id, saving would create another record.
    return record?.id ? { code: 200, data: { ...record, ...toForm(record) } } : undefined
  }, rules)

  const isSame = (row: Form, sent: Form) => hasFields(row, sent, sameFields)
  const fetchOwn = async () => rowsOf(requireData(await fetchNewest()))
  const add = sendNew({ rows: fetchOwn, matches: isSame, key: ({ id }) => id })
  let edited = {} as Form
  const edit = sendChange(async () => {
    const saved = fetch ? requireData(await fetch()) : (await fetchOwn()).find(({ id }) => id === edited.id)
    // 3 is a refused notice.
    return !!saved && Number(saved.onOff) !== 3 && !saved.onOff === !edited.onOff && isSame(saved, edited)
  })
  async function submit(onOff: 0 | 1) {
    if (!form.id) {
      const answer = await add(form, (record) => send({ ...record, onOff }))
      const { found } = answer ?? {}
      if (!found || !found.onOff === !onOff) return answer
      // An earlier draft was saved although its answer was lost: publish that one.
      Object.assign(form, { id: found.id, orderNo: found.orderNo })
    }
    edited = { ...form, onOff }
    return edit(() => send(edited))
  }

  const { toastSaved } = useFormEnd()
  const { run: release, busy } = once(async (onOff: 0 | 1) => {
    if (!check()) return
    const answer = await submit(onOff)
    if (isOK(answer)) await toastSaved(`${name}发布成功！`)
    else if (answer) toast(answer.msg || `${name}发布失败！`, { ms: 2000 })
  })
  return { form, bad, state, load, release, busy }
}
