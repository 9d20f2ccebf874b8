import { computed, nextTick, ref, watch } from 'vue'
import { usePage } from '@/platform/pages'

interface TabList {
  asked: boolean
  reload(): Promise<void>
}

/**
 * Tabs over lists made with `auto: false`. Each keeps its rows and its place on the page without a new request;
 * with `keep: false` it loads at every choice.
 */
export function useTabs<List extends TabList>(lists: List[], { keep = true, start = 0 } = {}) {
  const page = usePage()
  const cur = ref(start)
  const list = computed(() => lists[cur.value]!)
  const places = new Map<number, number>()

  watch(cur, async (now, before) => {
    places.set(before, page.scrollTop.value)
    if (!keep || !list.value.asked) void list.value.reload()
    await nextTick()
    page.scrollTo(keep ? (places.get(now) ?? 0) : 0)
  })
  void list.value.reload()

  return { cur, list }
}
