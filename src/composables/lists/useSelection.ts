import { computed, proxyRefs, ref } from 'vue'
import { keepState } from '@/platform/pages'

/**
 * Selects rows of a list. `chosen` holds the selected rows that are in the list now; `selectedIds` also those that a
 * filter hides.
 */
export function useSelection<Row extends { id: string }>(rows: () => Row[]) {
  const ids = keepState(ref(new Set<string>()))
  const has = ({ id }: Row) => ids.value.has(id)
  const chosen = computed(() => rows().filter(has))
  const all = computed(() => chosen.value.length > 0 && chosen.value.length === rows().length)

  return proxyRefs({
    chosen,
    selectedIds: computed(() => [...ids.value]),
    all,
    has,
    toggle: ({ id }: Row) => void (ids.value.delete(id) || ids.value.add(id)),
    toggleAll: () => void (ids.value = new Set(all.value ? [] : rows().map(({ id }) => id))),
    clear: () => ids.value.clear(),
  })
}
