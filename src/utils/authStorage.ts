import type { UserInfo } from '@/api/types'
import { storage } from '@/platform/storage'

/** The verified company in whose name the user acts; its readers need only the id. */
export type AuditCompany = { id?: string } & Record<string, unknown>

/** Keys that phones keep in their key store. */
export const secretKeys = ['Authorization', 'refreshToken']

const entry = <T>(key: string) =>
  [() => storage.get<T>(key), (value: T) => storage.set(key, value), () => storage.remove(key)] as const

export const [getToken, setToken, removeToken] = entry<string>('Authorization')
export const [getRefreshToken, setRefreshToken, removeRefreshToken] = entry<string>('refreshToken')
export const [getUserInfo, setUserInfo, removeUserInfo] = entry<UserInfo>('userInfo')
/** @public */
export const [getAuditCompany, setAuditCompany, removeAuditCompany] = entry<AuditCompany>('auditCompany')
/** "center" makes the next centre page open at its own "我的" tab. */
export const [getCenterPage, setCenterPage] = entry<'center' | null>('type')

/** Some older installations stored the text "undefined" for a token they never got. */
export const isSignedIn = () => !['', 'undefined'].includes(getToken())
