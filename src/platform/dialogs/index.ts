import { ref, shallowRef } from 'vue'

export interface DialogText {
  /** The address of a picture. */
  image?: string
  title?: string
  text?: string
  /** A number to tap after the text. Calling it keeps the dialog open. */
  phone?: string
  confirmText?: string
  /** Without it the dialog has one button. */
  cancelText?: string
  /** The confirm button loses data, so the cancel button is the highlighted one. */
  destructive?: boolean
  /** Closes by itself after this time, as if cancelled. */
  ms?: number
}
type Answer = boolean | string
interface OpenDialog extends DialogText {
  /** Makes it a sheet at the bottom of the screen with these buttons. */
  options?: string[]
  answer: (given: Answer) => void
  key: symbol
}

interface ToastLook {
  icon?: 'success' | 'fail'
  /** An element the toast must not cover. */
  keepVisible?: Element | null
}
export const shownToast = shallowRef<ToastLook & { text: string }>()
export const shownDialog = shallowRef<OpenDialog>()
export const shownLoading = ref('')

const readingTime = (text: string) => 1000 + 120 * text.length

let toastEnd: ReturnType<typeof setTimeout>
export function toast(text: string, { ms = readingTime(text), ...look }: ToastLook & { ms?: number } = {}) {
  clearTimeout(toastEnd)
  shownToast.value = { text, ...look }
  toastEnd = setTimeout(() => (shownToast.value = undefined), ms)
}

let queue: Promise<unknown> = Promise.resolve()
/** Shows one dialog at a time. */
function ask(dialog: DialogText & { options?: string[] }): Promise<Answer> {
  const answered = queue.then(
    () =>
      new Promise<Answer>((answer) => {
        shownDialog.value = { ...dialog, answer, key: Symbol() }
        if (dialog.ms) setTimeout(answer, dialog.ms, false)
      }),
  )
  queue = answered.then(() => (shownDialog.value = undefined))
  return answered
}

export const confirm = async (dialog: DialogText) =>
  (await ask({ confirmText: '确定', cancelText: '取消', ...dialog })) === true
export const alert = (dialog: DialogText) => ask({ confirmText: '知道了', ...dialog })
/** Resolves to undefined when the user cancels. */
export const chooseOne = async <Option extends string>(options: Option[]) =>
  ((await ask({ options })) || undefined) as Option | undefined

/** Cancels the open dialog. Returns false when there is none. */
export function dismissDialog() {
  shownDialog.value?.answer(false)
  return !!shownDialog.value
}

/** Shows a spinner with this text until the returned function is called. */
export function loading(text: string) {
  shownLoading.value = text
  return () => void (shownLoading.value = '')
}
