import { computed, nextTick, ref, watch } from 'vue'
import { keepState, usePage } from '@/platform/pages'

interface TabList {
  hasResult: boolean
  reload(): Promise<void>
}

/**
 * Tabs for lists with `auto: false`. Each tab keeps its rows and scroll position; with `reload` it reloads whenever
 * it is selected.
 */
export function useTabs<List extends TabList>(lists: List[], { reload = false, start = 0 } = {}) {
  const page = usePage()
  const cur = keepState(ref(start))
  const list = computed(() => lists[cur.value]!)
  const scrollTops = new Map<number, number>()

  watch(cur, async (now, before) => {
    scrollTops.set(before, page.scrollTop.value)
    if (reload || !list.value.hasResult) void list.value.reload()
    await nextTick()
    page.scrollTo(reload ? 0 : (scrollTops.get(now) ?? 0))
  })
  void list.value.reload()

  return { cur, list }
}
