import { computed, proxyRefs } from 'vue'
import { Mall, type CartItemVO } from '@/api/mall'
import { usePagedList } from '@/composables/lists/usePagedList'
import { useSelection } from '@/composables/lists/useSelection'
import { withTimeout } from '@/platform/withTimeout'
import { $http, isOK, toastNetworkError } from '@/utils/request'

/** Saves every change immediately. The cart changes its rows by itself, so it reports none to the lists. */
export function useCart() {
  /**
   * Sends one request at a time. Of several changes to a row, only the latest is sent. Orders and removals wait for it: a
   * change that arrived after them would put the goods back into the cart.
   */
  let saved: Promise<unknown> = Promise.resolve()
  const latest = new Map<string, CartItemVO>()

  const list = usePagedList<CartItemVO>(
    async () => {
      await saved
      return $http.query(Mall.cartList)
    },
    // The service returns all rows at once.
    { auto: false, size: Infinity },
  )
  const selection = useSelection(() => list.rows)
  const setRows = (rows: CartItemVO[]) => (list.pages = [rows])

  function save(changed: CartItemVO) {
    setRows(list.rows.map((row) => (row.id === changed.id ? changed : row)))
    latest.set(changed.id, changed)
    saved = saved.then(async () => {
      if (latest.get(changed.id) !== changed) return
      // One that hangs must not hold up the others, nor the order.
      const sent = { ...changed, check: selection.has(changed) }
      const saving = $http.post(Mall.cartReload, sent, { reports: false }).then((answer) => {
        // The row still shows what was refused.
        if (answer && !isOK(answer)) void list.refresh()
      })
      await withTimeout(saving, 3000).catch(toastNetworkError)
    })
    // The running request may return the cart without this change.
    if (list.loading) void list.refresh()
  }

  const total = computed(() => selection.chosen.reduce((sum, { price, goodsSum }) => sum + price * (goodsSum || 1), 0))
  return proxyRefs({ list, setRows, selection, save, saved: () => saved, total })
}
