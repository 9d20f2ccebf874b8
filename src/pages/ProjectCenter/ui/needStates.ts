import type { NeedsApplyStatus, NeedsBidVO, NeedsStatus, NeedsVO } from '@/api/projectNeeds'
import type { Stage } from '@/api/types'

/** The winner is the provider that the publisher chose. */
type Reader = 'publisher' | 'winner' | 'bidder' | 'other'
type Card =
  | 'tenderList'
  | 'myTenderList'
  | 'bidDescribe'
  | 'bidStart'
  | 'bidWinningInformation'
  | 'winningTheBid'
  | 'timeline'
  | 'contact'

interface NeedState {
  stage: Stage
  /** The number in the name of its picture. */
  stamp?: number
  /** Index in `needPhases`. */
  step: number
  cards: Partial<Record<Reader, Card[]>>
}

const open: NeedState = {
  stage: { name: '招标中', mark: 'good' },
  stamp: 1,
  step: 0,
  cards: { publisher: ['tenderList', 'timeline'], bidder: ['bidDescribe', 'myTenderList'], other: ['bidStart'] },
}
const progress: Card[] = ['timeline', 'contact']
const ended: NeedState = {
  stage: { name: '已完成', mark: '' },
  stamp: 3,
  step: 2,
  cards: { publisher: progress, winner: progress },
}

/** What readers see in each state after the review. */
const needStates: Record<NeedsStatus, NeedState> = {
  0: open,
  1: { ...open, stamp: 2 },
  2: {
    stage: { name: '已选标', mark: 'wait' },
    step: 0,
    cards: { publisher: ['bidWinningInformation', ...progress], winner: ['contact'] },
  },
  3: {
    stage: { name: '进行中', mark: 'wait' },
    step: 1,
    cards: { publisher: progress, winner: ['winningTheBid', ...progress] },
  },
  4: { stage: { name: '进行中', mark: 'wait' }, step: 0, cards: { publisher: progress, winner: progress } },
  5: ended,
  6: ended,
}
export const needPhases = ['开展工作', '项目验收', '交易完成']

export const stateOf = ({ needsStatus }: NeedsVO) => needStates[needsStatus] ?? (needsStatus > 4 ? ended : open)

/** The result of the review, for the publisher. */
export const reviewLines: Record<NeedsApplyStatus, (name?: string) => string> = {
  0: () => '您的需求正在审核中！',
  1: (name) => `恭喜您，${name || '审核通过'}！`,
  2: (name) => `您的需求${name || '未通过审核'}！`,
}

export const isPublisher = (need: NeedsVO, userId?: string) => !!userId && userId === need.userId
export const isWinner = (need: NeedsVO, userId?: string) => !!userId && userId === need.bid?.userId

export function cardsFor(need: NeedsVO, userId: string | undefined, ownBids: NeedsBidVO[]): Card[] {
  const { cards } = stateOf(need)
  if (isPublisher(need, userId)) return cards.publisher ?? []
  if (isWinner(need, userId)) return cards.winner ?? []
  return cards[ownBids.length ? 'bidder' : 'other'] ?? []
}
