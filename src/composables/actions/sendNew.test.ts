import { beforeEach, expect, test, vi } from 'vitest'
import type { ApiResult } from '@/api/types'
import { shownDialog } from '@/platform/dialogs'
import { holds, known, sendNew } from './sendNew'

interface Row {
  id: number
  text: string
}
const ok = { code: 200, data: null }
const no = { code: 400, data: null }

/** What happens to one call: the service acts or not, and answers, refuses, answers over a broken way, or is not heard. */
type Fate = 'answered' | 'refused' | 'acts, 504' | '504' | 'acts, lost' | 'lost'

let rows: Row[]
let told: ApiResult<Row[]> | undefined
let asked: string[]
beforeEach(() => {
  rows = [{ id: 1, text: 'a' }]
  told = undefined
  asked = []
})

function sender(place?: string) {
  const send = sendNew<{ text: string }, Row>({
    rows: async () => known(told ?? { code: 200, data: [...rows] }),
    is: (row, sent) => holds(row, sent),
    place,
  })
  const post = (fate: Fate) => async (sent: { text: string }) => {
    if (fate === 'answered' || fate.startsWith('acts')) rows.unshift({ id: rows.length + 1, ...sent })
    if (fate.endsWith('lost')) throw new Error('lost')
    return fate === 'answered' ? ok : fate === 'refused' ? no : undefined
  }
  /** A tap, and what the person says where they are asked. */
  return async (text: string, fate: Fate, yes = false) => {
    const sent = send({ text }, post(fate)).catch(() => 'lost')
    const answering = setInterval(() => {
      if (!shownDialog.value) return
      asked.push((shownDialog.value.title ?? shownDialog.value.text!).slice(0, 8))
      shownDialog.value.answer(yes)
    })
    const result = await sent
    clearInterval(answering)
    return typeof result === 'object' ? result.code : result
  }
}

test.each<[string, [string, Fate, yes?: boolean][], outcomes: unknown[], there: string, asked?: string[]]>([
  [
    'an answer ends it: the same again is new',
    [
      ['a', 'answered'],
      ['a', 'answered'],
    ],
    [200, 200],
    'aaa',
  ],
  [
    'a refusal ends it, too',
    [
      ['b', 'refused'],
      ['b', 'answered'],
    ],
    [400, 200],
    'ba',
  ],
  [
    'nothing older passes for what was lost',
    [
      ['a', 'lost'],
      ['a', 'answered'],
    ],
    ['lost', 200],
    'aa',
  ],
  [
    'what arrived unheard is not sent again',
    [
      ['a', 'acts, lost'],
      ['a', 'answered'],
    ],
    ['lost', 200],
    'aa',
  ],
  [
    'and then it is over',
    [
      ['a', 'acts, lost'],
      ['a', 'lost'],
      ['a', 'answered'],
    ],
    ['lost', 200, 200],
    'aaa',
  ],
  ['an error on the way is looked up at once', [['a', 'acts, 504']], [200], 'aa'],
  [
    'it may have come before the service acted',
    [
      ['a', '504'],
      ['a', 'answered'],
    ],
    [undefined, 200],
    'aa',
  ],
  [
    'what was changed since is new',
    [
      ['b', 'acts, lost'],
      ['c', 'answered', true],
    ],
    ['lost', 200],
    'cba',
    ['刚才那份已经提交'],
  ],
  [
    'if the person wants it',
    [
      ['b', 'acts, lost'],
      ['c', 'answered'],
    ],
    ['lost', undefined],
    'ba',
    ['刚才那份已经提交'],
  ],
  [
    'of a change nobody is asked where nothing came',
    [
      ['b', 'lost'],
      ['c', 'answered'],
    ],
    ['lost', 200],
    'ca',
  ],
])('%s', async (_, taps, outcomes, there, questions = []) => {
  const tap = sender()
  const results = []
  for (const sent of taps) results.push(await tap(...sent))
  expect(results).toEqual(outcomes)
  expect(rows.map(({ text }) => text).join('')).toBe(there)
  expect(asked).toEqual(questions)
})

test('where the service does not tell, the person decides, and is not held up before', async () => {
  told = no as unknown as ApiResult<Row[]>
  const tap = sender()
  expect(await tap('a', 'acts, lost')).toBe('lost')
  expect(await tap('a', 'answered')).toBeUndefined()
  expect(await tap('a', 'answered', true)).toBe(200)
  expect([rows.length, asked]).toEqual([3, ['刚才那份没有回音', '刚才那份没有回音']])
})

test('what money goes for is looked up at once, and a try that did not arrive is told as one', async () => {
  const tap = sender('我的订单')
  expect(await tap('a', 'acts, lost')).toBe(200)
  expect(await tap('a', 'lost')).toBe('lost')
  expect([rows.length, asked]).toEqual([2, []])
})

test('about money the person is told where to look, and is invited to no second payment', async () => {
  told = no as unknown as ApiResult<Row[]>
  const tap = sender('我的订单')
  expect(await tap('a', 'acts, lost')).toBeUndefined()
  expect([rows.length, asked]).toEqual([2, ['还不知道刚才有没']])
  expect(await tap('a', 'answered')).toBe(200)
})

test('what is listed nowhere goes again if the person says so', async () => {
  const send = sendNew()
  const sent: object[] = []
  const tap = () => send({}, async (record) => void sent.push(record))
  await tap()
  const second = tap()
  await vi.waitFor(() => expect(shownDialog.value?.text).toMatch(/^刚才那份没有回音/))
  shownDialog.value!.answer(false)
  await second
  expect(sent).toHaveLength(1)
})

test('whose session ran out hears of that alone, and what was lost is looked up after signing in', async () => {
  const tap = sender()
  await tap('a', 'acts, lost')
  told = { code: 401, data: [] }
  expect(await tap('a', 'answered')).toBe('lost')
  told = undefined
  expect(await tap('a', 'answered')).toBe(200)
  expect([rows.length, asked]).toEqual([2, []])
})

test('nothing is sent over a line that does not even tell what is there', async () => {
  const send = sendNew({ rows: () => Promise.reject(new Error('lost')), is: () => true })
  let sent = 0
  await expect(send({}, async () => void sent++)).rejects.toThrow('lost')
  expect(sent).toBe(0)
})
