import { $api } from '@/api/global'
import { LoginRegister } from '@/api/loginRegister'
import type { OAuthToken, UserInfo } from '@/api/types'
import { restart } from '@/platform/install'
import type { Person } from '@/platform/pages'
import { onWrittenElsewhere } from '@/platform/storage'
import * as stored from '@/utils/authStorage'
import type { AuditCompany } from '@/utils/authStorage'
import { endChat } from '@/utils/chat/initializeTIM'
import { $http, isOK, quietly, reportChange } from '@/utils/request'
import { store } from './store'

/** Counts sign-outs, to ignore responses that belong to an earlier session. */
let signOuts = 0

/** Restores the selected company when the same user signs in again. */
let lastSession: { userId?: string; company: AuditCompany } | undefined

const idOf = ({ userId, user_id, id }: Partial<UserInfo>) => userId ?? user_id ?? id

/** A phone that got its data from an older one has the record without the token. */
const storedUser = () => ((stored.getToken() && stored.getUserInfo()) || {}) as Partial<UserInfo>

const storedSession = () => ({
  /** A new object for each session, even of the same user. Undefined for visitors. */
  person: (stored.getToken() ? { id: idOf(storedUser()) } : undefined) as Person | undefined,
  token: stored.getToken(),
  userInfo: storedUser(),
  auditCompany: (stored.getAuditCompany() || {}) as AuditCompany,
})

/** The signed-in user; changes are also written to storage. */
export const useSession = store(() => ({
  ...storedSession(),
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
    if (lastSession?.userId && lastSession.userId === idOf(record)) this.setCompany(lastSession.company)
    lastSession = undefined
    stored.setUserInfo(record)
  },
  setCompany(company: AuditCompany) {
    this.auditCompany = company
    stored.setAuditCompany(company)
  },
  saveTokens({ access_token = '', refresh_token = '' }: OAuthToken) {
    this.SET_TOKEN(access_token)
    stored.setRefreshToken(refresh_token)
    stored.setRenewedAt(Date.now())
  },
  /** Starts a new session without any data of the previous user. */
  saveSession(tokens: OAuthToken) {
    const hadEnded = !!this.person
    this.endSession()
    this.person = {}
    this.saveTokens(tokens)
    // To a session that has ended, the user's own goods look unpaid.
    if (hadEnded) reportChange()
  },
  leaveSession() {
    signOuts++
    lastSession = { userId: this.userId, company: this.auditCompany }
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
  /** Resolves to the new token, if there is one. */
  async refreshToken() {
    const before = signOuts
    const sent = { grant_type: 'refresh_token', refresh_token: stored.getRefreshToken() }
    const answer = await $http.query(LoginRegister.oauthToken, sent, { ...quietly, urlencoded: true })
    // An error on the way says nothing about the session.
    if (!answer) throw new Error('no answer')
    if (!isOK(answer) || !answer.data?.access_token || before !== signOuts) return undefined
    // Without a new refresh token, the old one stays valid.
    this.saveTokens({ ...sent, ...answer.data })
    return answer.data.access_token
  },
  /** Reloads the user's record; undefined when that fails. */
  async getUserInfo(): Promise<UserInfo | undefined> {
    const before = signOuts
    const answer = await $http.get($api.getPersonInfo)
    if (!isOK(answer) || !answer.data || before !== signOuts) return undefined
    this.SET_USER_INFO(answer.data)
    return answer.data
  },
}))

/**
 * Applies sign-ins and sign-outs from other browser windows. If another user has signed in there, the app restarts,
 * because the open pages show data of the previous one.
 */
export const followOtherWindows = () =>
  onWrittenElsewhere('userInfo', () => {
    const session = useSession()
    const { person, ...stored } = storedSession()
    const previous = session.userId ?? lastSession?.userId
    if (previous && person?.id && person.id !== previous) return restart()
    if (session.userId && !person?.id) session.leaveSession()
    if (session.person?.id !== person?.id) session.person = person
    Object.assign(session, stored)
  })
