/** Present in the phone shell only. Kept out of the first script: a browser never loads the bridge. */
const shell = (globalThis as { Capacitor?: { getPlatform(): string; isNativePlatform(): boolean } }).Capacitor

export const isPhone = !!shell?.isNativePlatform()

/** 'android', 'ios' or 'web'. */
export const systemName = shell?.getPlatform() ?? 'web'
