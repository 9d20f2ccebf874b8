import { $base } from '@/config/base'

/** The service spells it in three ways. */
export const nameOf = ({ userName, username, name }: { userName?: string; username?: string; name?: string } = {}) =>
  userName || username || name || ''

/** People without a picture get one from the service that says nothing of them. */
export const ownFace = (avatar?: string) => (avatar?.includes($base.stockAvatars) ? undefined : avatar)
