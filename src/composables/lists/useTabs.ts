import { computed, nextTick, ref, watch } from 'vue'
import { keepState, usePage } from '@/platform/pages'

interface TabList {
  hasResult: boolean
  reload(): Promise<void>
}

/**
 * Tabs for lists with `auto: false`. Each tab keeps its rows and scroll position; with `keep: false` it reloads whenever
 * it is selected.
 */
export function useTabs<List extends TabList>(lists: List[], { keep = true, start = 0 } = {}) {
  const page = usePage()
  const cur = keepState(ref(start))
  const list = computed(() => lists[cur.value]!)
  const scrollTops = new Map<number, number>()

  watch(cur, async (now, before) => {
    scrollTops.set(before, page.scrollTop.value)
    if (!keep || !list.value.hasResult) void list.value.reload()
    await nextTick()
    page.scrollTo(keep ? (scrollTops.get(now) ?? 0) : 0)
  })
  void list.value.reload()

  return { cur, list }
}
