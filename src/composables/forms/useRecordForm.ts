import { watch } from 'vue'
import type { ApiResult } from '@/api/types'
import { useRecord, type OneRecord } from '@/composables/records/useRecord'
import type { Rule } from '@/utils/validate'
import { fillFromPicker } from './useDraft'
import { useForm } from './useForm'

/**
 * A form for an existing record, shown by `recordForm`. It keeps the fields that have no row, so that saving sends the
 * whole record back.
 */
export function useRecordForm<Form extends OneRecord>(
  call: () => Promise<ApiResult<Form | undefined> | undefined>,
  rules: Rule<keyof Form & string>[],
) {
  const { form, bad, check, saved } = useForm({} as Form, rules)
  fillFromPicker(form)
  const { record, state, load } = useRecord(call, { reloads: false })
  // What the form holds already is the user's: it was there before the phone dropped the page, or comes from a picker.
  watch(record, (loaded) => Object.assign(form, { ...loaded, ...form }), { flush: 'sync' })
  return { form, bad, check, saved, state, load }
}
