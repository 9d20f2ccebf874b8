/** Set by the native app. Not imported, so that browsers don't load Capacitor. */
const capacitor = (globalThis as { Capacitor?: { getPlatform(): string; isNativePlatform(): boolean } }).Capacitor

/** False in a browser, also on a phone. */
export const isPhone = !!capacitor?.isNativePlatform()

/** 'android', 'ios' or 'web'. In a browser `/?platform=ios` shows the app as on that system. */
export const systemName =
  capacitor?.getPlatform() ?? new URLSearchParams(globalThis.location?.search).get('platform') ?? 'web'
