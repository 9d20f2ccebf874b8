import { ref, shallowRef } from 'vue'
import type { ApiResult } from '@/api/types'
import type { PageAnswer } from '@/composables/lists/usePagedList'
import { onSignIn } from '@/composables/signIn/onSignIn'
import { onShow } from '@/platform/pages'
import { isOK, recordOf, rowsOf } from '@/utils/request'

export type LoadState = 'loading' | 'ready' | 'failed'

interface Settings {
  /** Loads again each time the page comes back on top. */
  onShow?: boolean
  /** People write on it: a sign-in asks for it only if it did not come before. */
  form?: boolean
}

/**
 * Asks at once, again with `load`, and after a sign-in. A failure keeps what was there, as does an answer without what
 * was asked for.
 */
function useAnswer<Data, Kept>(
  call: () => Promise<ApiResult<Data> | undefined>,
  take: (data: Data) => Kept,
  settings: Settings = {},
) {
  const record = shallowRef<Kept>()
  const state = ref<LoadState>('loading')
  let latest = 0

  async function load() {
    const own = ++latest
    state.value = 'loading'
    const answer = await call().catch(() => undefined)
    if (own !== latest) return
    const came = isOK(answer) ? take(answer.data) : undefined
    if (came) record.value = came
    state.value = came ? 'ready' : 'failed'
  }
  if (settings.onShow) onShow(load)
  else {
    void load()
    onSignIn((first) => ((first && !settings.form) || state.value === 'failed') && load())
  }

  return { record, state, load }
}

/** No list, and no page of one: these are for `useRows`. */
export type OneRecord = object & { [Symbol.iterator]?: never; records?: never }

/** One record of the service. */
export const useRecord = <T extends OneRecord>(
  call: () => Promise<ApiResult<T | undefined> | undefined>,
  settings?: Settings,
) => useAnswer(call, (data) => recordOf(data) as T | undefined, settings)

/** A list of the service that comes whole. */
export function useRows<T>(call: () => Promise<PageAnswer<T>>, settings?: Settings) {
  const { record: rows, ...rest } = useAnswer(call, rowsOf<T>, settings)
  return { rows, ...rest }
}
