import { expect, test, vi } from 'vitest'
import { nextTick, watch } from 'vue'
import type { PageVO } from '@/api/types'
import { lastChange, reportChange } from '@/utils/request'
import { usePagedList, type PageAnswer, type PageQuery } from './usePagedList'

const { shown, signIns } = vi.hoisted(() => ({
  shown: [] as (() => void)[],
  signIns: [] as ((wasVisitor: boolean) => void)[],
}))
vi.mock('@/composables/signIn/onSignIn', () => ({ onSignIn: (action: never) => void signIns.push(action) }))
vi.mock(import('@/platform/pages'), async (original) => ({
  ...(await original()),
  usePage: () => ({ visible: { value: true } }) as never,
  onShow: (action) => void shown.push(action),
}))
const comeBack = () => shown.at(-1)!()

const answer = (data: Partial<PageVO<number>> | number[]) => ({ code: 200, data }) as PageAnswer<number>
const rows = (length: number) => Array.from({ length }, (_, i) => i)

test.each([
  ['pages', { records: rows(2), pages: 1 }, true],
  ['pages', { records: rows(1), pages: 3 }, false],
  ['short', { records: rows(1), pages: 3 }, true],
  ['short', { records: rows(2), pages: 1 }, false],
  ['pages', { records: rows(2), pages: 0 }, false],
  ['pages', rows(2), false],
  ['pages', rows(1), true],
  ['total', { records: rows(1), total: 5 }, false],
  ['total', { records: rows(2), total: 2 }, true],
  ['total', { records: [], total: 2 }, true],
] as const)('the end by %s of %j: %s', async (end, data, ended) => {
  const list = usePagedList(async () => answer(data as number[]), { size: 2, end, auto: false })
  await list.reload()
  expect(list.ended).toBe(ended)
})

test('appends pages, retries a failed one without losing rows, and replaces all rows on reload', async () => {
  const asked: number[] = []
  const replies = [answer([1, 2]), undefined, answer([3, 4]), answer([5])]
  const list = usePagedList(
    async ({ current }: PageQuery) => {
      asked.push(current)
      const reply = replies.shift()
      if (!reply) throw new Error('lost')
      return reply
    },
    { size: 2, auto: false },
  )
  await list.reload()
  await list.more()
  expect(list).toMatchObject({ rows: [1, 2], failed: true, loading: false })
  await list.more()
  expect(list).toMatchObject({ rows: [1, 2, 3, 4], failed: false })
  await list.reload()
  expect(list).toMatchObject({ rows: [5], ended: true })
  await list.more()
  expect(asked).toEqual([1, 2, 2, 1])
})

test('a failed refresh keeps the rows, a failed reload removes them', async () => {
  const replies = [answer([1, 2]), undefined, answer([3]), undefined]
  const list = usePagedList(async () => replies.shift(), { auto: false })
  await list.reload()
  await list.refresh()
  expect(list).toMatchObject({ rows: [1, 2], failed: true })
  await list.more()
  expect(list).toMatchObject({ rows: [3], failed: false })
  await list.reload()
  expect(list).toMatchObject({ rows: [], failed: true, loading: false })
  void list.refresh()
  expect(list, 'shows no message while it loads').toMatchObject({ hasResult: false, failed: false })
})

/** Something has changed at the service. */
const change = () => reportChange({} as never)

test('after a change, loads only what the user sees again, once, and tries again after an error', async () => {
  const asked: number[] = []
  let isRefused = false
  const list = usePagedList(
    async ({ current }) => {
      asked.push(current)
      return isRefused ? ({ code: 400 } as never) : answer([current, asked.length])
    },
    { size: 2, auto: false },
  )
  await list.reload()
  await list.more()
  await list.more()
  await list.see(1)
  change()
  expect(asked).toEqual([1, 2, 3])
  isRefused = true
  await list.see(1)
  expect(list).toMatchObject({ rows: [1, 1, 2, 2, 3, 3], failed: true })
  isRefused = false
  await list.see(1)
  expect(asked, 'waits for the user').toEqual([1, 2, 3, 2])
  await list.more()
  await list.see(1)
  expect(asked).toEqual([1, 2, 3, 2, 2])
  expect(list).toMatchObject({ rows: [1, 1, 2, 5, 3, 3], failed: false, ended: false })
})

