import type { OnOff } from '@/api/talentCenter'
import type { ApiResult } from '@/api/types'
import { once } from '@/composables/actions/once'
import { sendChange } from '@/composables/actions/sendChange'
import { hasFields, sendNew } from '@/composables/actions/sendNew'
import { fillFromPicker } from '@/composables/forms/fillFromPicker'
import { useFormEnd } from '@/composables/forms/useFormEnd'
import { useRecordForm } from '@/composables/forms/useRecordForm'
import type { PageAnswer } from '@/composables/lists/usePagedList'
import type { OneRecord } from '@/composables/records/useRecord'
import { toast } from '@/platform/dialogs'
import { isOK, recordOf, requireData, rowsOf } from '@/utils/request'
import type { Rule } from '@/utils/validate'

type Owned = OneRecord & { id?: string; orderNo?: string; onOff?: OnOff; createTime?: string; updateTime?: string }

interface Release<Form> {
  /** What is published, as the person is told. */
  name: string
  /** A new one as it begins; or else what asks for the one that is edited, and what the form shows of it in its own way. */
  begin: Form
  stored?: () => Promise<ApiResult<Form> | undefined>
  shown: (record: Form) => Form
  rules: Rule<keyof Form & string>[]
  send: (form: Form) => Promise<ApiResult<null> | undefined>
  /** The user's own, newest first, and the fields that come back in them as they were sent. */
  newest: () => Promise<PageAnswer<Form>>
  kept: (keyof Form)[]
}

/** The form of a post or labour notice, drawn by `releaseForm`: kept for later (0), or published (1) after a review. */
export function useRelease<Form extends Owned>(given: Release<Form>) {
  const { name, begin, stored, shown, rules, send, newest, kept } = given

  const { form, bad, check, state, load } = useRecordForm(async () => {
    if (!stored) return { code: 200, data: begin }
    const answer = await stored()
    const record = isOK(answer) ? recordOf(answer.data) : undefined
    // Without its id it would go out as a new one.
    return record?.id ? { code: 200, data: { ...record, ...shown(record) } } : undefined
  }, rules)
  fillFromPicker(form)

  const is = (row: Form, sent: Form) => hasFields(row, Object.fromEntries(kept.map((field) => [field, sent[field]])))
  const own = async () => rowsOf(requireData(await newest()))
  const add = sendNew({ rows: own, is, key: ({ id }) => id })
  let edited = {} as Form
  const edit = sendChange(async () => {
    const there = stored ? requireData(await stored()) : (await own()).find(({ id }) => id === edited.id)
    return !!there && !there.onOff === !edited.onOff && is(there, edited)
  })
  async function submit(onOff: 0 | 1) {
    if (!form.id) {
      const answer = await add(form, (record) => send({ ...record, onOff }))
      const { found } = answer ?? {}
      if (!found || !found.onOff === !onOff) return answer
      // It was kept without an answer: that one is published now.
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
