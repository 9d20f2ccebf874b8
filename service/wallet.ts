import { hash } from 'node:crypto'
import { signedIn } from './accounts.ts'
import { need, newId, records, Refusal, type Call, type World } from './kit.ts'

interface Wallet {
  total: number
  pwd?: string
}
interface Order {
  userId: string
  price: number
  paid: (call: Call) => void
}

const wallets = records(() => new Map<string, Wallet>())
const orders = records(() => new Map<string, Order>())

export function walletOf(world: World, userId: string): Wallet {
  const all = wallets(world)
  if (!all.has(userId)) all.set(userId, { total: 0 })
  return all.get(userId)!
}

/** For areas that sell something: an order over `price` fen. Once it is paid from the wallet, `paid` hands over the goods. */
export function sell(call: Call, price: number, paid: Order['paid']) {
  const orderNo = newId()
  orders(call.world).set(orderNo, { userId: signedIn(call).userId, price, paid })
  return { orderNo, price }
}

function openOrder(call: Call, orderNo: string) {
  const { userId } = signedIn(call)
  const order = orders(call.world).get(orderNo)
  if (order?.userId !== userId) throw new Refusal('订单不存在或已支付')
  return order
}

/** What the app sends back with the payment password. */
export function payBody(call: Call): string {
  const { orderNo } = need(call.input, { orderNo: '订单号' })
  openOrder(call, orderNo)
  return orderNo
}

const secret = (digits: string) => hash('sha256', `pay ${digits}`)
export const setPayPassword = (wallet: Wallet, digits: string) => (wallet.pwd = secret(digits))

export function payOrder(call: Call, orderNo: string, password: string) {
  const { userId, price, paid } = openOrder(call, orderNo)
  const wallet = walletOf(call.world, userId)
  if (!wallet.pwd) throw new Refusal('未设置支付密码', 40032, 400)
  if (wallet.pwd !== secret(password)) throw new Refusal('支付密码错误', 40033, 400)
  if (wallet.total < price) throw new Refusal('账户余额不足', 40031, 400)
  wallet.total -= price
  orders(call.world).delete(orderNo)
  paid(call)
}
