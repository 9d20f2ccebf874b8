import { watch } from 'vue'
import type { ApiResult } from '@/api/types'
import { useHandOver } from '@/store/handOver'
import { useRecord } from './useRecord'

/** The talent file or a part of it: asked for again whenever one of its forms has changed something. */
export function useFileRecord<T>(call: () => Promise<ApiResult<T> | undefined>) {
  const { record, state, load } = useRecord(call)
  const handOver = useHandOver()
  watch(() => handOver.archivesIsAgain, load)
  return { record, state, load }
}
