/** Present in the phone shell only. Kept out of the first script: a browser never loads the bridge. */
const shell = (globalThis as { Capacitor?: { getPlatform(): string; isNativePlatform(): boolean } }).Capacitor

export const isPhone = !!shell?.isNativePlatform()

/** 'android', 'ios' or 'web'; in a browser `/?platform=ios` shows what such phones get. */
export const systemName =
  shell?.getPlatform() ?? new URLSearchParams(globalThis.location?.search).get('platform') ?? 'web'
