import { ref, shallowRef } from 'vue'

export interface DialogText {
  /** The address of a picture. */
  image?: string
  title?: string
  text?: string
  /** Follows the text; a tap dials it, and the dialog stays. */
  phone?: string
  confirmText?: string
  /** Without it the dialog only tells something. */
  cancelText?: string
  /** A yes loses something: the no is the bold button, which one takes by habit. */
  careful?: boolean
  /** After so long it goes by itself, which means no. */
  ms?: number
}
type Answer = boolean | string
interface OpenDialog extends DialogText {
  /** Rises from the foot of the screen and offers these in place of a yes. */
  ways?: string[]
  answer: (given: Answer) => void
  key: symbol
}

interface ToastLook {
  icon?: 'success' | 'fail'
  /** What it speaks of stays in sight. */
  about?: Element | null
}
export const shownToast = shallowRef<ToastLook & { text: string }>()
export const shownDialog = shallowRef<OpenDialog>()
export const shownLoading = ref('')

/** Long enough to be read by somebody who has to look twice. */
const readingTime = (text: string) => 1000 + 120 * text.length

let toastEnd: ReturnType<typeof setTimeout>
export function toast(text: string, { ms = readingTime(text), ...look }: ToastLook & { ms?: number } = {}) {
  clearTimeout(toastEnd)
  shownToast.value = { text, ...look }
  toastEnd = setTimeout(() => (shownToast.value = undefined), ms)
}

// A second dialog waits until the first is answered.
let turn: Promise<unknown> = Promise.resolve()
function ask(dialog: DialogText & { ways?: string[] }): Promise<Answer> {
  const answered = turn.then(
    () =>
      new Promise<Answer>((answer) => {
        shownDialog.value = { ...dialog, answer, key: Symbol() }
        if (dialog.ms) setTimeout(answer, dialog.ms, false)
      }),
  )
  turn = answered.then(() => (shownDialog.value = undefined))
  return answered
}

export const confirm = async (dialog: DialogText) =>
  (await ask({ confirmText: '确定', cancelText: '取消', ...dialog })) === true
export const alert = (dialog: DialogText) => ask({ confirmText: '知道了', ...dialog })
/** One of several ways to go on; nothing when the person takes none. */
export const oneOf = async <Way extends string>(ways: Way[]) => ((await ask({ ways })) || undefined) as Way | undefined

/** The user's back means no. False when no dialog is shown. */
export function refuseDialog() {
  shownDialog.value?.answer(false)
  return !!shownDialog.value
}

/** Shows a waiting sign over the pages until the returned function is called. */
export function loading(text: string) {
  shownLoading.value = text
  return () => void (shownLoading.value = '')
}
