// The oldest browsers that the app is for stand in package.json, under `browserslist`.
import { readFileSync } from 'node:fs'

const { browserslist } = JSON.parse(readFileSync(new URL('../package.json', import.meta.url), 'utf8')) as {
  browserslist: string[]
}

/** By name, the first version: `{ chrome: 90, safari: 15, ios_saf: 15 }`. */
export const floor = Object.fromEntries(
  browserslist.map((line) => {
    const [name = '', version] = line.split(' >= ')
    return [name, Number(version)]
  }),
)

/** The same as the build wants it. Chromium 90 is taken for 91, or every `?.` would be written out for a fault of `f?.(...a, b)`. */
export const floorTarget = [`chrome${Math.max(floor.chrome!, 91)}`, `safari${floor.safari}`, `ios${floor.ios_saf}`]
