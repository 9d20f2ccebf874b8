import { isPhone } from '@/platform/native'
import { version } from '../../package.json'

// `.env` describes all settings of a build.
const env = (name: `VITE_${string}`) => import.meta.env[name] ?? ''
const service = env('VITE_SERVICE')
const baseUrl = isPhone ? service : ''
const onService = (path: string) => new URL(path, baseUrl || location.href).href
const website = env('VITE_WEBSITE')
const site = website.split('/h5')[0]!

export const $base = {
  /** Origin for API requests; empty in browsers, where the app's own server forwards them to the service. */
  baseUrl,
  /** Origin of the service itself, which the links to its files start with. */
  service,
  /** Base64 of client id and secret, for basic authentication. */
  client: env('VITE_CLIENT'),
  /** Folders of the service with documents that require the user's token. */
  documentPaths: env('VITE_DOCUMENT_PATHS').split(',').filter(Boolean),
  /** Other hosts that require the user's token to download documents. */
  documentHosts: env('VITE_DOCUMENT_HOSTS').split(',').filter(Boolean),
  /** Origin of another app that may show pages of this app in its web view. */
  hostApp: env('VITE_HOST_APP'),
  /** Host of the service's default avatars. */
  stockAvatars: env('VITE_STOCK_AVATARS'),
  share: {
    title: 'Kestova平台',
    desc: '工程上的事，在这里办',
    link: `${site}/`,
    imgUrl: `${site}/static/image/logo.jpg`,
  },
  /** Customer service phone number. */
  hotline: env('VITE_HOTLINE'),
  /** WebSocket address of the customer service chat; empty: the service itself. */
  chatSocket: env('VITE_CHAT_SOCKET'),
  /** The mobile website, which shows some of the user's favourites. */
  website,
  /** Phone number for accounting and tax questions. */
  taxHotline: env('VITE_TAX_HOTLINE'),
  /** Example of a video for the talent file. */
  sampleVideo: onService(env('VITE_SAMPLE_VIDEO')),
  /** Contact of the company market: a phone number that is also a WeChat id. */
  marketContact: env('VITE_MARKET_CONTACT'),
  /** Contact for publishers of needs and their providers. */
  needsContact: env('VITE_NEEDS_CONTACT'),
  /** Key of the map service; without it only the address is shown. */
  mapKey: env('VITE_MAP_KEY'),
  /**
   * Tiles for the mall's map, in gcj02 coordinates: `https://…/{z}/{x}/{y}.png`. Empty: no background.
   */
  mapTiles: env('VITE_MAP_TILES'),
  /** The external feedback page. */
  feedbackUrl: onService(env('VITE_FEEDBACK')),
  /** Receives statistics about chat and response times; without a URL none are sent. */
  monitor: { url: env('VITE_MONITOR'), project: 'kestova-phone-chat', mark: 'kestova-app' },
  /** Version of the native package that was built with these pages. */
  baseVersion: version,
  /** Version of the pages, which can be updated separately. */
  version,
  /**
   * The publisher's public RSA key: PEM in one line, without header and footer. Resource packages need a signature next
   * to them: `openssl dgst -sha256 -sign key.pem -out app.wgt.sig app.wgt`. Empty: no resource package is installed.
   */
  updateKey: env('VITE_UPDATE_KEY'),
}

/** In milliseconds. */
export const networkTimeout = { request: 60_000, uploadFile: 60_000, downloadFile: 60_000 }
