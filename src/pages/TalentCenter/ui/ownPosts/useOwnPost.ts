import { computed, proxyRefs } from 'vue'
import type { OnOff, OwnedStage } from '@/api/talentCenter'
import type { ApiResult } from '@/api/types'
import { once } from '@/composables/actions/once'
import { useRecord, type OneRecord } from '@/composables/records/useRecord'

type OwnPost = OneRecord & { id?: string; onOff?: OnOff; onOffRemarks?: string }

interface Actions<T> {
  fetch: () => Promise<ApiResult<T> | undefined>
  /** Changes the state, for example to take a post down. */
  send: (onOff: OnOff) => Promise<unknown>
  /** Opens the form. */
  edit: () => unknown
}

/** One of the user's own posts or notices, for `ownPostPage`. */
export function useOwnPost<T extends OwnPost>(stages: Record<OnOff, OwnedStage>, { fetch, send, edit }: Actions<T>) {
  const { record: loaded, state, load } = useRecord(fetch)
  const record = computed(() => (loaded.value?.id ? loaded.value : undefined))
  const stage = computed(() => record.value && stages[record.value.onOff ?? 0])
  /** Includes the reason of a rejection. */
  const message = computed(() =>
    [stage.value?.message, stage.value?.mark === 'bad' && record.value?.onOffRemarks].filter(Boolean).join(''),
  )

  const { run: act, busy } = once(async () => {
    const next = stage.value?.next
    // Reloads after an error, too: the state may have changed.
    await (next === undefined ? edit() : send(next).finally(load))
  })
  return proxyRefs({ record, state, load, stage, message, act, busy })
}
