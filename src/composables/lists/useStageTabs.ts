import { ref } from 'vue'
import { keepState } from '@/platform/pages'
import { usePagedList, type PageAnswer, type PageQuery } from './usePagedList'

interface StageTab {
  name: string
  value: number
}
type Call<T> = (query: PageQuery & { status?: number }) => Promise<PageAnswer<T>>

/** A list with tabs that filter by status; `choose` without a tab shows all rows. */
export function useStageTabs<T>(call: Call<T>) {
  const status = keepState(ref<number>())
  const list = usePagedList((page) => call({ ...page, status: status.value }))

  function choose(tab?: StageTab) {
    status.value = tab?.value
    void list.reload()
  }
  return { list, choose }
}
