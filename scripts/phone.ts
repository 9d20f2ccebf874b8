// Builds the app for phones, brings the native project up to date and opens it: npm run android|ios
// What a project has of its own lies in phone/ and is laid over the one that Capacitor makes.
import { spawnSync } from 'node:child_process'
import { cpSync, existsSync, readFileSync, writeFileSync } from 'node:fs'
import { networkInterfaces } from 'node:os'
import { join } from 'node:path'
import { floor } from './floor.ts'
import { drawIcons } from './phoneIcons.ts'
import { endAt, faultsOf, port, service, settings, tellSamples } from './settings.ts'

const { version } = JSON.parse(readFileSync('package.json', 'utf8')) as { version: string }
endAt(faultsOf({ version }))

const platform = process.argv[2] === 'ios' ? 'ios' : 'android'

const here = Object.values(networkInterfaces())
  .flat()
  .find((net) => net?.family === 'IPv4' && !net.internal)
const VITE_SERVICE = service || `http://${here?.address ?? 'localhost'}:${port}`
const env = { ...settings, VITE_PHONE: 'yes', VITE_SERVICE }

function run(command: string) {
  const { status } = spawnSync(command, { shell: true, stdio: 'inherit', env })
  if (status !== 0) process.exit(status ?? 1)
}

// A phone installs only what has a higher number than before: 1.2.3 is 10203.
const build = version.split('.').reduce((sum, part) => sum * 100 + Number(part), 0)

/** Lines of files that belong to the project, or that each synchronisation writes anew. */
const lines: Record<typeof platform, [file: string, line: RegExp, own: string][]> = {
  android: [
    ['app/build.gradle', /versionCode .*/, `versionCode ${build}`],
    ['app/build.gradle', /versionName .*/, `versionName "${version}"`],
    // The payment plugin's own script is written for a Gradle of 2019.
    ...['app/capacitor.build.gradle', 'capacitor-cordova-android-plugins/build.gradle'].map(
      (file): [string, RegExp, string] => [
        file,
        /apply from: ".*alipay.gradle"/,
        `dependencies { implementation(name: 'alipaySdk-15.6.5-20190718211148', ext: 'aar') }`,
      ],
    ),
  ],
  ios: [
    ['App/Podfile', /platform :ios, .*/, `platform :ios, '${floor.ios_saf}.0'`],
    [
      'App/App.xcodeproj/project.pbxproj',
      /IPHONEOS_DEPLOYMENT_TARGET = .*/g,
      `IPHONEOS_DEPLOYMENT_TARGET = ${floor.ios_saf}.0;`,
    ],
    ['App/App.xcodeproj/project.pbxproj', /CURRENT_PROJECT_VERSION = .*/g, `CURRENT_PROJECT_VERSION = ${build};`],
    ['App/App.xcodeproj/project.pbxproj', /MARKETING_VERSION = .*/g, `MARKETING_VERSION = ${version};`],
    ['App/App/Info.plist', /WECHAT_ID/, settings.VITE_WECHAT_ID || 'com.kestova.app'],
    // The payment plugin asks a view controller that only Cordova's own shell has, and the app would end there.
    [
      'capacitor-cordova-ios-plugins/sources/CordovaPluginAlipayV2/alipay.m',
      /\[viewController\.settings/,
      '[self.commandDelegate.settings',
    ],
    // An embedded video's page could call the phone's plug-ins; on Android only the app's own can.
    [
      '../node_modules/@capacitor/ios/Capacitor/Capacitor/WebViewDelegationHandler.swift',
      /(didReceive message: WKScriptMessage\) \{\s*guard let bridge = bridge)[^{]*/,
      '$1, message.frameInfo.isMainFrame else ',
    ],
  ],
}

run('npm run build')
// Swift's own packages can't hold the payment plugin; CocoaPods can.
run(existsSync(platform) ? `npx cap sync ${platform}` : `npx cap add ${platform} --packagemanager CocoaPods`)
cpSync(join('phone', platform), platform, { recursive: true })
for (const [name, line, own] of lines[platform]) {
  const file = join(platform, name)
  const text = readFileSync(file, 'utf8')
  if (text.search(line) < 0) throw new Error(`${file} has no ${line} any more: look what takes its place`)
  writeFileSync(file, text.replace(line, own))
}
await drawIcons(platform)

console.log(`\n${platform}/ is ready and talks to ${VITE_SERVICE}`)
tellSamples()
const opener = { android: 'Android Studio', ios: 'Xcode on a Mac' }[platform]
// A missing Android Studio is told in words only, a missing Xcode not at all.
const canOpen = platform === 'android' || process.platform === 'darwin'
const open = () => spawnSync(`npx cap open ${platform} 2>&1`, { shell: true, encoding: 'utf8' })
if (!canOpen || open().stdout.includes('Unable')) console.log(`${opener} opens it, and was not found here`)
