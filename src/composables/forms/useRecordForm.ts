import { watch } from 'vue'
import type { ApiResult } from '@/api/types'
import { useRecord, type OneRecord } from '@/composables/records/useRecord'
import type { Rule } from '@/utils/validate'
import { useForm } from './useForm'

/**
 * A form on a record of the service, drawn by `recordForm`. The record comes whole and goes back whole, with the
 * fields that no row shows; before it has come there is nothing to save.
 */
export function useRecordForm<Form extends OneRecord>(
  call: () => Promise<ApiResult<Form | undefined> | undefined>,
  rules: Rule<keyof Form & string>[],
) {
  const { form, bad, check, saved } = useForm({} as Form, rules)
  const { record, state, load } = useRecord(call, { form: true })
  watch(record, (came) => Object.assign(form, came), { flush: 'sync' })
  return { form, bad, check, saved, state, load }
}
