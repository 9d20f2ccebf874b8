import type { World } from '../../kit.ts'
import { notify } from '../account/notices.ts'

/** Notifies all bidders of the publisher's choice. */
export function notifyBidders(world: World, work: string, bids: { userId: string }[], winner: string) {
  for (const { userId } of bids)
    notify(world, userId, '项目交易', `${userId === winner ? '恭喜您中标' : '很遗憾，您未中标'}："${work}"`)
}
