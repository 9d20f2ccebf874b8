import { hash } from 'node:crypto'
import { signedIn } from './accounts.ts'
import { newId, records, Refusal, type Call, type World } from './kit.ts'

interface Wallet {
  total: number
  pwd?: string
}
interface Bill {
  userId: string
  price: number
  paid: () => void
}

const wallets = records(() => new Map<string, Wallet>())
const bills = records(() => new Map<string, Bill>())

export function walletOf(world: World, userId: string): Wallet {
  const all = wallets(world)
  if (!all.has(userId)) all.set(userId, { total: 0 })
  return all.get(userId)!
}

/** For areas that sell something: the body with which the app asks to pay `price` fen from the caller's wallet. */
export function payBody(call: Call, price: number, paid: () => void): string {
  const body = newId()
  bills(call.world).set(body, { userId: signedIn(call).userId, price, paid })
  return body
}

const secret = (digits: string) => hash('sha256', `pay ${digits}`)
export const setPayPassword = (wallet: Wallet, digits: string) => (wallet.pwd = secret(digits))

export function payBill(call: Call, body: string, password: string) {
  const { userId } = signedIn(call)
  const bill = bills(call.world).get(body)
  if (bill?.userId !== userId) throw new Refusal('订单不存在或已支付')
  const wallet = walletOf(call.world, userId)
  if (!wallet.pwd) throw new Refusal('未设置支付密码', 40032, 400)
  if (wallet.pwd !== secret(password)) throw new Refusal('支付密码错误', 40033, 400)
  if (wallet.total < bill.price) throw new Refusal('账户余额不足', 40031, 400)
  wallet.total -= bill.price
  bills(call.world).delete(body)
  bill.paid()
}
