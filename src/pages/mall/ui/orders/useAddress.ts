import { shallowRef } from 'vue'
import { Mall, type AddressVO } from '@/api/mall'
import { onSignIn } from '@/composables/signIn/onSignIn'
import { toast } from '@/platform/dialogs'
import { onHandBack } from '@/platform/pages'
import { $http, requireData, rowsOf } from '@/utils/request'

/**
 * The delivery address: the default one, until the user selects another in the address list. If they return without a
 * selection it is loaded again, because it may have been changed or deleted; with `keep`, only if there was none.
 */
export function useAddress({ keep = false } = {}) {
  const address = shallowRef<AddressVO>()
  let latestRequest = 0
  const handedBack = onHandBack<{ address: AddressVO }>(({ address: chosen }) => {
    if (!chosen && keep && address.value) return
    // Ignores a list that is still loading.
    latestRequest++
    address.value = chosen
    if (!chosen) void loadQuietly()
  })

  async function load() {
    const request = ++latestRequest
    const rows = rowsOf(requireData(await $http.get(Mall.addressList)))
    if (request !== latestRequest) return
    const chosen = rows.find(({ id }) => id === handedBack.address?.id)
    address.value = chosen ?? rows.findLast(({ isDefault }) => isDefault) ?? rows[0]
  }
  const loadQuietly = () => load().catch(() => {})
  /** Loads the address again if that failed before. */
  async function requireAddress() {
    if (!address.value) await load()
    if (address.value?.id) return address.value
    toast('请选择收货地址')
  }
  void loadQuietly()
  onSignIn(() => address.value ?? loadQuietly())

  return { address, requireAddress }
}
