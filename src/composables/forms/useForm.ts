import { nextTick, reactive, ref, watch } from 'vue'
import { toast } from '@/platform/dialogs'
import { usePage } from '@/platform/pages'
import { validateFunction, type Rule } from '@/utils/validate'
import { keepTyped } from './keepTyped'

/** Checks of fields that need no more than a value: `filled({ name: '请输入姓名！' })`. */
export const filled = <Field extends string>(messages: { [name in Field]: string }) =>
  Object.entries<string>(messages).map(([name, message]): Rule<Field> => ({
    name: name as Field,
    type: 'isNotEmpty',
    message,
  }))

/** Files that are still on their way would not go with the form. Those that were lost are sent again. */
export function isSending(layer: HTMLElement | null) {
  const unsent = layer?.querySelector('.unsent')
  if (!unsent) return false
  for (const lost of layer!.querySelectorAll<HTMLElement>('.unsent .again')) lost.click()
  unsent.scrollIntoView({ block: 'center' })
  toast('还有文件没有传完', { ms: 2000, keepVisible: unsent })
  return true
}

type Rules<Form> = Rule<keyof Form & string>[]

/**
 * A form's fields and its ordered checks, which may follow from the fields. The first fault is toasted, its row marked
 * and brought into view; the mark goes with the next change of the form.
 */
export function useForm<Form extends object>(initial: Form, rules: Rules<Form> | ((form: Form) => Rules<Form>) = []) {
  const form = reactive({ ...initial }) as Form
  const bad = ref<string>()
  const page = usePage()

  function check() {
    if (isSending(page.layer)) return false
    const fault = (Array.isArray(rules) ? rules : rules(form)).find((rule) => !validateFunction(form, [rule]).isOK)
    bad.value = fault?.name
    if (!fault) return true
    const { message } = validateFunction(form, [fault])
    void nextTick(() => {
      const row = page.layer?.querySelector('.bad')
      row?.scrollIntoView({ block: 'center' })
      toast(message, { ms: 2000, keepVisible: row })
    })
    return false
  }
  // At once: what changed before the check in the same moment says nothing about its fault.
  watch(form, () => (bad.value = undefined), { flush: 'sync' })
  const saved = keepTyped(form)

  return { form, bad, check, saved }
}
