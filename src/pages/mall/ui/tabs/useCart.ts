import { computed, proxyRefs } from 'vue'
import { Mall, type CartItemVO } from '@/api/mall'
import { usePagedList } from '@/composables/lists/usePagedList'
import { $http, toastNetworkError } from '@/utils/request'

/** A row of the cart; ticks live on the phone alone. */
export interface CartRow extends CartItemVO {
  check?: boolean
}

/** The user's cart. Every change is saved at once. */
export function useCart() {
  /** Changes reach the service one after the other; of several to one row the newest is enough. */
  let saved: Promise<unknown> = Promise.resolve()
  const newest = new Map<string, CartRow>()

  const list = usePagedList<CartRow>(
    async () => {
      await saved
      return $http.post(Mall.cartList)
    },
    { auto: false, end: 'pages' },
  )
  const put = (rows: CartRow[]) => (list.pages = [rows])
  /** One row, or all. A cart that has not come stays unknown: it is not empty. */
  function tick(check: boolean, only?: CartRow) {
    if (list.rows.length) put(list.rows.map((row) => (!only || only.id === row.id ? { ...row, check } : row)))
  }

  function save(changed: CartRow) {
    put(list.rows.map((row) => (row.id === changed.id ? changed : row)))
    newest.set(changed.id, changed)
    saved = saved.then(async () => {
      if (newest.get(changed.id) === changed) await $http.post(Mall.cartReload, changed).catch(toastNetworkError)
    })
    // An answer that is under way knows nothing of it.
    if (list.loading) void list.refresh()
  }

  const ticked = computed(() => list.rows.filter(({ check }) => check))
  const total = computed(() => ticked.value.reduce((sum, { price, goodsSum }) => sum + price * (goodsSum || 1), 0))
  return proxyRefs({ list, put, tick, save, saved: () => saved, ticked, total })
}
