import type { ApiResult } from '@/api/types'
import { isOK, tellLost } from '@/utils/request'
import { sendChange } from './sendChange'
import { untold } from './sendNew'

/**
 * Sets a mark that one call of the service merely turns over. The one on the screen may be out of date, and an answer
 * may be lost, so that the service is asked how it stands (`ask`, by `known`). Answers how it stands now.
 */
export async function setMark(
  wanted: boolean,
  ask: () => Promise<boolean>,
  turn: () => Promise<ApiResult | undefined>,
): Promise<boolean> {
  if ((await ask().catch(untold)) === wanted) return wanted
  const answer = await turn()
  if (answer) return isOK(answer) === wanted
  return (await ask().catch(untold)) ?? !wanted
}

/** The same for a call that says which way it turns the mark: `isSo` is asked only where the answer is missing. */
export async function sendMark(isSo: () => Promise<boolean>, post: () => Promise<ApiResult | undefined>) {
  let lost: unknown
  const answer = await sendChange(isSo)(() => post().catch((error) => void (lost = error)))
  if (!answer && lost) tellLost(lost)
  return isOK(answer)
}
