import { $api } from '@/api/global'
import { LoginRegister } from '@/api/loginRegister'
import type { OAuthToken, UserInfo } from '@/api/types'
import { restart } from '@/platform/install'
import type { Person } from '@/platform/pages'
import { onWrittenElsewhere } from '@/platform/storage'
import * as stored from '@/utils/authStorage'
import type { AuditCompany } from '@/utils/authStorage'
import { endChat } from '@/utils/chat/initializeTIM'
import { $http, isOK } from '@/utils/request'
import { store } from './store'

/** Counts the sessions that ended: an answer that was asked for in one of them changes nothing in the next. */
let ended = 0

/** Who signs in again, after a session that ran out, goes on for the same company. */
let before: { userId?: string; company: AuditCompany } | undefined

const idOf = ({ userId, user_id, id }: Partial<UserInfo>) => userId ?? user_id ?? id

const keptSession = () => ({
  /** One for each session; a later one may be of the same person. */
  person: (stored.getToken() ? { id: idOf(stored.getUserInfo() || {}) } : undefined) as Person | undefined,
  token: stored.getToken(),
  userInfo: (stored.getUserInfo() || {}) as Partial<UserInfo>,
  auditCompany: (stored.getAuditCompany() || {}) as AuditCompany,
})

/** The signed-in user, in storage and for reactive views. */
export const useSession = store(() => ({
  ...keptSession(),
  get userId(): string | undefined {
    return idOf(this.userInfo)
  },
  get realName(): string {
    return this.userInfo.real_name || this.userInfo.realName || '无名氏'
  },
  SET_TOKEN(token: string) {
    this.token = token
    stored.setToken(token)
  },
  SET_USER_INFO(record: UserInfo) {
    this.userInfo = record
    if (this.person) this.person.id = idOf(record)
    if (before?.userId && before.userId === idOf(record)) this.setCompany(before.company)
    before = undefined
    stored.setUserInfo(record)
  },
  setCompany(company: AuditCompany) {
    this.auditCompany = company
    stored.setAuditCompany(company)
  },
  saveTokens({ access_token = '', refresh_token = '' }: OAuthToken) {
    this.SET_TOKEN(access_token)
    stored.setRefreshToken(refresh_token)
  },
  /** A whole new session: nothing of an earlier user stays. */
  saveSession(tokens: OAuthToken) {
    this.endSession()
    this.person = {}
    this.saveTokens(tokens)
  },
  leaveSession() {
    ended++
    before = { userId: this.userId, company: this.auditCompany }
    endChat()
  },
  endSession() {
    this.leaveSession()
    stored.removeToken()
    stored.removeRefreshToken()
    stored.removeUserInfo()
    this.person = undefined
    this.token = ''
    this.userInfo = {}
    this.setCompany({})
  },
  async refreshToken() {
    const own = ended
    const sent = { grant_type: 'refresh_token', refresh_token: stored.getRefreshToken() }
    const answer = await $http.post(LoginRegister.oauthToken, sent, { urlencoded: true })
    if (!isOK(answer) || !answer.data?.access_token || own !== ended) throw new Error('refresh refused')
    this.saveTokens(answer.data)
  },
  /** Fetches the user's record anew; nothing when the service gave none. */
  async getUserInfo(): Promise<UserInfo | undefined> {
    const own = ended
    const answer = await $http.get($api.getPersonInfo)
    if (!isOK(answer) || !answer.data || own !== ended) return undefined
    this.SET_USER_INFO(answer.data)
    return answer.data
  },
}))

/**
 * Who signs in or out at another window of the browser does so in this one. Somebody else than before begins anew:
 * nothing shown here is theirs.
 */
export const followOtherWindows = () =>
  onWrittenElsewhere('userInfo', () => {
    const session = useSession()
    const { person, ...kept } = keptSession()
    const earlier = session.userId ?? before?.userId
    if (earlier && person?.id && person.id !== earlier) return restart()
    if (session.userId && !person?.id) session.leaveSession()
    if (session.person?.id !== person?.id) session.person = person
    Object.assign(session, kept)
  })
