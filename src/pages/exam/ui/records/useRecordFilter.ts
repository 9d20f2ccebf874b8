import { computed, proxyRefs, reactive } from 'vue'
import { keepState } from '@/platform/pages'
import { useTraining } from '@/store/training'

/** Filters records by sub-category of the training and by `kinds`. */
export function useRecordFilter<Kind extends { title: string }>(kinds: Kind[]) {
  const training = useTraining()
  const indexes = keepState(reactive([0, 0]))
  return proxyRefs({
    menus: computed(() => [training.list, kinds].map((list, i) => ({ list, index: indexes[i]! }))),
    category: computed(() => training.list[indexes[0]!]),
    kind: computed(() => kinds[indexes[1]!]!),
    choose: (entry: number, menu: number) => void (indexes[menu] = entry),
  })
}
export type RecordFilter = ReturnType<typeof useRecordFilter>
