// @vitest-environment node
import { Window } from 'happy-dom'
import { afterEach, beforeEach, expect, test, vi } from 'vitest'
import { $api } from '@/api/global'
import { Mall } from '@/api/mall'
import { worldOf } from '../../../service/kit'
import { testPhone } from '../../../service/testPhone'
import { setPayPassword, walletOf } from '../../../service/wallet'

/** What the service does with a request, and what it answers. */
type Fate = 'acts, yes' | 'refuses' | `${'acts' | 'acts late' | 'never acts'}, ${'500' | 'silence'}`
const fates: Fate[] = ['acts, yes', 'refuses']
for (const acts of ['acts', 'acts late', 'never acts'] as const) fates.push(`${acts}, 500`, `${acts}, silence`)

const window = new Window({ url: 'http://app' })
for (const name of ['document', 'location', 'localStorage', 'addEventListener'] as const)
  vi.stubGlobal(name, window[name])

const shown = vi.fn<(page: string) => void>()
vi.mock('@/platform/pages', async (load) => ({
  ...(await load<object>()),
  replace: shown,
  usePage: () => ({ visible: { value: true } }),
}))

let phone = testPhone()
/** What happens to the next request to this path. */
let next: { path: string; fate: Fate } | undefined
/** Ends a request that gets no answer. */
let hangUp: (() => void) | undefined

vi.stubGlobal('fetch', async (url: string, init: RequestInit = {}) => {
  const act = () => phone.request(url, { ...init, signal: undefined })
  if (!next || !url.endsWith(next.path)) return act()
  const [acts, says] = next.fate.split(', ')
  next = undefined
  if (acts === 'refuses') return Response.json({ code: 400, msg: '操作过于频繁' })
  if (acts === 'acts late') setTimeout(() => void act(), 5000)
  const answer = acts === 'acts' ? await act() : undefined
  if (says === 'silence') return new Promise((_, reject) => (hangUp = () => reject(new Error('no connection'))))
  return says === 'yes' ? answer : Response.json({ code: 500, msg: '系统繁忙' })
})

beforeEach(async () => {
  vi.useFakeTimers({ toFake: ['Date', 'setTimeout', 'clearTimeout'] })
  localStorage.clear()
  shown.mockClear()
  hangUp = undefined
  phone = testPhone()
  const { access_token: token } = await phone.signIn()
  const { data: person } = await phone.get($api.getPersonInfo)
  localStorage.setItem('Authorization', JSON.stringify(token))
  localStorage.setItem('userInfo', JSON.stringify(person))
})
afterEach(() => void vi.useRealTimers())

/** Starts the app: only the phone's storage is left of what it knew. */
async function openApp() {
  vi.resetModules()
  vi.stubGlobal('performance', { timeOrigin: Date.now(), now: () => 0 })
  const { shownDialog } = await import('@/platform/dialogs')
  const { $http, outcomeOf } = await import('@/utils/request')
  const { mayPay, takePayment } = await import('./takePayment')
  const { useExchange } = await import('@/pages/mall/ui/points/useExchange')
  const { createOrder } = await import('@/pages/mall/ui/orders/newOrder')
  return { shownDialog, $http, outcomeOf, mayPay, takePayment, useExchange, createOrder }
}
type App = Awaited<ReturnType<typeof openApp>>

const address = async () => (await phone.get(Mall.addressList)).data[0]!
async function goods() {
  const { data: found } = await phone.get(Mall.goodsList, { keyword: 'V 型透气' })
  const { skus } = (await phone.get(Mall.goodsDetails, { id: found.records[0]!.id })).data
  return [{ skuId: skus![0]!.id, goodsSum: 2, goodsNature: 0 as const }]
}
const unpaidOrders = async () => (await phone.get(Mall.orderList, { status: '1', size: '50' })).data.records

interface Deed {
  /** Opens its page in the app, or another one that leads to the same, and returns what a tap there does. */
  open: (app: App, otherPage: boolean) => () => Promise<unknown>
  /** How much of it the service has in its books. */
  books: () => Promise<number>
}
/** Everything that takes something, by the request that does. */
const deeds: Record<string, () => Promise<Deed>> = {
  async '/order/submit'() {
    const [items, to] = [await goods(), await address()]
    return {
      open:
        ({ createOrder }) =>
        () =>
          createOrder(items, to),
      books: async () => (await unpaidOrders()).length,
    }
  },
  async '/manager/pay'() {
    const { id: addressId, ...to } = await address()
    const wallet = walletOf(worldOf(phone.headers.get('x-world')!), (to as unknown as { userId: string }).userId)
    setPayPassword(wallet, '246810')
    wallet.total = 1_000_000
    const { combinedSn } = (await phone.post(Mall.orderCreate, { items: await goods(), addressId })).data
    const [order] = await unpaidOrders()
    const { orderNo: single, goodsPrice } = order!
    return {
      open:
        ({ $http, mayPay, outcomeOf, takePayment }, fromList) =>
        async () => {
          const orderNo = fromList ? single : combinedSn
          const payment = { kind: 'order' as const, orderNo, paidFor: [single], succeed: () => shown('paid') }
          if (!(await mayPay(payment))) return
          const { data: body } = (await $http.post(Mall.orderPay, { orderNo, payWay: 9 }))!
          const sent = { body, password: '246810' }
          await takePayment(payment, async () => {
            const { isDone } = await outcomeOf($http.post(Mall.balancePay, sent, { urlencoded: true }))
            return isDone
          })
        },
      books: async () => (1_000_000 - wallet.total) / goodsPrice,
    }
  },
  async '/order/pay'() {
    const { data: found } = await phone.get(Mall.scoreGoodsList)
    const { skus } = (await phone.get(Mall.scoreGoodsDetails, { id: found.records.at(-1)!.id })).data
    const to = await address()
    return {
      open({ useExchange }) {
        const { run } = useExchange(async () => to)
        return () => run(1, skus![0])
      },
      books: async () => (await phone.post(Mall.scoreList, { busType: 2, size: 50 })).data.records.length,
    }
  },
}

const nextSteps = ['taps again', 'comes by another page', 'reopens the app', 'waits a minute']
const cases = Object.keys(deeds).flatMap((path) =>
  fates.flatMap((fate) => nextSteps.map((step) => [path, fate, step] as const)),
)
test.each(cases)('%s: the service %s, the user %s', async (path, fate, step) => {
  const { open, books } = await deeds[path]!()
  const before = await books()
  let app = await openApp()
  let tap = open(app, false)
  /** Taps, reads what the app says, and returns whether it says that it is done. */
  async function tries() {
    let reading
    const leaving = new Promise<undefined>((leave) => {
      reading = setInterval(() => {
        app.shownDialog.value?.answer(false)
        if (hangUp) (step === 'reopens the app' ? leave : hangUp)(undefined)
      })
    })
    const result = await Promise.race([leaving, tap().catch(() => undefined)])
    clearInterval(reading)
    hangUp = undefined
    const isDone = !!result || shown.mock.calls.length > 0
    expect(isDone ? [1] : [0, 1]).toContain((await books()) - before)
    return isDone
  }
  next = { path, fate }
  let isDone = await tries()
  if (step === 'waits a minute') await vi.advanceTimersByTimeAsync(61_000)
  if (step === 'reopens the app') app = await openApp()
  if (step !== 'taps again') tap = open(app, step === 'comes by another page')
  isDone ||= await tries()
  await vi.advanceTimersByTimeAsync(61_000)
  // Nobody is stuck.
  isDone ||= await tries()
  expect([isDone, (await books()) - before]).toEqual([true, 1])
})