test('offers to load refused rows again until that is done, also when the user scrolls on', async () => {
  let isRefused = false
  const list = usePagedList(
    async ({ current }) => (isRefused ? ({ code: 400 } as never) : answer([current, current])),
    { size: 2, auto: false },
  )
  await list.reload()
  await list.more()
  change()
  isRefused = true
  await list.see(0)
  isRefused = false
  await list.see(1)
  expect(list.failed).toBe(true)
  await list.more()
  await list.see(0)
  expect(list.failed).toBe(false)
})

test.each([
  ['no response', undefined, {}, true],
  ['a refusal', { code: 400 }, {}, false],
  ['a refusal, in a list that others change', { code: 400 }, { onShow: true }, true],
])('after $0, the return of the user loads the list: $3', async (_, reply, settings, loads) => {
  const replies = [reply, answer([1])]
  const list = usePagedList(async () => replies.shift() as never, { ...settings, auto: false })
  await list.reload()
  comeBack()
  await vi.waitFor(() => expect(list.loading).toBe(false))
  expect(list.rows).toEqual(loads ? [1] : [])
})

test('after two changes the newer answer counts, whichever comes first', async () => {
  const answers: ((given: PageAnswer<number>) => void)[] = []
  const list = usePagedList(() => new Promise<PageAnswer<number>>((resolve) => answers.push(resolve)), { auto: false })
  void list.reload()
  // A change while the first answer is on its way, which is shown all the same.
  change()
  void list.see(0)
  answers[0]!(answer([1, 2, 3]))
  await vi.waitFor(() => expect(list.rows).toEqual([1, 2, 3]))
  const first = list.see(0)
  change()
  const second = list.see(0)
  answers[1]!(answer([1, 2]))
  answers[2]!(answer([1]))
  await Promise.all([first, second])
  expect(list.rows).toEqual([1])
})

test('skips no row after a deletion, also when the next rows are on their way', async () => {
  let there = [1, 2, 3, 4, 5, 6, 7]
  const list = usePagedList(
    async ({ current, size }) => {
      const answered = there.slice((current - 1) * size, current * size)
      return answer({ records: answered, pages: Math.ceil(there.length / size) })
    },
    { size: 2, auto: false },
  )
  await list.reload()
  const next = list.more()
  there = [1, 3, 4, 5, 6, 7]
  change()
  await Promise.all([next, list.see(0)])
  await list.see(1)
  await list.more()
  expect(list).toMatchObject({ rows: there, ended: true })
})

test.each([[[]], [[1, 2, 3]]])(
  'after many rows were deleted from the end of a list, only these are left: %j',
  async (left) => {
    let there = [1, 2, 3, 4, 5, 6, 7, 8, 9]
    const asked: number[] = []
    const list = usePagedList(
      async ({ current, size }) => {
        asked.push(current)
        const records = there.slice((current - 1) * size, current * size)
        return answer({ records, pages: Math.ceil(there.length / size) })
      },
      { size: 2, auto: false },
    )
    await list.reload()
    while (!list.ended) await list.more()
    asked.length = 0
    there = left
    change()
    await list.see(4)
    for (const place of list.pages.keys()) await list.see(place)
    expect(list).toMatchObject({ rows: left, ended: true })
    expect(asked.length).toBeLessThan(4)
  },
)

test('ignores responses to outdated requests', async () => {
  const answers: ((answer: PageAnswer<number>) => void)[] = []
  const list = usePagedList(() => new Promise<PageAnswer<number>>((resolve) => answers.push(resolve)), { size: 1 })
  void list.reload()
  await vi.waitFor(() => expect(answers).toHaveLength(2))
  answers[1]!(answer([2]))
  answers[0]!(answer([1]))
  await vi.waitFor(() => expect(list.hasResult).toBe(true))
  expect(list).toMatchObject({ rows: [2], loading: false })
})

