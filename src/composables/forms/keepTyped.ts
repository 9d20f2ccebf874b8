import { isRef, nextTick, onMounted, onScopeDispose, watch } from 'vue'
import { confirm, dismissDialog } from '@/platform/dialogs'
import { onBack, usePage } from '@/platform/pages'
import { UnNullString } from '@/utils/tool'

/** The forms of each page that hold what a person typed. The first of them asks for all. */
const typedIn = new WeakMap<object, Set<object>>()

/**
 * A thumb that slips costs nobody a form: while its fields are there, the user's way out of the page asks first. What
 * was saved on a page that stays open is told to the returned function.
 */
export function keepTyped(form: object) {
  const page = usePage()
  const fields = () => page.layer?.querySelector('.van-field, .bar-input, textarea')
  const values = () => (isRef(form) ? [form.value] : Object.values(form))
  const typed = typedIn.get(page) ?? new Set()
  typedIn.set(page, typed)
  const forget = () => typed.delete(form)
  // What the service fills in, before the first touch or before a field is there, is not the person's work.
  let touched = false
  const touch = () => (touched = true)
  onMounted(() => {
    for (const act of ['click', 'input']) page.layer?.addEventListener(act, touch, { capture: true, once: true })
  })
  watch(form, () => {
    if (!values().some(UnNullString)) forget()
    else if (touched && fields()) typed.add(form)
  })

  let asking = false
  onBack(async (by) => {
    if (by === 'page' || [...typed][0] !== form || page.changing || !fields()) return
    asking = true
    const leaves = await confirm({
      title: '温馨提示',
      text: '离开后，填写的内容不会保留',
      confirmText: '离开',
      cancelText: '继续填写',
      destructive: true,
    })
    asking = false
    return leaves
  })
  // A form that was on its way may arrive meanwhile, and its page closes: the question goes with it.
  onScopeDispose(() => {
    forget()
    if (asking) dismissDialog()
  })

  return async () => {
    // The changes of this moment are seen first.
    await nextTick()
    forget()
  }
}
