import { globSync } from 'node:fs'
import { createRequire } from 'node:module'
import { basename } from 'node:path'
import sharp from 'sharp'

const { icons } = createRequire(import.meta.url)('@iconify-json/ph/icons.json')
const crane = icons['crane-tower-bold'].body.replace('currentColor', '#fff')

/** The logo, a white crane on blue, as in the vector drawing in `phone/android`. */
function logo(name: string, width: number, height: number) {
  const ground = name.startsWith('splash') ? height * 0.13 : width
  const corner = name.startsWith('AppIcon') ? 0 : ground / 2
  const size = ground * 0.55
  return `<svg xmlns="http://www.w3.org/2000/svg" width="${width}" height="${height}">
    <rect x="${(width - ground) / 2}" y="${(height - ground) / 2}" width="${ground}" height="${ground}" rx="${corner}" fill="#1256d5"/>
    <g transform="translate(${(width - size) / 2} ${(height - size) / 2}) scale(${size / 256})">${crane}</g></svg>`
}

/** Replaces Capacitor's icons and splash screens, each in its own size. */
export async function drawIcons(platform: string) {
  for (const file of globSync(`${platform}/**/{ic_launcher*,splash*,AppIcon*}.png`, { exclude: ['**/build/**'] })) {
    const { width, height } = await sharp(file).metadata()
    const name = basename(file)
    const picture = sharp(Buffer.from(logo(name, width, height)))
    // The App Store rejects transparent icons.
    await (name.startsWith('ic_') ? picture : picture.flatten({ background: '#fff' })).toFile(file)
  }
}
