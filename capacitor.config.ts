import type { CapacitorConfig } from '@capacitor/cli'
import { settings } from './scripts/settings.ts'

const { VITE_SERVICE, VITE_WECHAT_ID, VITE_WECHAT_LINK } = settings
/** A service in the developer's own network has no certificate. */
const plain = VITE_SERVICE?.startsWith('http:')

export default {
  appId: 'com.kestova.app',
  appName: 'Kestova平台',
  webDir: 'dist',
  backgroundColor: '#ffffff',
  server: { cleartext: plain, androidScheme: plain ? 'http' : 'https' },
  plugins: {
    // The first page closes the start screen; without one it closes by itself.
    SplashScreen: { launchShowDuration: 3000 },
    // Black on white, and the pages themselves keep clear of the bars.
    SystemBars: { style: 'LIGHT', insetsHandling: 'native', initialViewportFitValueHint: 'cover' },
    CapacitorWechat: { appId: VITE_WECHAT_ID || undefined, universalLink: VITE_WECHAT_LINK || undefined },
  },
} satisfies CapacitorConfig
