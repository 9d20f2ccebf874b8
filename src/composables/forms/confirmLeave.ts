import { isRef, nextTick, onMounted, onScopeDispose, watch } from 'vue'
import { confirm, dismissDialog } from '@/platform/dialogs'
import { onBack, usePage } from '@/platform/pages'
import { UnNullString } from '@/utils/tool'

/** The forms with unsaved input, by page. Only the first one asks. */
const unsavedForms = new WeakMap<object, Set<object>>()

/**
 * Asks before the user leaves a page with unsaved input. If the page stays open after saving, call the returned function.
 */
export function confirmLeave(form: object) {
  const page = usePage()
  const fields = () => page.layer?.querySelector('.van-field, .bar-input, textarea')
  const values = () => (isRef(form) ? [form.value] : Object.values(form))
  const unsaved = unsavedForms.get(page) ?? new Set()
  unsavedForms.set(page, unsaved)
  const forget = () => unsaved.delete(form)
  // Changes before the first touch, or while no field is shown, are loaded data and not the user's input.
  // After a reload the values from other pages are input, too.
  let touched = Object.keys(page.inbox.values).length > 0
  const touch = () => (touched = true)
  onMounted(() => {
    for (const type of ['click', 'input']) page.layer?.addEventListener(type, touch, { capture: true, once: true })
  })
  watch(form, () => {
    if (!values().some(UnNullString)) forget()
    else if (touched && fields()) unsaved.add(form)
  })

  let asking = false
  onBack(async (by) => {
    if (by === 'page' || [...unsaved][0] !== form || page.changing || !fields()) return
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
  // A running submit may succeed and close the page while the dialog is open.
  onScopeDispose(() => {
    forget()
    if (asking) dismissDialog()
  })

  return async () => {
    // The watcher above runs first.
    await nextTick()
    forget()
  }
}
