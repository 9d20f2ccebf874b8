import { computed, proxyRefs, reactive } from 'vue'
import { useTraining } from '@/store/training'

/** What a page of records shows: those of one sub-category of the training, and of one of the `kinds`. */
export function useRecordFilter<Kind extends { title: string }>(kinds: Kind[]) {
  const training = useTraining()
  const places = reactive([0, 0])
  return proxyRefs({
    menus: computed(() => [training.list, kinds].map((list, i) => ({ list, index: places[i]! }))),
    category: computed(() => training.list[places[0]!]),
    kind: computed(() => kinds[places[1]!]!),
    choose: (entry: number, menu: number) => void (places[menu] = entry),
  })
}
export type RecordFilter = ReturnType<typeof useRecordFilter>
