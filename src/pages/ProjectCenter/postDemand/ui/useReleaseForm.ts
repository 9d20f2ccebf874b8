import { ProjectCenter } from '@/api/projectCenter'
import { useForm } from '@/composables/forms/useForm'
import { useRows } from '@/composables/records/useRecord'
import { $http } from '@/utils/request'
import { inDays } from './orderForm'

export const endOfDay = (date: string) => `${date} 23:59:59`

/** A form for a project, valid for 30 days by default, and the types to choose from. */
export function useReleaseForm<Form extends object>(initial: (date: string) => Form) {
  const { form: ruleForm } = useForm(initial(inDays(30)))
  const { rows: types } = useRows(() => $http.get(ProjectCenter.getAttr))
  return { ruleForm, types }
}
