import type { UserInfo } from '@/api/types'
import { storage } from '@/platform/storage'

/** The verified company that the user acts for. */
export type AuditCompany = { id?: string } & Record<string, unknown>

/** Phones keep these in their secure storage. */
export const secretKeys = ['Authorization', 'refreshToken']

const entry = <T>(key: string) =>
  [() => storage.get<T>(key), (value: T) => storage.set(key, value), () => storage.remove(key)] as const

export const [getToken, setToken, removeToken] = entry<string>('Authorization')
export const [getRefreshToken, setRefreshToken, removeRefreshToken] = entry<string>('refreshToken')
export const [getRenewedAt, setRenewedAt] = entry<number>('renewedAt')
export const [getUserInfo, setUserInfo, removeUserInfo] = entry<UserInfo>('userInfo')
/** @public */
export const [getAuditCompany, setAuditCompany, removeAuditCompany] = entry<AuditCompany>('auditCompany')
/** "center" makes the next centre page open on its "我的" tab. */
export const [getCenterPage, setCenterPage] = entry<'center' | null>('type')

/** Half an hour ago, or unknown: the session may have expired, and pages no longer say what is so. */
export const isOld = (time: number | '') => Date.now() - Number(time) > 1_800_000

/** Older versions of the app could store the text "undefined" as token. */
export const isSignedIn = () => !['', 'undefined'].includes(getToken())
