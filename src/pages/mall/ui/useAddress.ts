import { shallowRef } from 'vue'
import { Mall, type AddressVO } from '@/api/mall'
import { rowsOf } from '@/utils/received'
import { $http } from '@/utils/request'
import { onSignIn } from '@/composables/signIn/onSignIn'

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
    const answer = await $http.get(Mall.addressList).catch(() => undefined)
    const rows = rowsOf(answer?.data)
    if (own !== latest) return
    const chosen = chosenId && rows.find(({ id }) => id === chosenId)
    address.value = chosen || (rows.findLast(({ isDefault }) => isDefault) ?? rows[0])
  }
  function choose(chosen?: AddressVO) {
    // A list that is still under way comes too late.
    latest++
    address.value = chosen
    if (chosen) chosenId = chosen.id
    else void load()
  }
  void load()
  onSignIn(() => address.value ?? load())

  return { address, choose }
}
