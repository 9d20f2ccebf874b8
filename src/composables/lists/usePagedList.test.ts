import { expect, test, vi } from 'vitest'
import type { PageVO } from '@/api/types'
import { reportChange } from '@/utils/request'
import { usePagedList, type PageAnswer, type PageQuery } from './usePagedList'

vi.mock('@/composables/signIn/onSignIn', () => ({ onSignIn: () => {} }))
const { onChange } = vi.hoisted(() => ({ onChange: [] as (() => unknown)[] }))
vi.mock('@/composables/records/onDataChange', () => ({
  onDataChange: (action: () => unknown) => onChange.push(action),
}))

const answer = (data: Partial<PageVO<number>> | number[]) => ({ code: 200, data }) as PageAnswer<number>
const rows = (length: number) => Array.from({ length }, (_, i) => i)

test.each([
  ['pages', { records: rows(2), pages: 1 }, true],
  ['pages', { records: rows(1), pages: 3 }, false],
  ['short', { records: rows(1), pages: 3 }, true],
  ['short', { records: rows(2), pages: 1 }, false],
  ['either', { records: rows(2), pages: 1 }, true],
  ['either', rows(2), false],
  ['either', rows(1), true],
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

test('renews all pages after an action in a row; the rows stay if that fails, but not after a payment', async () => {
  const first = answer([1, 2])
  const lost = undefined
  const second = answer([3, 40])
  const replies = [first, answer([3]), first, second, lost, lost, first, second, first, lost, lost]
  const list = usePagedList(async () => replies.shift(), { size: 2, auto: false })
  await list.reload()
  await list.more()
  expect(list.ended).toBe(true)
  await list.renewAfterPayment()
  expect(list).toMatchObject({ rows: [1, 2, 3, 40], ended: false })
  expect(await list.renew()).toBe(false)
  expect(list).toMatchObject({ rows: [1, 2, 3, 40], failed: true })
  await list.more()
  expect(list).toMatchObject({ rows: [1, 2, 3, 40], failed: false })
  await list.renewAfterPayment()
  expect(list).toMatchObject({ rows: [], failed: true })
})

test('of two renewals the newer one counts, whichever answer comes first', async () => {
  const answers: ((given: PageAnswer<number>) => void)[] = []
  const list = usePagedList(() => new Promise<PageAnswer<number>>((resolve) => answers.push(resolve)), { auto: false })
  void list.reload()
  answers[0]!(answer([1, 2, 3]))
  await vi.waitFor(() => expect(list.rows).toEqual([1, 2, 3]))
  const renewals = [list.renew(), list.renew()]
  answers[1]!(answer([1, 2]))
  answers[2]!(answer([1]))
  expect(await Promise.all(renewals)).toEqual([true, true])
  expect(list.rows).toEqual([1])
})

test('after a change on another page, reloads only the pages that the user sees, once', async () => {
  const asked: number[] = []
  let isOnline = true
  const list = usePagedList(
    async ({ current }) => {
      asked.push(current)
      return isOnline ? answer([current, asked.length]) : undefined
    },
    { size: 2, auto: false },
  )
  await list.reload()
  await list.more()
  await list.more()
  await list.refreshStale(1)
  reportChange({} as never)
  onChange.at(-1)!()
  expect(asked).toEqual([1, 2, 3])
  isOnline = false
  await list.refreshStale(1)
  expect(list.rows).toEqual([1, 1, 2, 2, 3, 3])
  isOnline = true
  await list.refreshStale(1)
  await list.refreshStale(1)
  expect(asked).toEqual([1, 2, 3, 2, 2])
  expect(list).toMatchObject({ rows: [1, 1, 2, 5, 3, 3], ended: false })
})

test('skips no row after a deletion, and reloads an emptied list', async () => {
  let there = [1, 2, 3, 4, 5, 6, 7]
  const list = usePagedList(
    async ({ current, size }) =>
      answer({ records: there.slice((current - 1) * size, current * size), pages: Math.ceil(there.length / size) }),
    { size: 2, auto: false },
  )
  const remove = (...gone: number[]) => {
    there = there.filter((row) => !gone.includes(row))
    list.drop((row) => gone.includes(row))
  }
  await list.reload()
  await list.more()
  remove(2)
  expect(list.rows).toEqual([1, 3, 4])
  await list.more()
  await list.more()
  expect(list).toMatchObject({
    pages: [
      [1, 3],
      [4, 5],
      [6, 7],
    ],
    ended: true,
  })

  await list.reload()
  remove(1, 3)
  expect(list.hasResult).toBe(false)
  await vi.waitFor(() => expect(list.rows).toEqual([4, 5]))
})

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
