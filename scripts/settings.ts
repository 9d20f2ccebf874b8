import { existsSync, globSync, readFileSync } from 'node:fs'
import { parseEnv } from 'node:util'

const read = (file: string) => (existsSync(file) ? parseEnv(readFileSync(file, 'utf8')) : {})
export const samples = read('.env')
/** What is in force, for the build as well: the environment goes before `.env.local`, and that before the samples. */
export const settings = Object.assign(process.env, { ...samples, ...read('.env.local'), ...process.env })

export const port = Number(settings.PORT || samples.PORT)
/** The service behind the app; empty: the stand-in. */
export const service = settings.SERVICE?.replace(/\/+$/, '') ?? ''
// A browser asks it through the app's own site, and has to know files that it names by its own address.
settings.VITE_SERVICE ??= service

const address = (scheme: string) => RegExp(`^${scheme}s?://[^\\s/:?#]+(:\\d+)?([/?#]\\S*)?$`)
const web = [address('http'), 'a whole address, like https://www.example.cn'] as const
const host = [/^[\w.:,-]+$/, 'a host alone, like files.example.cn'] as const
const telephone = [/^\+?\d[\d -]+\d$/, 'a telephone number, like 0851-88501200'] as const
const base64 = [/^[\w+/]+=*$/, 'base64, like a2VzdG92YS1hcHA6cGhvbmU='] as const
const forms: Record<string, readonly [form: Pick<RegExp, 'test'>, words: string]> = {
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
  VITE_DOCUMENT_HOSTS: host,
  VITE_HOST_APP: [/^https?:\/\/[\w.-]+(:\d+)?$/, 'a site alone, like https://app.example.cn'],
  VITE_CHAT_SOCKET: [address('ws'), 'a whole address, like wss://chat.example.cn/chat'],
  VITE_MAP_TILES: web,
  VITE_WECHAT_LINK: web,
  VITE_UPDATE_KEY: base64,
  VITE_MONITOR: web,
  /** Of the app, where it is built for phones: they know each release by a number made of these three. */
  version: [/^\d+\.\d\d?\.\d\d?$/, 'three numbers, like 1.2.3'],
}

/** A line for each setting that the app could not use. */
export const faultsOf = (given: NodeJS.Dict<string>) =>
  Object.entries(forms).flatMap(([name, [form, words]]) =>
    !given[name] || given[name] === samples[name] || form.test(given[name]) ? [] : `${name} has to be ${words}`,
  )

export function endAt(faults: string[]) {
  if (!faults.length) return
  console.error(faults.join('\n'))
  process.exit(1)
}
const unread = globSync('.env.{production,development}*').map((file) => `${file} is not read: use .env.local`)
endAt([...unread, ...faultsOf(settings)])

/** What the operator says for himself, and what its samples have in common: hosts, telephones and photographs. */
const texts = ['src/pages/user/ui/texts/', 'src/pages/house/ui/content.ts']
const invented = /\.example|0851-8850|static\/seed/

/** Names what nobody has replaced yet. */
export function tellSamples() {
  const named = Object.keys(samples).filter(
    (name) => name !== 'PORT' && samples[name] && samples[name] === settings[name],
  )
  named.push(...texts.filter((text) => globSync(`${text}*`).some((file) => invented.test(readFileSync(file, 'utf8')))))
  if (service && named.length) console.log(`\nStill samples: ${named.join(', ')}`)
}
