import type { World } from '../../kit.ts'
import { tell } from '../account/notices.ts'

/** Everybody who bid hears how the choice went. */
export function tellBidders(world: World, work: string, bids: { userId: string }[], winner: string) {
  for (const { userId } of bids)
    tell(world, userId, '项目交易', `${userId === winner ? '恭喜您中标' : '很遗憾，您未中标'}："${work}"`)
}
