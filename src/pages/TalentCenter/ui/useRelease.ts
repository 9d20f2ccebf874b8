import type { OnOff } from '@/api/talentCenter'
import type { ApiResult } from '@/api/types'
import { once } from '@/composables/actions/once'
import { useFormEnd } from '@/composables/forms/useFormEnd'
import type { PageAnswer } from '@/composables/lists/usePagedList'
import type { OneRecord } from '@/composables/records/useRecord'
import { useRecordForm } from '@/composables/forms/useRecordForm'
import { holds, known, sendNew } from '@/composables/actions/sendNewOld'
import { takeFields } from '@/composables/forms/takeFields'
import { toast } from '@/platform/dialogs'
import { recordOf, rowsOf } from '@/utils/received'
import { isOK } from '@/utils/request'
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
  takeFields(form)

  const fieldsOf = (record: Form) => Object.fromEntries(kept.map((field) => [field, record[field]]))
  let sent = {} as Form
  let wanted: OnOff = 0
  /** What was sent last, as the service has it. */
  async function arrived(since: string) {
    if (stored) return known(await stored())
    const rows = rowsOf(known(await newest())).filter(
      ({ createTime, updateTime = createTime ?? '' }) => updateTime >= since,
    )
    return rows.find((row) => holds(row, form.id ? { id: form.id } : fieldsOf(sent)))
  }
  /** What arrived without an answer is edited from then on, and not sent again if it is as it should be. */
  const sendOnce = sendNew(async (since) => {
    const there = await arrived(since)
    if (!there) return false
    const { id, orderNo, onOff } = there
    const moved = onOff !== form.onOff && !onOff === !wanted
    Object.assign(form, { id, orderNo })
    return moved && holds(there, fieldsOf(form))
  })

  const { toastSaved } = useFormEnd()
  const { run: release, busy } = once(async (onOff: 0 | 1) => {
    if (!check()) return
    wanted = onOff
    const answer = await sendOnce(() => send((sent = { ...form, onOff })))
    if (isOK(answer)) await toastSaved(`${name}发布成功！`)
    else if (answer) toast(answer.msg || `${name}发布失败！`, { ms: 2000 })
  })
  return { form, bad, state, load, release, busy }
}
