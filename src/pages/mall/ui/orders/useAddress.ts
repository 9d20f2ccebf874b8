import { shallowRef } from 'vue'
import { Mall, type AddressVO } from '@/api/mall'
import { onSignIn } from '@/composables/signIn/onSignIn'
import { toast } from '@/platform/dialogs'
import { $http, requireData, rowsOf } from '@/utils/request'

/**
 * The delivery address: the default one, until the user selects another. The address list calls `choose` through the
 * page's `callback`. Without an address it reloads the list, because the selected one may have been changed or deleted.
 */
export function useAddress() {
  const address = shallowRef<AddressVO>()
  let chosenId: string | undefined
  let latestRequest = 0

  async function load() {
    const request = ++latestRequest
    const rows = rowsOf(requireData(await $http.get(Mall.addressList)))
    if (request !== latestRequest) return
    const chosen = chosenId && rows.find(({ id }) => id === chosenId)
    address.value = chosen || (rows.findLast(({ isDefault }) => isDefault) ?? rows[0])
  }
  const loadQuietly = () => load().catch(() => {})
  /** Loads the address again if that failed before. */
  async function requireAddress() {
    if (!address.value) await load()
    if (address.value?.id) return address.value
    toast('请选择收货地址')
  }
  function choose(chosen?: AddressVO) {
    // Ignores a list that is still loading.
    latestRequest++
    address.value = chosen
    if (chosen) chosenId = chosen.id
    else void loadQuietly()
  }
  void loadQuietly()
  onSignIn(() => address.value ?? loadQuietly())

  return { address, requireAddress, choose }
}
