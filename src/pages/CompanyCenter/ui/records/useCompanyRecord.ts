import { withId, type Path } from '@/api/path'
import type { PageVO } from '@/api/types'
import { once } from '@/composables/actions/once'
import { newestRows, sendNew } from '@/composables/actions/sendNew'
import { useFormEnd } from '@/composables/forms/useFormEnd'
import { useRecordForm } from '@/composables/forms/useRecordForm'
import { usePage } from '@/platform/pages'
import { $http, isOK, recordOf } from '@/utils/request'
import type { Rule } from '@/utils/validate'

interface Kind<Row, Form> {
  list: Path<PageVO<Row>>
  /** Without the record's id at its end. */
  info: Path<Row>
  add: Path<null>
  update: Path<null>
  toForm: (row: Row) => Form
  toRecord: (form: Form) => Row
  rules: Rule<keyof Form & string>[]
  successText: string
}

export type Query = { id?: string; companyId?: string }
/** A form for a record of the user's company: edits the one with this `id`, or adds one to `companyId`. */
export function useCompanyRecord<Row extends object, Form extends Row>(kind: Kind<Row, Form>) {
  const { id, companyId } = usePage<Query>().query
  const { form, check, ...rest } = useRecordForm<Form>(async () => {
    const answer = id ? await $http.get(withId(kind.info, id)) : { code: 200, data: { companyId } as Row }
    const row = recordOf(answer?.data)
    return answer && { ...answer, data: row && kind.toForm(row) }
  }, kind.rules)

  const send = sendNew({ rows: () => newestRows(kind.list, { certEnname: '', companyId }) })
  const { tellSuccess } = useFormEnd()
  const { run: submit, busy } = once(async () => {
    if (!check()) return
    const row = kind.toRecord(form)
    const answer = await (id ? $http.post(kind.update, row) : send(row, (sent) => $http.post(kind.add, sent)))
    if (isOK(answer)) await tellSuccess(kind.successText)
  })
  return { form, submit, busy, ...rest }
}
