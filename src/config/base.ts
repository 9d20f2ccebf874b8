// Settings of one build. `VITE_…` variables, or a file `.env.local`, change them.
const {
  VITE_SERVICE = '',
  VITE_CLIENT = 'a2VzdG92YS1hcHA6cGhvbmU=',
  VITE_MAP_KEY = '',
  VITE_MAP_TILES = '',
  VITE_FEEDBACK = '/api/feedback',
  VITE_UPDATE_KEY = '',
  VITE_MONITOR = '',
  VITE_CHAT_SOCKET = '',
} = import.meta.env

/** The app's configuration record. */
export const $base = {
  /** Scheme and host of the service; empty: the address that serves the app. */
  baseUrl: VITE_SERVICE,
  /** Base64 of the client's id and key, which the token service asks of every app. */
  client: VITE_CLIENT,
  /** Hosts beside the service that ask for its token before they hand out a document. */
  documentHosts: [] as string[],
  /** Host of the pictures that the service gives to people who have none. */
  stockAvatars: 'avatars.kestova.example',
  share: {
    title: 'Kestova平台',
    desc: '工程上的事，在这里办',
    link: 'https://www.kestova.example/',
    imgUrl: 'https://www.kestova.example/static/image/logo.jpg',
  },
  /** Customer service. */
  hotline: '0851-8850 1200',
  /** Web socket of the customer-service chat; empty: the service's own. */
  chatSocket: VITE_CHAT_SOCKET,
  /** The mobile web site, where what people collect is shown. */
  website: 'https://www.kestova.example/h5',
  /** Answers questions on books and taxes. */
  taxHotline: '0851-88501206',
  /** How a video in a talent file may look. */
  sampleVideo: {
    url: `${VITE_SERVICE}/api/files/documents/tower-crane.mp4`,
    cover: `${VITE_SERVICE}/api/files/documents/tower-crane.mp4?x-oss-process=video/snapshot,t_10000,m_fast`,
  },
  /** Who brings the two sides of the company market together: a phone number that is also a WeChat id. */
  marketContact: '13800138000',
  /** Brings the publisher of a need and the chosen provider together. */
  needsContact: '0851-88501207',
  /** Key of the map service; without one the map shows the address alone. */
  mapKey: VITE_MAP_KEY,
  /**
   * Where the mall's map gets its tiles, in the coordinates of Chinese maps (gcj02): `https://…/{z}/{x}/{y}.png`. Without
   * them its ground is plain.
   */
  mapTiles: VITE_MAP_TILES,
  /** The outside page that takes the users' feedback. */
  feedbackUrl: new URL(VITE_FEEDBACK, VITE_SERVICE || location.href).href,
  /** Where the app tells how chat fares, for which project and under which mark; without an address it tells nothing. */
  monitor: { url: VITE_MONITOR, project: 'kestova-phone-chat', mark: 'kestova-app' },
  /** Version of the installed native package, and of the pages in it. */
  baseVersion: '1.1.0',
  version: '1.1.0',
  /**
   * The publisher's public key (RSA, the PEM text in one line without its first and last). New pages, `app.wgt`, are
   * installed only with their signature beside them: `openssl dgst -sha256 -sign key.pem -out app.wgt.sig app.wgt`.
   * Empty: none are installed.
   */
  updateKey: VITE_UPDATE_KEY,
}

/** In milliseconds. */
export const networkTimeout = { request: 60_000, uploadFile: 60_000, downloadFile: 60_000 }
