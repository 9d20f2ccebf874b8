import { readFileSync } from 'node:fs'

const { browserslist } = JSON.parse(readFileSync(new URL('../package.json', import.meta.url), 'utf8')) as {
  browserslist: string[]
}

/** The oldest supported version of each browser: `{ chrome: 90, safari: 15, ios_saf: 15 }`. */
export const oldest = Object.fromEntries(
  browserslist.map((line) => {
    const [name = '', version] = line.split(' >= ')
    return [name, Number(version)]
  }),
)

/** Vite's build target. Chromium 90 counts as 91: its bug in `f?.(...a, b)` would have every `?.` compiled away. */
export const buildTarget = [`chrome${Math.max(oldest.chrome!, 91)}`, `safari${oldest.safari}`, `ios${oldest.ios_saf}`]
