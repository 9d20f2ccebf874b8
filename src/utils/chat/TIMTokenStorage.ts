import { storage } from '@/platform/storage'

/** The messaging session as far as it outlives the app. Its signature does not: that stays in memory. */
export interface TIMSession {
  /** Moved ahead by every write. */
  expiresIn: number
  userInfo: {
    userID: string
    /** Milliseconds of silence after which a person of customer service leaves. */
    timeoutPeriod?: number
    /** The customer-service group opened last, the name that its robot is asked by, and the person serving there. */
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

/** Changes single fields of the session as it is now; without one there is nothing to change. */
export function updateTokenStorage(change: Partial<TIMSession['userInfo']>) {
  const session = getTokenStorage()
  if (session) setTokenStorage({ userInfo: { ...session.userInfo, ...change } })
}
