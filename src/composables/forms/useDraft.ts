import { isRef, nextTick, onMounted, onScopeDispose, toValue, watch } from 'vue'
import { confirm, dismissDialog } from '@/platform/dialogs'
import { keep, onBack, onHandBack, usePage } from '@/platform/pages'
import { UnNullString } from '@/utils/tool'

/** An emptied form is kept, but nobody is asked about it. */
const hasInput = (form: object) => (isRef(form) ? [form.value] : Object.values(form)).some(UnNullString)

/** Copies into the form what pickers and editor pages hand back. */
export function fillFromPicker(form: object) {
  const { unsaved } = usePage()
  onHandBack((fields) => {
    Object.assign(form, fields)
    unsaved.add(form)
  })
}

/**
 * Asks before the user leaves a page with unsaved input, and keeps that input when the phone drops the page. If the page
 * stays open after saving, call `saved`. `isRestored`: the form holds what the user had entered then, or `earlier`.
 */
export function useDraft(form: object, earlier?: object) {
  const page = usePage()
  const fields = () => page.layer?.querySelector('.van-field, .bar-input, textarea, .file-row, .upload-pics')
  const { unsaved } = page
  const forget = () => unsaved.delete(form)

  const left = (isFilled: boolean) => (unsaved.has(form) && hasInput(form) === isFilled ? toValue(form) : undefined)
  // After the user has closed the app, only a "draft:" brings the page back. An emptied form, as after a comment, doesn't.
  const typed = keep(() => left(true), 'draft:')
  const emptied = keep(() => left(false), 'emptied:')
  const draft = typed ?? emptied ?? earlier
  if (draft !== undefined) {
    if (isRef(form)) form.value = draft
    else Object.assign(form, draft)
    unsaved.add(form)
  }

  // Changes before the first touch, or while no field is shown, are loaded data and not the user's input.
  let touched = false
  const touch = () => (touched = true)
  onMounted(() => {
    for (const type of ['click', 'input']) page.layer?.addEventListener(type, touch, { capture: true, once: true })
  })
  watch(form, () => touched && fields() && unsaved.add(form))

  let asking = false
  onBack(async (by) => {
    if (by === 'page' || [...unsaved].find(hasInput) !== form || page.isDone || !fields()) return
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

  async function saved() {
    // The watcher above runs first.
    await nextTick()
    forget()
  }
  return { saved, isRestored: draft !== undefined }
}
