import { hash } from 'node:crypto'
import { signedIn } from './accounts.ts'
import { need, newId, records, Refusal, type Call, type World } from './kit.ts'

interface Wallet {
  total: number
  pwd?: string
}
interface Sale {
  /** In fen. */
  price: number
  /** Whether the order is paid by another bill, or cancelled. */
  isOver?: () => boolean
  /** Delivers the goods. */
  paid: (buyer: Call) => void
}
interface Order extends Sale {
  userId: string
}

const wallets = records(() => new Map<string, Wallet>())
const orders = records(() => new Map<string, Order>())

export function walletOf(world: World, userId: string): Wallet {
  const all = wallets(world)
  if (!all.has(userId)) all.set(userId, { total: 0 })
  return all.get(userId)!
}

/** Creates an order that is paid from the wallet, also for what the buyer has already. */
export function sell(call: Call, sale: Sale) {
  const { userId } = signedIn(call)
  const orderNo = newId()
  orders(call.world).set(orderNo, { ...sale, userId })
  return { orderNo, price: sale.price }
}

function openOrder(call: Call, orderNo: string) {
  const { userId } = signedIn(call)
  const order = orders(call.world).get(orderNo)
  if (order?.userId !== userId) throw new Refusal('订单不存在或已支付')
  return order
}

/** The text that the app sends back with the payment password. */
export function payBody(call: Call): string {
  const { orderNo } = need(call.input, { orderNo: '订单号' })
  openOrder(call, orderNo)
  return orderNo
}

const secret = (digits: string) => hash('sha256', `pay ${digits}`)
export const setPayPassword = (wallet: Wallet, digits: string) => (wallet.pwd = secret(digits))

export function payOrder(call: Call, orderNo: string, password: string) {
  const order = openOrder(call, orderNo)
  const { userId, price } = order
  if (order.isOver?.()) throw new Refusal('订单已经支付或取消了')
  const wallet = walletOf(call.world, userId)
  if (!wallet.pwd) throw new Refusal('未设置支付密码', 40032, 400)
  if (wallet.pwd !== secret(password)) throw new Refusal('支付密码错误', 40033, 400)
  if (wallet.total < price) throw new Refusal('账户余额不足', 40031, 400)
  wallet.total -= price
  orders(call.world).delete(orderNo)
  order.paid(call)
}

/**
 * An order for the phone's payment app, which reports to the address. Its prefix tells our app to ask for the outcome
 * instead of opening the payment app.
 */
export const toPay = (notify: string) => `stand-in ${notify}`

/** Payment apps tell the user first. The service hears of a payment a moment later. */
export const hearLater = (paid: () => void) => void setTimeout(paid, 1500)
