import { existsSync, globSync, readFileSync } from 'node:fs'
import { networkInterfaces } from 'node:os'
import { parseEnv } from 'node:util'

const read = (file: string) => (existsSync(file) ? parseEnv(readFileSync(file, 'utf8')) : {})
export const samples = read('.env')
const own = read('.env.local')
/** The settings in use, for the server and the build: the environment wins over `.env.local`, that over `.env`. */
export const settings = Object.assign(process.env, { ...samples, ...own, ...process.env })

export const port = Number(settings.PORT || samples.PORT)
/** The real service's address, or the empty text for the stand-in. */
export const service = settings.SERVICE?.replace(/\/+$/, '') ?? ''
const network = Object.values(networkInterfaces())
  .flat()
  .find((net) => net?.family === 'IPv4' && !net.internal)
// Phones call this address, of the service or of this machine with the stand-in. Browsers call the app's own site, but
// must recognise the address in links to files.
settings.VITE_SERVICE = service || `http://${network?.address ?? 'localhost'}:${port}`

const address = (scheme: string) => RegExp(`^${scheme}s?://[^\\s/:?#]+(:\\d+)?([/?#]\\S*)?$`)
const web = [address('http'), 'a full address, like https://www.example.cn'] as const
const host = [/^[\w.:,-]+$/, 'only a host, like files.example.cn'] as const
const telephone = [/^\+?\d[\d -]+\d$/, 'a telephone number, like 0851-88501200'] as const
const base64 = [/^[\w+/]+=*$/, 'base64, like a2VzdG92YS1hcHA6cGhvbmU='] as const
const formats: Record<string, readonly [format: Pick<RegExp, 'test'>, description: string]> = {
  SERVICE: web,
  PORT: [{ test: (text) => /^\d+$/.test(text) && +text > 0 && +text < 65536 }, 'a whole number below 65536, like 8100'],
  VITE_CLIENT: base64,
  VITE_HOTLINE: telephone,
  VITE_TAX_HOTLINE: telephone,
  VITE_NEEDS_CONTACT: telephone,
  VITE_MARKET_CONTACT: telephone,
  VITE_WEBSITE: web,
  VITE_FEEDBACK: web,
  VITE_SAMPLE_VIDEO: web,
  VITE_STOCK_AVATARS: host,
  VITE_DOCUMENT_PATHS: [/^(\/api(\/[\w-]+)+\/(,|$))+$/, 'folders of the service, like /api/files/'],
  VITE_DOCUMENT_HOSTS: host,
  VITE_HOST_APP: [/^https?:\/\/[\w.-]+(:\d+)?$/, 'only a site, like https://app.example.cn'],
  VITE_CHAT_SOCKET: [address('ws'), 'a full address, like wss://chat.example.cn/chat'],
  VITE_MAP_TILES: web,
  VITE_WECHAT_LINK: web,
  // A private key would be published with the pages.
  VITE_UPDATE_KEY: [/^MII..jANBgkqhkiG9w0BAQEFAAOC[\w+/]+=*$/, 'a public RSA key, as src/config/base.ts says'],
  VITE_MONITOR: web,
  /** The app's own, from package.json: phone builds get a build number made of the three. */
  version: [/^\d+\.\d\d?\.\d\d?$/, 'three numbers, like 1.2.3'],
}

/** A message for each setting with a wrong format. */
export const errorsIn = (given: NodeJS.Dict<string>) =>
  Object.entries(formats).flatMap(([name, [format, description]]) =>
    !given[name] || given[name] === samples[name] || format.test(given[name]) ? [] : `${name} must be ${description}`,
  )

export function exitOn(errors: string[]) {
  if (!errors.length) return
  console.error(errors.join('\n'))
  process.exit(1)
}
const ignored = globSync('.env.{production,development}*').map((file) => `${file} is ignored: use .env.local`)
const unknown = Object.keys(own).filter((name) => !(name in samples))
exitOn([
  ...ignored,
  ...unknown.map((name) => `${name} in .env.local is not a setting: README.md lists them`),
  ...errorsIn(settings),
])

/** The operator's own texts, and how to tell that they are still samples: by their hosts, telephones and photos. */
const texts = ['src/pages/user/ui/texts/', 'src/pages/house/ui/content.ts']
const sample = /\.example|0851-8850|static\/seed/

/** Warns about settings and texts that are still samples when the app is built for a real service. */
export function warnOfSamples() {
  const left = Object.keys(samples).filter(
    (name) => name !== 'PORT' && samples[name] && samples[name] === settings[name],
  )
  left.push(...texts.filter((text) => globSync(`${text}*`).some((file) => sample.test(readFileSync(file, 'utf8')))))
  if (!service) console.log(`\nWithout SERVICE, this build talks to the stand-in: don't publish it`)
  else if (left.length) console.log(`\nStill samples: ${left.join(', ')}`)
}
