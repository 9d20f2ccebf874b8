import { shallowRef } from 'vue'
import { Mall, type AddressVO } from '@/api/mall'
import { onSignIn } from '@/composables/signIn/onSignIn'
import { toast } from '@/platform/dialogs'
import { $http, requireData, rowsOf } from '@/utils/request'

/**
 * Where an order goes: to the default address, until another one is chosen. `choose` is for the page's `callback`, which
 * the address list calls; without an address the list is read again, for the chosen one may be changed or gone.
 */
export function useAddress() {
  const address = shallowRef<AddressVO>()
  let chosenId: string | undefined
  let latest = 0

  async function load() {
    const own = ++latest
    const rows = rowsOf(requireData(await $http.get(Mall.addressList)))
    if (own !== latest) return
    const chosen = chosenId && rows.find(({ id }) => id === chosenId)
    address.value = chosen || (rows.findLast(({ isDefault }) => isDefault) ?? rows[0])
  }
  const loadQuietly = () => load().catch(() => {})
  /** The address of an order that is sent now: the default one may still be under way, or was lost. */
  async function orderedTo() {
    if (!address.value) await load()
    if (address.value?.id) return address.value
    toast('请选择收货地址')
  }
  function choose(chosen?: AddressVO) {
    // A list that is still under way comes too late.
    latest++
    address.value = chosen
    if (chosen) chosenId = chosen.id
    else void loadQuietly()
  }
  void loadQuietly()
  onSignIn(() => address.value ?? loadQuietly())

  return { address, orderedTo, choose }
}