test('skips no row below new ones, when only the second try to refresh the list gets a response', async () => {
  let [there, isLost] = [[2, 3, 4, 5], false]
  const list = usePagedList(
    async ({ current, size }) => (isLost ? undefined : answer(there.slice((current - 1) * size, current * size))),
    { size: 2, auto: false },
  )
  await list.reload()
  await list.more()
  there = [1, ...there]
  isLost = true
  await list.refresh()
  isLost = false
  await list.more()
  await list.see(1)
  expect(list.rows).toEqual([1, 2, 3, 4])
})

test('a page that gets no response for long holds up no other, and an empty one removes none above it', async () => {
  let hangs = false
  const list = usePagedList(
    async ({ current }) =>
      hangs && current === 1
        ? new Promise<never>(() => {})
        : answer({ records: current < 3 ? [current] : [], pages: 0 }),
    { size: 1, end: 'short', auto: false },
  )
  await list.reload()
  await list.more()
  hangs = true
  change()
  void list.see(0)
  await list.more()
  expect(list).toMatchObject({ rows: [1, 2], ended: true })
})

/** A list of seven rows, two on a page, of which the user sees the second and third page. */
async function openList() {
  let [line, places, asked] = ['good', [0], [] as number[]]
  const list = usePagedList(
    async ({ current, size }) => {
      asked.push(current)
      await nextTick()
      if (line === 'lost') throw new Error('lost')
      return line === 'refused' ? ({ code: 500 } as never) : answer(rows(7).slice((current - 1) * size, current * size))
    },
    { size: 2, auto: false },
  )
  const scroll = () => places.forEach((place) => void list.see(place))
  // As the components do.
  watch(() => [list.pages, lastChange.value], scroll)
  const events = {
    scroll,
    change,
    retry: () => list.more(),
    comeBack,
    signIn: () => signIns.at(-1)!(true),
    refresh: () => list.refresh(),
    filter: () => list.reload(),
  }
  /** Resolves with the pages that are requested until all is quiet again. */
  async function after(event: keyof typeof events, on = 'good', seen = places) {
    ;[line, places, asked] = [on, seen, []]
    void events[event]()
    await new Promise((resolve) => setTimeout(resolve))
    return asked.join(' ')
  }
  await after('filter')
  await after('scroll', 'good', [0, 1])
  await after('scroll', 'good', [1, 2])
  return { list, after }
}
type After = Awaited<ReturnType<typeof openList>>['after']

test.each<[string, Parameters<After>, string[]]>([
  // What happened before, and which pages are requested then by each of these events:
  // scroll, change, retry, comeBack, signIn, refresh, filter
  ['all is loaded', ['scroll'], ['', '2 3', '4', '', '2 3', '1 2 3', '1 2 3']],
  ['the next page was refused', ['scroll', 'refused', [2, 3]], ['', '3 4', '4', '', '4', '1 3 4', '1']],
  ['the next page got lost', ['scroll', 'lost', [2, 3]], ['', '3 4', '4', '4', '4', '1 3 4', '1']],
  ['renewed rows were refused', ['change', 'refused'], ['', '2 3', '2 3', '', '2 3', '1 2 3', '1 2 3']],
  ['renewed rows got lost', ['change', 'lost'], ['', '2 3', '2 3', '2 3', '2 3', '1 2 3', '1 2 3']],
  ['a refresh was refused', ['refresh', 'refused', [0, 1]], ['', '1 2', '1 2', '', '1 2', '1 2', '1 2']],
  ['a refresh got lost', ['refresh', 'lost', [0, 1]], ['', '1 2', '1 2', '1 2', '1 2', '1 2', '1 2']],
  ['a filter was refused', ['filter', 'refused', [0, 1]], ['', '1 2', '1 2', '', '1 2', '1 2', '1 2']],
  ['a filter got lost', ['filter', 'lost', [0, 1]], ['', '1 2', '1 2', '1 2', '1 2', '1 2', '1 2']],
])('after this, each event requests what is needed: %s', async (_, before, wanted) => {
  const requested = []
  for (const event of ['scroll', 'change', 'retry', 'comeBack', 'signIn', 'refresh', 'filter'] as const) {
    const { list, after } = await openList()
    await after(...before)
    requested.push(await after(event))
    expect(list.rows, `after ${event}`).toEqual(rows(list.rows.length))
  }
  expect(requested).toEqual(wanted)
})
