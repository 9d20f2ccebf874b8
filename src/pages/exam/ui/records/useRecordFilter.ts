import { computed, proxyRefs, ref } from 'vue'
import { keepState } from '@/platform/pages'
import { useTraining } from '@/store/training'
import { useSubject } from '../practice/useSubject'

/** Filters records by sub-category of the training and by `kinds`. */
export function useRecordFilter<Kind extends { title: string }>(kinds: Kind[]) {
  const training = useTraining()
  const { index, subject } = useSubject()
  const indexes = [index, keepState(ref(0))] as const
  return proxyRefs({
    menus: computed(() => [training.list, kinds].map((list, i) => ({ list, index: indexes[i]!.value }))),
    category: subject,
    kind: computed(() => kinds[indexes[1].value]!),
    choose: (entry: number, menu: number) => void (indexes[menu]!.value = entry),
  })
}
export type RecordFilter = ReturnType<typeof useRecordFilter>
