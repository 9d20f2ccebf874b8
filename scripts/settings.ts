import { existsSync, globSync, readFileSync } from 'node:fs'
import { parseEnv } from 'node:util'

const read = (file: string) => (existsSync(file) ? parseEnv(readFileSync(file, 'utf8')) : {})
export const samples = read('.env')
/** What is in force: the environment goes before `.env.local`, and that before the samples. */
export const settings = { ...samples, ...read('.env.local'), ...process.env }

/** The service behind the app; empty: the stand-in. */
export const service = settings.SERVICE?.replace(/\/+$/, '') ?? ''

const address = (scheme: string) => RegExp(`^${scheme}s?://[^\\s/:?#]+(:\\d+)?([/?#]\\S*)?$`)
const web = [address('http'), 'a whole address, like https://www.example.cn'] as const
const host = [/^[\w.:,-]+$/, 'a host alone, like files.example.cn'] as const
const base64 = [/^[\w+/]+=*$/, 'base64, like a2VzdG92YS1hcHA6cGhvbmU='] as const
const forms: Record<string, readonly [form: Pick<RegExp, 'test'>, words: string]> = {
  SERVICE: web,
  PORT: [{ test: (text) => Number(text) > 0 && Number(text) < 65536 }, 'a number below 65536, like 8100'],
  VITE_CLIENT: base64,
  VITE_WEBSITE: web,
  VITE_FEEDBACK: web,
  VITE_SAMPLE_VIDEO: web,
  VITE_STOCK_AVATARS: host,
  VITE_DOCUMENT_HOSTS: host,
  VITE_CHAT_SOCKET: [address('ws'), 'a whole address, like wss://chat.example.cn/chat'],
  VITE_MAP_TILES: web,
  VITE_WECHAT_LINK: web,
  VITE_UPDATE_KEY: base64,
  VITE_MONITOR: web,
}

/** A line for each setting that the app could not use. */
export const faultsOf = (given: NodeJS.Dict<string>) =>
  Object.entries(forms).flatMap(([name, [form, words]]) =>
    !given[name] || given[name] === samples[name] || form.test(given[name]) ? [] : `${name} has to be ${words}`,
  )

const found = faultsOf(settings)
if (found.length) {
  console.error(found.join('\n'))
  process.exit(1)
}

const texts = 'src/pages/user/ui/texts/'

/** Names what nobody has replaced yet. */
export function tellSamples() {
  const named = Object.keys(samples).filter(
    (name) => name !== 'PORT' && samples[name] && samples[name] === settings[name],
  )
  if (globSync(`${texts}*`).some((file) => readFileSync(file, 'utf8').includes('.example'))) named.push(texts)
  if (service && named.length) console.log(`\nStill samples: ${named.join(', ')}`)
}
