import { ref, shallowRef } from 'vue'
import type { ApiResult } from '@/api/types'
import { isOK } from '@/utils/request'

export type LoadState = 'loading' | 'ready' | 'failed'

/** One record of the service: asked for at once, again with `load`; a failure keeps what was there. */
export function useRecord<T>(call: () => Promise<ApiResult<T> | undefined>) {
  const record = shallowRef<T>()
  const state = ref<LoadState>('loading')
  let latest = 0

  async function load() {
    const own = ++latest
    state.value = 'loading'
    const answer = await call().catch(() => undefined)
    if (own !== latest) return
    const there = isOK(answer) && answer.data !== null && answer.data !== undefined
    if (there) record.value = answer.data
    state.value = there ? 'ready' : 'failed'
  }
  void load()

  return { record, state, load }
}
