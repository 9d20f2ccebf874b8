import type { Path } from '@/api/path'
import type { PageVO } from '@/api/types'
import { once } from '@/composables/actions/once'
import { hasFields, newestRows, sendNew } from '@/composables/actions/sendNew'
import { useFormEnd } from '@/composables/forms/useFormEnd'
import { useRecordForm } from '@/composables/forms/useRecordForm'
import { usePage } from '@/platform/pages'
import { $http, isOK, recordOf } from '@/utils/request'
import type { Rule } from '@/utils/validate'

interface Kind<Row, Form> {
  list: Path<PageVO<Row>>
  /** The record's id follows. */
  info: Path<Row>
  add: Path<null>
  update: Path<null>
  /** The form's own fields, made of the record's. */
  read: (row: Row) => Form
  /** And back. */
  write: (form: Form) => Row
  rules: Rule<keyof Form & string>[]
  /** What the list tells back as it was sent. */
  told: (keyof Row & string)[]
  done: string
}

export type Query = { id?: string; companyId?: string }
/** A form for what the owner of a company keeps: the query's `id` is edited, or a new one added to `companyId`. */
export function useOwnRecord<Row extends object, Form extends Row>(kind: Kind<Row, Form>) {
  const { id, companyId } = usePage<Query>().query
  const { form, check, ...rest } = useRecordForm<Form>(async () => {
    const answer = id ? await $http.get<Row>(`${kind.info}${id}`) : { code: 200, data: { companyId } as Row }
    const row = recordOf(answer?.data)
    return answer && { ...answer, data: row && kind.read(row) }
  }, kind.rules)

  const send = sendNew({
    rows: () => newestRows(kind.list, { certEnname: '', companyId }),
    is: (row, sent: Row) => hasFields(row, Object.fromEntries(kind.told.map((field) => [field, sent[field]]))),
  })
  const { tellSuccess } = useFormEnd()
  const { run: submit, busy } = once(async () => {
    if (!check()) return
    const row = kind.write(form)
    const answer = await (id ? $http.post(kind.update, row) : send(row, (sent) => $http.post(kind.add, sent)))
    if (isOK(answer)) await tellSuccess(kind.done)
  })
  return { form, submit, busy, ...rest }
}
