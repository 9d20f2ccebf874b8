import { computed, proxyRefs } from 'vue'
import type { OnOff, OwnedStage } from '@/api/talentCenter'
import type { ApiResult } from '@/api/types'
import { once } from '@/composables/actions/once'
import { useRecord, type OneRecord } from '@/composables/records/useRecord'
import { below } from '@/platform/pages'

type Owned = OneRecord & { id?: string; onOff?: OnOff; onOffRemarks?: string }

interface Ways<T> {
  ask: () => Promise<ApiResult<T> | undefined>
  /** Sends the state that the next step leads to. */
  send: (onOff: OnOff) => Promise<unknown>
  /** Opens the form, which tells this page to load again. */
  edit: () => unknown
}

/** A post or notice of the user's own, drawn by `ownedPage`: how it stands, and the step that it can take from there. */
export function useOwned<T extends Owned>(stages: Record<OnOff, OwnedStage>, { ask, send, edit }: Ways<T>) {
  const { record: came, state, load } = useRecord(ask)
  /** Of what could not be loaded anew nobody knows how it stands. */
  const record = computed(() => (state.value === 'failed' || !came.value?.id ? undefined : came.value))
  const stage = computed(() => record.value && stages[record.value.onOff ?? 0])
  /** A refusal is told with its reason. */
  const told = computed(() =>
    [stage.value?.told, stage.value?.mark === 'bad' && record.value?.onOffRemarks].filter(Boolean).join(''),
  )

  const list = below<{ callback(): unknown }>()
  function callback() {
    list?.callback?.()
    return load()
  }
  const { run: act, busy } = once(async () => {
    const next = stage.value?.next
    // Refused or lost, the step may have been taken before: what is loaded says so.
    await (next === undefined ? edit() : send(next).finally(callback))
  })
  return proxyRefs({ record, state, load, stage, told, act, busy, callback })
}
