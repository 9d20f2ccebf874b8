import { computed, proxyRefs } from 'vue'
import { Mall, type CartItemVO } from '@/api/mall'
import { usePagedList } from '@/composables/lists/usePagedList'
import { withTimeout } from '@/platform/withTimeout'
import { $http, toastNetworkError } from '@/utils/request'

/** `check` is only stored on the phone. */
export interface CartRow extends CartItemVO {
  check?: boolean
}

/** Saves every change immediately. The cart changes its rows by itself, so it reports none to the lists. */
export function useCart() {
  /**
   * Sends one request at a time. Of several changes to a row, only the latest is sent. Orders and removals wait for it: a
   * change that arrived after them would put the goods back into the cart.
   */
  let saved: Promise<unknown> = Promise.resolve()
  const latest = new Map<string, CartRow>()

  const list = usePagedList<CartRow>(
    async () => {
      await saved
      return $http.query(Mall.cartList)
    },
    { auto: false, end: 'pages' },
  )
  const setRows = (rows: CartRow[]) => (list.pages = [rows])
  /** Changes all rows, or only one. Before the cart is loaded it does nothing, so that the cart doesn't look empty. */
  function select(check: boolean, only?: CartRow) {
    if (list.rows.length) setRows(list.rows.map((row) => (!only || only.id === row.id ? { ...row, check } : row)))
  }

  function save(changed: CartRow) {
    setRows(list.rows.map((row) => (row.id === changed.id ? changed : row)))
    latest.set(changed.id, changed)
    saved = saved.then(async () => {
      if (latest.get(changed.id) !== changed) return
      // One that hangs must not hold up the others, nor the order.
      const saving = $http.post(Mall.cartReload, changed, { reports: false })
      await withTimeout(saving, 3000).catch(toastNetworkError)
    })
    // The running request may return the cart without this change.
    if (list.loading) void list.refresh()
  }

  const selected = computed(() => list.rows.filter(({ check }) => check))
  const total = computed(() => selected.value.reduce((sum, { price, goodsSum }) => sum + price * (goodsSum || 1), 0))
  return proxyRefs({ list, setRows, select, save, saved: () => saved, selected, total })
}
