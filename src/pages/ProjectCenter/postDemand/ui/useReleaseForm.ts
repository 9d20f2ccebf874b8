import { ProjectCenter } from '@/api/projectCenter'
import { useForm } from '@/composables/forms/useForm'
import { useRows } from '@/composables/records/useRecord'
import { $http } from '@/utils/request'
import { inDays } from './orderForm'

/** A day as the service wants it: the project counts until its end. */
export const endOf = (date: string) => `${date} 23:59:59`

/** A project to be released, valid for 30 days at first, and the types that it may have. */
export function useReleaseForm<Form extends object>(initial: (date: string) => Form) {
  const { form: ruleForm } = useForm(initial(inDays(30)))
  const { rows: types } = useRows(() => $http.get(ProjectCenter.getAttr))
  return { ruleForm, types }
}
