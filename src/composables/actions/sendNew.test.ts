import { afterEach, beforeEach, expect, test, vi } from 'vitest'
import type { ApiResult } from '@/api/types'
import { shownDialog } from '@/platform/dialogs'
import { requireData } from '@/utils/request'
import { isSame, sendNew, type Listing } from './sendNew'

interface Row {
  id: number
  text: string
}
const ok = { code: 200, data: null }
const no = { code: 400, data: null }

/** What happens to a request: "acts" saves the record, "late" saves it after the app has checked. */
type Fate = 'answered' | `${'' | 'acts, ' | 'late, '}${'refused' | '504' | 'lost'}`

let rows: Row[]
let told: ApiResult<Row[]> | undefined
let asked: string[]
beforeEach(() => {
  localStorage.clear()
  rows = [{ id: 1, text: 'a' }]
  told = undefined
  asked = []
})
afterEach(() => void vi.useRealTimers())
const aMinuteLater = () => vi.setSystemTime(Date.now() + 61_000)

function sender(settings: Partial<Listing<{ text: string }, Row>> = {}) {
  const send = sendNew<{ text: string }, Row>({
    rows: async () => requireData(told ?? { code: 200, data: [...rows] }),
    ...settings,
  })
  /** Sends a record, and answers the dialog if there is one. */
  return async (text: string, fate: Fate, yes = false) => {
    const act = (sent: { text: string }) => void rows.unshift({ id: rows.length + 1, ...sent })
    const result = send({ text }, async (sent) => {
      if (fate === 'answered' || fate.startsWith('acts')) act(sent)
      if (fate.endsWith('lost')) throw new Error('lost')
      return fate === 'answered' ? ok : fate.endsWith('refused') ? no : undefined
    }).then(
      (answer) => answer?.code,
      () => 'lost',
    )
    const answering = setInterval(() => {
      if (!shownDialog.value) return
      asked.push(shownDialog.value.text!.slice(0, 7))
      shownDialog.value.answer(yes)
    })
    const code = await result
    clearInterval(answering)
    if (fate.startsWith('late')) act({ text })
    return code
  }
}

const unheard = '上一份可能已经'
const arrived = '上一份已经提交'
// prettier-ignore
test.each<[string, [string, Fate, yes?: boolean][], outcomes: unknown[], there: string, asked?: string[]]>([
  ['sends the same record again after a success', [['a', 'answered'], ['a', 'answered']], [200, 200], 'aaa'],
  ['sends again after a refusal', [['b', 'refused'], ['b', 'answered']], [400, 200], 'ba'],
  ['finds the saved record if there is no response', [['a', 'acts, lost'], ['a', 'acts, 504']], [200, 200], 'aaa'],
  ['finds a record that is saved late at the next attempt', [['a', 'late, 504'], ['a', 'answered']], [undefined, 200], 'aa'],
  ['does not mistake an older record for the new one', [['a', 'lost'], ['a', 'answered']], ['lost', undefined], 'a', [unheard]],
  ['sends again if the user confirms', [['a', '504'], ['a', 'answered', true]], [undefined, 200], 'aa', [unheard]],
  ['succeeds if the retry is refused but the record exists', [['a', '504'], ['a', 'acts, refused', true]], [undefined, 200], 'aa', [unheard]],
  ['still finds the first attempt if it is saved after a refused retry', [['a', '504'], ['a', 'late, refused', true], ['a', 'answered']], [undefined, 400, 200], 'aa', [unheard]],
  ['sends an edited record if the user confirms', [['b', 'late, lost'], ['c', 'answered', true]], ['lost', 200], 'cba', [arrived]],
  ['does not send an edited record otherwise', [['b', 'late, lost'], ['c', 'answered']], ['lost', undefined], 'ba', [arrived]],
])('%s', async (_, taps, outcomes, there, questions = []) => {
  const tap = sender()
  const results = []
  for (const sent of taps) results.push(await tap(...sent))
  expect(results).toEqual(outcomes)
  expect(rows.map(({ text }) => text).join('')).toBe(there)
  expect(asked).toEqual(questions)
})

test('also asks later when the list shows the record otherwise', async () => {
  const tap = sender({ matches: () => false })
  await tap('b', 'acts, lost')
  aMinuteLater()
  expect([await tap('b', 'answered'), rows.length, asked]).toEqual([undefined, 2, [unheard]])
})

test('on a later visit, says once that it was saved, and lets the user decide', async () => {
  await sender()('b', 'late, lost')
  aMinuteLater()
  const tap = sender()
  expect([await tap('b', 'answered'), asked]).toEqual([undefined, [arrived]])
  expect([await tap('b', 'answered'), asked.length, rows.length]).toEqual([200, 1, 3])
})

test.each([
  ['all that was sent', { text: 'a', hour: 9 }, true],
  ['other text', { text: 'b', hour: '9' }, false],
  ['another hour', { text: 'a', hour: 10 }, false],
  ['fields that the row lacks, or that were not sent', { text: 'a', hour: undefined, note: 'x' }, true],
])('a row with %s', (_, sent, same) => {
  expect(isSame({ id: 1, text: 'a', hour: '9' }, sent)).toBe(same)
})

test('trusts rows that the user can change elsewhere only right after sending', async () => {
  const tap = sender({ changesByHand: true })
  expect(await tap('b', 'acts, lost')).toBe(200)
  await tap('c', 'lost')
  rows.unshift({ id: 9, text: 'c' })
  expect([await tap('c', 'answered', true), asked]).toEqual([200, [unheard]])
})

test('sends records about different things independently', async () => {
  const tap = sender({ about: ({ text }) => text })
  await tap('b', 'lost')
  expect([await tap('c', 'answered'), asked]).toEqual([200, []])
  expect([await tap('b', 'answered'), asked]).toEqual([undefined, [unheard]])
})

test('lets the user decide if the service returns no rows', async () => {
  told = no as unknown as ApiResult<Row[]>
  const tap = sender()
  expect(await tap('a', 'acts, lost')).toBe('lost')
  aMinuteLater()
  expect(await tap('a', 'answered')).toBeUndefined()
  expect(await tap('a', 'answered', true)).toBe(200)
  expect([rows.length, asked]).toEqual([3, [unheard, unheard]])
})

test('after an expired session, looks for the record once the user has signed in', async () => {
  const tap = sender()
  await tap('a', 'late, lost')
  told = { code: 401, data: [] }
  expect(await tap('a', 'answered')).toBe('lost')
  told = undefined
  expect(await tap('a', 'answered')).toBe(200)
  expect([rows.length, asked]).toEqual([2, []])
})

test.each([
  ['sends nothing if the rows fail to load without a response', () => Promise.reject(new Error('lost')), 0],
  ['does not wait long for the rows', () => new Promise<never>(() => {}), 1],
])('%s', async (_, rows, times) => {
  vi.useFakeTimers()
  const send = sendNew({ rows, matches: () => true })
  const post = vi.fn<() => Promise<typeof ok>>(async () => ok)
  const sent = send({}, post).catch(() => {})
  await vi.advanceTimersByTimeAsync(3000)
  await sent
  expect(post).toHaveBeenCalledTimes(times)
})
