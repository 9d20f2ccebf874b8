// @vitest-environment node
import { Window } from 'happy-dom'
import { afterEach, beforeAll, beforeEach, expect, test, vi } from 'vitest'
import { effectScope } from 'vue'
import { $api } from '@/api/global'
import { Mall, type AddressVO, type MallOrderVO } from '@/api/mall'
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

const opened = vi.fn<(page: string) => void>()
vi.mock('@/platform/pages', async (load) => ({
  ...(await load<object>()),
  open: opened,
  replace: opened,
  usePage: () => ({ stays: async () => true }),
  onShow: () => {},
  keep: () => undefined,
}))

let phone = testPhone()
/** What happens to the next request to this path. */
let next: { path: string; fate: Fate } | undefined
/** Ends a request that gets no answer. */
let hangUp: (() => void) | undefined

/** How many requests the service is working on. */
let working = 0

vi.stubGlobal('fetch', async (url: string, init: RequestInit = {}) => {
  async function act() {
    working++
    return phone.request(url, { ...init, signal: undefined }).finally(() => working--)
  }
  if (!next || !new URL(url, 'http://app').pathname.endsWith(next.path)) return act()
  const [acts, says] = next.fate.split(', ')
  next = undefined
  if (acts === 'refuses') return Response.json({ code: 400, msg: '操作过于频繁' }, { status: 400 })
  if (acts === 'acts late') setTimeout(() => void act(), 5000)
  const answer = acts === 'acts' ? await act() : undefined
  if (says === 'silence') return new Promise((_, reject) => (hangUp = () => reject(new Error('no connection'))))
  return says === 'yes' ? answer : Response.json({ code: 500, msg: '系统繁忙' }, { status: 500 })
})

