import { $base } from '@/config/base'

/** The service has three names for this field. */
export const nameOf = ({ userName, username, name }: { userName?: string; username?: string; name?: string } = {}) =>
  userName || username || name || ''

/** Returns undefined for the service's default avatars. */
export const customAvatar = (avatar?: string) =>
  $base.stockAvatars && avatar?.includes($base.stockAvatars) ? undefined : avatar
