import { computed, proxyRefs, ref } from 'vue'

/**
 * Rows of a list that are chosen one by one or all at once, to be removed. Those that left it are chosen no longer;
 * `marked` still names them, for a list that shows one kind at a time.
 */
export function useSelection<Row extends { id: string }>(rows: () => Row[]) {
  const ids = ref(new Set<string>())
  const has = ({ id }: Row) => ids.value.has(id)
  const chosen = computed(() => rows().filter(has))
  const all = computed(() => chosen.value.length > 0 && chosen.value.length === rows().length)

  return proxyRefs({
    chosen,
    marked: computed(() => [...ids.value]),
    all,
    has,
    toggle: ({ id }: Row) => void (ids.value.delete(id) || ids.value.add(id)),
    toggleAll: () => void (ids.value = new Set(all.value ? [] : rows().map(({ id }) => id))),
    clear: () => ids.value.clear(),
  })
}
