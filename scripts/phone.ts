// Builds the app, updates its native project and opens it: npm run android|ios
import { spawnSync } from 'node:child_process'
import { existsSync } from 'node:fs'
import { settings, warnOfSamples } from './settings.ts'

const platform = process.argv[2] === 'ios' ? 'ios' : 'android'

function run(command: string) {
  const { status } = spawnSync(command, { shell: true, stdio: 'inherit' })
  if (status !== 0) process.exit(status ?? 1)
}

run('npm run build')
// Alipay is not available as a Swift package.
run(existsSync(platform) ? `npx cap sync ${platform}` : `npx cap add ${platform} --packagemanager CocoaPods`)

console.log(`\n${platform}/ is ready and talks to ${settings.VITE_SERVICE}`)
// Again, because Capacitor has printed much since the build.
warnOfSamples()
const opener = { android: 'Android Studio', ios: 'Xcode on a Mac' }[platform]
// Capacitor mentions a missing Android Studio only in its output, and a missing Xcode not at all.
const canOpen = platform === 'android' || process.platform === 'darwin'
const open = () => spawnSync(`npx cap open ${platform} 2>&1`, { shell: true, encoding: 'utf8' })
if (!canOpen || open().stdout.includes('Unable')) console.log(`Open it in ${opener}, which was not found here`)
