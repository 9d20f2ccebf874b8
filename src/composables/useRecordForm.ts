import type { ApiResult } from '@/api/types'
import { isOK } from '@/utils/request'
import type { Rule } from '@/utils/validate'
import { useForm } from './useForm'
import { useRecord } from './useRecord'

/**
 * A form on a record of the service, drawn by `recordForm`. The record comes whole and goes back whole, with the
 * fields that no row shows; before it has come there is nothing to save.
 */
export function useRecordForm<Form extends object>(
  call: () => Promise<ApiResult<Form> | undefined>,
  rules: Rule<keyof Form & string>[],
) {
  const { form, bad, check } = useForm({} as Form, rules)
  const { state, load } = useRecord(async () => {
    const answer = await call()
    if (isOK(answer)) Object.assign(form, answer.data)
    return answer
  })
  return { form, bad, check, state, load }
}
