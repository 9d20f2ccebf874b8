import { version } from '../../package.json'

// Settings of one build: `.env` names them all.
const set = (name: `VITE_${string}`) => import.meta.env[name] ?? ''
const service = set('VITE_SERVICE')
const baseUrl = set('VITE_PHONE') && service
const onService = (path: string) => new URL(path, baseUrl || location.href).href
const website = set('VITE_WEBSITE')
const site = website.split('/h5')[0]!

/** The app's configuration record. */
export const $base = {
  /** Scheme and host of the service; empty: the address that serves the app. */
  baseUrl,
  /** By which the service names its files, also where a browser asks it through the app's own address. */
  service,
  /** Base64 of the client's id and key, which the token service asks of every app. */
  client: set('VITE_CLIENT'),
  /** Hosts beside the service that ask for its token before they hand out a document. */
  documentHosts: set('VITE_DOCUMENT_HOSTS').split(',').filter(Boolean),
  /** Scheme and host of another app that may show pages of this one in its web view. */
  hostApp: set('VITE_HOST_APP'),
  /** Host of the pictures that the service gives to people who have none. */
  stockAvatars: set('VITE_STOCK_AVATARS'),
  share: {
    title: 'Kestova平台',
    desc: '工程上的事，在这里办',
    link: `${site}/`,
    imgUrl: `${site}/static/image/logo.jpg`,
  },
  /** Customer service. */
  hotline: set('VITE_HOTLINE'),
  /** Web socket of the customer-service chat; empty: the service's own. */
  chatSocket: set('VITE_CHAT_SOCKET'),
  /** The mobile web site, where what people collect is shown. */
  website,
  /** Answers questions on books and taxes. */
  taxHotline: set('VITE_TAX_HOTLINE'),
  /** How a video in a talent file may look. */
  sampleVideo: onService(set('VITE_SAMPLE_VIDEO')),
  /** Who brings the two sides of the company market together: a phone number that is also a WeChat id. */
  marketContact: set('VITE_MARKET_CONTACT'),
  /** Brings the publisher of a need and the chosen provider together. */
  needsContact: set('VITE_NEEDS_CONTACT'),
  /** Key of the map service; without one the map shows the address alone. */
  mapKey: set('VITE_MAP_KEY'),
  /**
   * Where the mall's map gets its tiles, in the coordinates of Chinese maps (gcj02): `https://…/{z}/{x}/{y}.png`. Without
   * them its ground is plain.
   */
  mapTiles: set('VITE_MAP_TILES'),
  /** The outside page that takes the users' feedback. */
  feedbackUrl: onService(set('VITE_FEEDBACK')),
  /** Where the app tells how chat fares, for which project and under which mark; without an address it tells nothing. */
  monitor: { url: set('VITE_MONITOR'), project: 'kestova-phone-chat', mark: 'kestova-app' },
  /** Version of the installed native package, and of the pages in it: each release of either has a higher number. */
  baseVersion: version,
  version,
  /**
   * The publisher's public key (RSA, the PEM text in one line without its first and last). New pages, `app.wgt`, are
   * installed only with their signature beside them: `openssl dgst -sha256 -sign key.pem -out app.wgt.sig app.wgt`.
   * Empty: none are installed.
   */
  updateKey: set('VITE_UPDATE_KEY'),
}

/** In milliseconds. */
export const networkTimeout = { request: 60_000, uploadFile: 60_000, downloadFile: 60_000 }
