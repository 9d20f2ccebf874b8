import { storage } from '@/platform/storage'

/** The stored part of the chat session. Its signature is kept in memory only. */
export interface TIMSession {
  /** Timestamp; every write extends it by 30 days. */
  expiresIn: number
  userInfo: {
    userID: string
    /** Customer service leaves the chat after this many idle milliseconds. */
    timeoutPeriod?: number
    /** The last customer service chat: its group, the name of its bot, and the agent. */
    groupId?: string
    alias: string | null
    serviceId: string | null
    token: null
    phone: null
  }
}

const key = 'tokenTIMuserInfo'
const days30 = 2_592_000_000

export const getTokenStorage = () => storage.get<TIMSession>(key) || undefined
export const setTokenStorage = ({ userInfo }: Pick<TIMSession, 'userInfo'>) =>
  storage.set(key, { expiresIn: Date.now() + days30, userInfo } satisfies TIMSession)
export const removeTokenStorage = () => storage.remove(key)

/** Does nothing without a session. */
export function updateTokenStorage(change: Partial<TIMSession['userInfo']>) {
  const session = getTokenStorage()
  if (session) setTokenStorage({ userInfo: { ...session.userInfo, ...change } })
}
