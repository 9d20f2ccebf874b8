import { ref, shallowRef } from 'vue'
import type { ApiResult } from '@/api/types'
import type { PageAnswer } from '@/composables/lists/usePagedList'
import { onSignIn } from '@/composables/signIn/onSignIn'
import { isOK, recordOf, rowsOf } from '@/utils/request'
import { onDataChange } from './onDataChange'
import { useRetries } from './useRetries'

/** 'gone': the service has no such record, or has it no longer. */
export type LoadState = 'loading' | 'ready' | 'failed' | 'gone'

interface Settings {
  /** Reloads each time the page is shown again, because others change the record, too. */
  onShow?: boolean
  /** False if the user edits the record, or is in the middle of it: then it only loads again after a failure. */
  reloads?: boolean
}

/**
 * Loads at once, after a sign-in, and with `load`. The previous data stays when a request fails or returns nothing. After no
 * response, `useRetries` tries again. Without a `call` there is nothing to load: `state` is "ready" without a record.
 */
function useAnswer<Data, Kept>(
  call: (() => Promise<ApiResult<Data> | undefined>) | undefined,
  take: (data: Data) => Kept,
  { onShow, reloads = true }: Settings = {},
) {
  const record = shallowRef<Kept>()
  const state = ref<LoadState>('loading')
  let latest = 0
  const ask = useRetries(load, onShow)

  async function load() {
    if (!call) return void (state.value = 'ready')
    const own = ++latest
    state.value = 'loading'
    const answer = await ask(call)
    if (own !== latest) return
    const data = isOK(answer) ? take(answer.data) : undefined
    if (data) record.value = data
    state.value = data ? 'ready' : isOK(answer) && !answer.data && !record.value ? 'gone' : 'failed'
  }
  if (!onShow) {
    void load()
    onSignIn((wasVisitor) => ((wasVisitor && reloads) || state.value !== 'ready') && load())
  }

  return { record, state, load }
}

/** Not a list or a page of one; use `useRows` for these. */
export type OneRecord = object & { [Symbol.iterator]?: never; records?: never }

/** Loads one record, and again after changes on other pages. */
export function useRecord<T extends OneRecord>(
  call?: () => Promise<ApiResult<T | undefined> | undefined>,
  settings: Settings = {},
) {
  const answer = useAnswer(call, (data) => recordOf(data) as T | undefined, settings)
  if (settings.reloads !== false && !settings.onShow) onDataChange(answer.load)
  return answer
}

/** Loads a list that has no pages. Most are choices or banners; others need `onDataChange(load)`. */
export function useRows<T>(call: () => Promise<PageAnswer<T>>, settings?: Settings) {
  const { record: rows, ...rest } = useAnswer(call, rowsOf<T>, settings)
  return { rows, ...rest }
}
