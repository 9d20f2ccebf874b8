import type { OrderDeliveryVO, ProjectOrderVO } from '@/api/projectOrders'

/** The state of an order, as the reader sees it above the order. */
export interface Notice {
  mark: keyof typeof noticeIcons
  text: string
  /** Why the platform rejected it. */
  reason?: string
}
export const noticeIcons = { wait: 'icon-w', bad: 'icon-r', good: 'icon-g' }

type Bids = [count: number, max: number]
type Line = [state: number, mark: Notice['mark'], text: string, when?: (...bids: Bids) => boolean]

const noBids = (count: number) => !count
const someBids = (count: number, max: number) => count > 0 && count < max
const isFull = (count: number, max: number) => count >= max
const isNotFull = (count: number, max: number) => count < max

const tradingFloor: Line[] = [
  [2, 'wait', '暂时无人投标', noBids],
  [2, 'wait', '目前仅有{count}人投标', someBids],
  [2, 'good', '已凑满{count}人投标，看看其他需求吧', isFull],
  [3, 'wait', '已有{count}人投标', isNotFull],
  [3, 'wait', '', isFull],
  [4, 'good', '已有{count}人投标，并完成选标', isNotFull],
  [4, 'good', '', isFull],
  ...[-2, -3].flatMap((state): Line[] => [
    [state, 'good', '需求已完成', isNotFull],
    [state, 'good', '', isFull],
  ]),
]

const publisher: Line[] = [
  [1, 'wait', '平台审核中，请耐心等待'],
  [-1, 'bad', '您的需求未通过审核，请修改后重新提交'],
  [2, 'wait', '服务商投标中，请耐心等待', noBids],
  [-2, 'bad', '很遗憾，投标截止仍无人投标，若您想延长投标期，继续招标，可联系平台客服'],
  [-3, 'bad', '7天选标期已结束，不可再选标，若您仍想选标，可咨询平台客服'],
  [3, 'bad', '立即选标，即可查看中标人联系方式。若逾期（6天23小时后）未选标，将影响您继续发布需求'],
  [2, 'bad', '本需求已凑齐{max}人投标，请立即选标', isFull],
  [4, 'good', '请尽快与中标者进行沟通，开展工作'],
]

const bidder: Line[] = [
  [1, 'wait', '平台审核中，请耐心等待'],
  [-1, 'bad', '您的投标未通过审核，请修改后重新提交'],
  [2, 'wait', '请耐心等待需求方选标'],
  [4, 'bad', '很遗憾，您未中标，请再接再厉'],
  [3, 'wait', '恭喜您成功中标。请尽快与需求方进行沟通，开展工作'],
]

const linesOf = (lines: Line[], orderState: number, [count, max]: Bids, reason?: string) =>
  lines
    .filter(([state, , , when]) => state === orderState && (when?.(count, max) ?? true))
    .map(([, mark, text]): Notice => ({
      mark,
      text: text.replace('{count}', String(count)).replace('{max}', String(max)),
      reason: orderState === -1 ? reason : undefined,
    }))

type CountedOrder = ProjectOrderVO & { maxBids: number }
const bidsOf = ({ deliveryCount, maxBids }: CountedOrder): Bids => [Number(deliveryCount) || 0, maxBids]

export const tradingFloorNotices = (order: CountedOrder) =>
  linesOf(tradingFloor, order.baseOrderInfo?.state, bidsOf(order))
export const publisherNotices = (order: CountedOrder) =>
  linesOf(publisher, order.baseOrderInfo?.state, bidsOf(order), order.extendOrderInfo?.auditInfo)
export const bidderNotices = ({ baseOrderDeliveryInfo, extendOrderInfo }: OrderDeliveryVO) =>
  linesOf(bidder, baseOrderDeliveryInfo?.state, [0, 0], extendOrderInfo?.auditInfo)
