import { computed, ref, watch } from 'vue'
import { Mall, type AddressVO } from '@/api/mall'
import { onDataChange } from '@/composables/records/onDataChange'
import { useRows } from '@/composables/records/useRecord'
import { toast } from '@/platform/dialogs'
import { keepState, onHandBack } from '@/platform/pages'
import { $http } from '@/utils/request'

/**
 * The delivery address: the default one, until the user selects another in the address list. With `fixed`, another default one
 * doesn't replace it.
 */
export function useAddress({ fixed = false } = {}) {
  const chosen = keepState(ref<string>())
  const { rows, state, load } = useRows(() => $http.get(Mall.addressList))
  const address = computed(
    () =>
      rows.value?.find(({ id }) => id === chosen.value) ??
      rows.value?.findLast(({ isDefault }) => isDefault) ??
      rows.value?.[0],
  )
  if (fixed) watch(address, (shown) => (chosen.value = shown?.id))
  onDataChange(load)
  onHandBack<{ address: AddressVO }>(({ address }) => {
    chosen.value = address.id
    rows.value = [address]
    // A list that is still loading may not have it.
    void load()
  })

  /** Loads the address again if that failed before. */
  async function requireAddress() {
    if (!address.value) await load()
    if (address.value?.id) return address.value
    toast(state.value === 'failed' ? '网络错误，请重试' : '请选择收货地址')
  }
  return { address, state, requireAddress }
}
