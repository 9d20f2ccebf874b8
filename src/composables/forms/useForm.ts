import { nextTick, reactive, ref, watch } from 'vue'
import { toast } from '@/platform/dialogs'
import { usePage } from '@/platform/pages'
import { validateFunction, type Rule } from '@/utils/validate'
import { useDraft } from './useDraft'

/** Rules for required fields: `filled({ name: '请输入姓名！' })`. */
export const filled = <Field extends string>(messages: { [name in Field]: string }) =>
  Object.entries<string>(messages).map(([name, message]): Rule<Field> => ({
    name: name as Field,
    type: 'isNotEmpty',
    message,
  }))

/** Stops the submit while uploads are running. Retries those that failed and tells the user to wait. */
export function hasUnsentFiles(layer: HTMLElement | null) {
  const unsent = layer?.querySelector('.unsent')
  if (!unsent) return false
  for (const retry of layer!.querySelectorAll<HTMLElement>('.unsent .again')) retry.click()
  unsent.scrollIntoView({ block: 'center' })
  toast('还有文件没有传完', { ms: 2000, keepVisible: unsent })
  return true
}

type Rules<Form> = Rule<keyof Form & string>[]

/**
 * A form with validation rules, which may depend on its fields. `check` toasts the first error, scrolls to its row and
 * marks it as `bad` until the form changes. `earlier` is what the user has entered before.
 */
export function useForm<Form extends object>(
  initial: Form,
  rules: Rules<Form> | ((form: Form) => Rules<Form>) = [],
  earlier?: object,
) {
  const form = reactive({ ...initial }) as Form
  const bad = ref<string>()
  const page = usePage()

  function check() {
    if (hasUnsentFiles(page.layer)) return false
    const failed = (Array.isArray(rules) ? rules : rules(form)).find((rule) => !validateFunction(form, [rule]).isOK)
    bad.value = failed?.name
    if (!failed) return true
    const { message } = validateFunction(form, [failed])
    void nextTick(() => {
      const row = page.layer?.querySelector('.bad')
      row?.scrollIntoView({ block: 'center' })
      toast(message, { ms: 2000, keepVisible: row })
    })
    return false
  }
  // `sync`, because a later flush would also clear `bad` for changes made just before the check.
  watch(form, () => (bad.value = undefined), { flush: 'sync' })
  return { form, bad, check, ...useDraft(form, earlier) }
}
