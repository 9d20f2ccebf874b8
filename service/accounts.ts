import { hash, randomUUID } from 'node:crypto'
import type { OAuthToken, SmsTicket, UserInfo } from '../src/api/types.ts'
import { dictKeys } from './areas/common/dictionaries.ts'
import { newId, records, Refusal, seedId, table, thisYear, type Call, type World } from './kit.ts'

export interface Account {
  person: UserInfo
  /** The MD5 hash of the typed password, as sign-in sends it. */
  password: string
  /** When each access token expires. A renewal keeps the older ones, because calls in progress still use them. */
  access: Map<string, number>
  refresh: Set<string>
  /** The old phone number has been confirmed, so the account can get a new one. */
  mayMove?: boolean
}

export const firstAccount = { phone: '13800138000', password: 'kestova123' }
/** The code of every SMS. */
export const smsCode = '123456'
/** Printed when the service starts. */
export const signInHint = `Sign in  ${firstAccount.phone}  password ${firstAccount.password}  SMS code ${smsCode}`
const tokenLife = Number(process.env.TOKEN_MINUTES ?? 120) * 60_000

// Columns: name, phone, sex, face, certificate, title, first year at work, company, job. They all share one password.
const people = `
罗建国 13800138000 1 e 一级建造师 高级工程师 2008 贵阳砺垣建设工程有限公司 项目经理
周德明 13800138001 1 a 塔吊司机证 技术员 2011 黔岫幕墙装饰工程有限公司 塔吊司机
杨秀芬 13800138002 2 c 一级造价工程师 工程师 2014 禾桢建筑设计咨询有限公司 造价工程师
吴小梅 13800138003 2 f 资料员证 助理工程师 2021 垒川市政路桥工程有限公司 资料员
龙志强 13800138004 1 d 架子工证 技术员 2009 垒川市政路桥工程有限公司 架子工班长
黄文涛 13800138005 1 b 监理工程师 高级工程师 2005 穹屿工程监理有限公司 总监理工程师`

function seedPerson([
  name = '',
  phone,
  sex,
  face,
  cert = '',
  title = '',
  startWorkTime,
  workCompany,
  workJob,
]: string[]): UserInfo {
  const id = seedId(name)
  return {
    userId: id,
    id,
    name,
    realName: name,
    phone,
    sex: Number(sex),
    avatar: `/static/seed/face-${face}.jpg`,
    liveRegion: '52,5201',
    certType: dictKeys('talent_cert', cert),
    certTypeName: cert,
    titleLevel: dictKeys('title_level', title),
    startWorkTime,
    workYears: thisYear - Number(startWorkTime),
    workCompany,
    workJob,
    workStatus: 0,
  }
}

const account = (person: UserInfo, password: string): Account => ({
  person,
  password,
  access: new Map(),
  refresh: new Set(),
})

/** `seedId('罗建国')` is a seeded person's `userId`. */
export const accounts = records(() =>
  table(people).map((cells) => account(seedPerson(cells), digest(firstAccount.password))),
)

/** Hashes a password unless it already arrives hashed. A typed one never has 32 characters. */
export function digest(given: unknown) {
  const text = String(given ?? '')
  if (/^[\da-f]{32}$/.test(text)) return text
  if (text.length < 6 || text.length > 16) throw new Refusal('请输入6-16位的密码')
  return hash('md5', text)
}

export function addAccount(world: World, phone: string, password: string) {
  const id = newId()
  accounts(world).push(account({ userId: id, id, name: `用户${phone.slice(-4)}`, phone }, password))
}

export const accountWith = (world: World, phone: string) => accounts(world).find(({ person }) => person.phone === phone)

export const personOf = (world: World, userId: string) =>
  accounts(world).find(({ person }) => person.userId === userId)?.person

export function issueTokens({ access, refresh }: Account): OAuthToken {
  const [access_token, refresh_token] = [randomUUID(), randomUUID()]
  access.set(access_token, Date.now() + tokenLife)
  refresh.add(refresh_token)
  return { access_token, refresh_token }
}

const accountOf = ({ world, token }: Call) =>
  accounts(world).find(({ access }) => (access.get(token) ?? 0) > Date.now())

/** The caller, if signed in: for answers that contain more for members. */
export const caller = (call: Call) => accountOf(call)?.person

export function ownAccount(call: Call): Account {
  const own = accountOf(call)
  if (!own) throw new Refusal('请先登录', 401)
  return own
}

/** The caller; a call without a valid token is refused. */
export const signedIn = (call: Call) => ownAccount(call).person

/** The caller's own records. Searching only these keeps people from reading or changing those of others. */
export function own<T extends { userId?: string }>(call: Call, rows: T[]): T[] {
  const { userId } = signedIn(call)
  return rows.filter((row) => row.userId === userId)
}

/** Ids that users mark, such as favourites and purchases: `const favourites = marks()`. */
export function marks() {
  const kept = records(() => new Set<string>())
  const mark = (call: Call, id: string) => `${signedIn(call).userId} ${id}`
  return {
    has: (call: Call, id: string) => !!caller(call) && kept(call.world).has(mark(call, id)),
    add: (call: Call, id: string) => void kept(call.world).add(mark(call, id)),
    toggle(call: Call, id: string) {
      if (!kept(call.world).delete(mark(call, id))) this.add(call, id)
    },
  }
}

const codes = records(() => new Map<string, string>())

/** Sends a code by SMS. The app returns the id together with the code. */
export function sendCode(world: World, phone: unknown): SmsTicket {
  if (!/^1\d{10}$/.test(String(phone))) throw new Refusal('手机号格式有误，请输入正确的手机号码！')
  const id = newId()
  codes(world).set(id, String(phone))
  return { id }
}

/** The phone number that an SMS was sent to. */
export const phoneOf = (world: World, smsId: string) => codes(world).get(smsId)

/** Accepts each code once, and only for the phone number that it was sent to. */
export function takeCode(world: World, phone: string | undefined, smsId: string, code: string) {
  if (!phone || phoneOf(world, smsId) !== phone || code !== smsCode) throw new Refusal('短信验证码错误或已失效')
  codes(world).delete(smsId)
}
