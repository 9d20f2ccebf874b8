import type { ApiResult } from '@/api/types'
import { isOK, tellLost } from '@/utils/request'

/**
 * One call of the service sets a mark and takes it back, so that nobody taps again before `look` has shown how it
 * stands: also when the answer was lost, for the call may have arrived. False when the service refused.
 */
export async function toggle(send: () => Promise<ApiResult | undefined>, look: () => unknown) {
  const changed = await send().then(isOK, (error) => {
    tellLost(error)
    return true
  })
  if (changed) await look()
  return changed
}