// Loading everything for the first time takes longest.
beforeAll(openApp as () => Promise<unknown>)
beforeEach(async () => {
  vi.useFakeTimers({ toFake: ['Date', 'setTimeout', 'clearTimeout'] })
  localStorage.clear()
  opened.mockClear()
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
  const { shownDialog, shownLoading } = await import('@/platform/dialogs')
  const { useExchange } = await import('@/pages/mall/ui/points/useExchange')
  const { createOrder } = await import('@/pages/mall/ui/orders/newOrder')
  const { useCashier } = await import('@/pages/mall/ui/orders/useCashier')
  return { shownDialog, shownLoading, useExchange, createOrder, useCashier }
}
type App = Awaited<ReturnType<typeof openApp>>

const address = async () => (await phone.get(Mall.addressList)).data[0]!
async function goods() {
  const { data: found } = await phone.get(Mall.goodsList, { keyword: 'V 型透气' })
  const { skus } = (await phone.get(Mall.goodsDetails, { id: found.records[0]!.id })).data
  return [{ skuId: skus![0]!.id, goodsSum: 2, goodsNature: 0 as const }]
}
const unpaidOrders = async () => (await phone.get(Mall.orderList, { status: '1', size: '50' })).data.records

/** How often the payment app has taken money. */
let takenByApp = 0

interface Deed {
  /** What a tap does. */
  tap: (app: App) => Promise<unknown>
  /** How often it was done, by the books of the service and of the payment app. */
  books: () => Promise<number>
}
/** Pays an order in the cashier, each time in the next of these ways. */
const payment =
  (...providers: ('wxpay' | undefined)[]) =>
  async (): Promise<Deed> => {
    const ways = [...providers]
    const to = await address()
    const wallet = walletOf(worldOf(phone.headers.get('x-world')!), (to as AddressVO & { userId: string }).userId)
    setPayPassword(wallet, '246810')
    wallet.total = 1_000_000
    const { combinedSn } = (await phone.post(Mall.orderCreate, { items: await goods(), addressId: to.id })).data
    const [{ orderNo, goodsPrice }] = (await unpaidOrders()) as [MallOrderVO]
    const numbers = [combinedSn, orderNo]
    return {
      async tap({ useCashier }) {
        // The second time, the user comes from the list of orders.
        const cashier = effectScope().run(() => useCashier(numbers.shift() ?? orderNo))!
        while (cashier.state.value === 'loading') await new Promise(setImmediate)
        const provider = ways.length > 1 ? ways.shift() : ways[0]
        const channel = { name: '', icon: '', payWay: provider ? 3 : 9, provider }
        await cashier.pay(channel)
        if (cashier.keypadShown.value) await cashier.checkPwd(channel, '246810')
      },
      books: async () => takenByApp + (1_000_000 - wallet.total) / goodsPrice,
    }
  }

/** Everything that takes something, with the request whose answer gets lost. */
const deeds: [what: string, path: string, begin: () => Promise<Deed>][] = [
  ['paying from the wallet', '/manager/pay', payment(undefined)],
  ['paying by WeChat', '/mall-pay-notify', payment('wxpay')],
  ['paying by WeChat, then from the wallet', '/mall-pay-notify', payment('wxpay', undefined)],
  ['paying from the wallet, then by WeChat', '/manager/pay', payment(undefined, 'wxpay')],
  [
    'ordering',
    '/order/submit',
    async () => {
      const [items, to, before] = [await goods(), await address(), (await unpaidOrders()).length]
      return {
        tap: ({ createOrder }) => createOrder({ items, to }),
        books: async () => (await unpaidOrders()).length - before,
      }
    },
  ],
  [
    'exchanging points',
    '/order/pay',
    async () => {
      const { data: found } = await phone.get(Mall.scoreGoodsList)
      const { skus } = (await phone.get(Mall.scoreGoodsDetails, { id: found.records.at(-1)!.id })).data
      const to = await address()
      const exchanges = async () => (await phone.post(Mall.scoreList, { busType: 2, size: 50 })).data.records.length
      const before = await exchanges()
      return {
        tap: ({ useExchange }) => useExchange(async () => to).run(1, skus![0]),
        books: async () => (await exchanges()) - before,
      }
    },
  ],
]

const nextSteps = ['taps again', 'reopens the app', 'waits a minute']
const cases = deeds.flatMap(([what, path, begin]) =>
  fates.flatMap((fate) => nextSteps.map((step) => [what, fate, step, path, begin] as const)),
)
test.each(cases)('%s: the service %s, the user %s', async (_, fate, step, path, begin) => {
  takenByApp = 0
  const { tap, books } = await begin()
  let app = await openApp()
  /** Taps, and answers what the app asks. Leaves the app without an answer if `leaves`. */
  async function tries(insists = false, leaves = false) {
    let user
    const left = new Promise<void>((leave) => {
      user = setInterval(() => {
        const { value: dialog } = app.shownDialog
        const isPaymentApp = !!dialog?.text?.includes('演示订单')
        if (isPaymentApp) takenByApp++
        // Meanwhile the service may get what was on its way.
        if (isPaymentApp) vi.advanceTimersByTime(5000)
        dialog?.answer(isPaymentApp || insists)
        if (hangUp) (leaves ? leave : hangUp)()
        if (app.shownLoading.value && !working) vi.advanceTimersByTime(500)
      })
    })
    await Promise.race([left, tap(app).catch(() => {})])
    clearInterval(user)
    hangUp = undefined
    expect(await books()).toBeGreaterThanOrEqual(Number(isTold()))
  }
  const isTold = () => opened.mock.calls.some(([page]) => page.endsWith('Result'))
  next = { path, fate }
  await tries(false, step === 'reopens the app')
  if (step === 'waits a minute') await vi.advanceTimersByTimeAsync(61_000)
  if (step === 'reopens the app') app = await openApp()
  // Some don't look where they are told to, but they don't insist either.
  if (!isTold()) await tries()
  await vi.advanceTimersByTimeAsync(61_000)
  // Nobody is stuck.
  if (!(await books())) await tries(true)
  expect(await books()).toBe(1)
})
