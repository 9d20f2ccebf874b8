import type { NeedsLogVO } from '@/api/projectNeeds'
import { isSameEntry } from '../../ui/needLog'

/** The text of a log entry with a link in the middle. */
export interface LogLine {
  before: string
  /** What the link opens: the agreement to read, sign or revise, or the request to accept a phase. */
  opens?: 'read' | 'sign' | 'revise' | 'check'
  after?: string
  /** The amount paid for a phase. */
  paid?: number | string
}
type LineWriter = (text: string, money: number | string) => LogLine
/** The texts before and after the link. */
const partsOf = (text: string) => (text.includes('][') ? text.split('][') : ['', ''])

/** An agreement that isn't signed yet. */
const agreement =
  (opens: 'read' | 'sign', who: string): LineWriter =>
  (text) => {
    const [before = '', after] = partsOf(text)
    return text ? { before, opens, after } : { before: `${who}发起了`, opens }
  }
const plain: LineWriter = (text) => ({ before: text })
const accepted: LineWriter = (text, paid) => ({ before: `${text}${paid}元`, paid })
const refusedCheck: [publisher: LineWriter, other: LineWriter] = [
  () => ({ before: '您已拒绝验收，可以联系服务商修改方案。或申请平台介入' }),
  (text) => ({ before: `需求方已拒绝验收，拒绝理由：${text.split('已拒绝签收，')[1] ?? ''}` }),
]

/** The first line with this type and word counts. Publishers and others read different texts. */
const lines: [type: number, word: string, publisher: LineWriter, other: LineWriter][] = [
  [1, '已拒绝签收', ...refusedCheck],
  [1, '', plain, plain],
  [
    2,
    '拒绝签署',
    (text) => ({ before: `中标方${text}您可重新修改`, opens: 'revise' }),
    (text) => ({ before: `您${text}您可重新修改` }),
  ],
  [
    2,
    '重新发起了',
    (text) => ({ before: `您${text}`, opens: 'read' }),
    (text) => ({ before: `需求方${text}`, opens: 'sign' }),
  ],
  [
    2,
    '确认并签署了',
    () => ({ before: '中标方同意并签署了补充协议并开始工作' }),
    (text) => ({ before: '您已确认并签署了', opens: 'read', after: partsOf(text)[1] }),
  ],
  [2, '', agreement('read', '您'), agreement('sign', '需求方')],
  [4, '', () => ({ before: '中标方申请验收', opens: 'check' }), () => ({ before: '你申请对方验收', opens: 'check' })],
  // Older refusals have the type of a payment.
  [5, '已拒绝签收', ...refusedCheck],
  [5, '', accepted, (text, paid) => accepted(text.replace(/^您/, '需求方'), paid)],
]

export function lineOf({ logType, text, money }: NeedsLogVO, isPublisher: boolean): LogLine {
  const found = lines.find(([type, word]) => type === Number(logType) && (text ?? '').includes(word))
  return found?.[isPublisher ? 2 : 3](text ?? '', money || 0) ?? { before: '' }
}

/** Entries can arrive twice when an answer was late. */
export const withoutRepeats = (log: NeedsLogVO[]) =>
  log.filter((entry, i) => !log[i + 1] || !isSameEntry(log[i + 1]!, entry))
