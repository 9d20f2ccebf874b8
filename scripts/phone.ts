// Builds the app for phones, updates the native project and opens it: npm run android|ios
// The files in phone/ are copied over the project that Capacitor generates.
import { spawnSync } from 'node:child_process'
import { cpSync, existsSync, readFileSync, writeFileSync } from 'node:fs'
import { networkInterfaces } from 'node:os'
import { join } from 'node:path'
import { oldest } from './oldestBrowsers.ts'
import { drawIcons } from './phoneIcons.ts'
import { errorsIn, exitOn, port, service, settings, warnOfSamples } from './settings.ts'

const { version } = JSON.parse(readFileSync('package.json', 'utf8')) as { version: string }
exitOn(errorsIn({ version }))

const platform = process.argv[2] === 'ios' ? 'ios' : 'android'

const network = Object.values(networkInterfaces())
  .flat()
  .find((net) => net?.family === 'IPv4' && !net.internal)
const VITE_SERVICE = service || `http://${network?.address ?? 'localhost'}:${port}`
const env = { ...settings, VITE_PHONE: 'yes', VITE_SERVICE }

function run(command: string) {
  const { status } = spawnSync(command, { shell: true, stdio: 'inherit', env })
  if (status !== 0) process.exit(status ?? 1)
}

// Phones only install an update with a higher build number: 1.2.3 is 10203.
const build = version.split('.').reduce((sum, part) => sum * 100 + Number(part), 0)

/** Lines to change in files that Capacitor generates, some of them again at each `cap sync`. */
const edits: Record<typeof platform, [file: string, line: RegExp, replacement: string][]> = {
  android: [
    ['app/build.gradle', /versionCode .*/, `versionCode ${build}`],
    ['app/build.gradle', /versionName .*/, `versionName "${version}"`],
    // The payment plugin's own script only works with a Gradle of 2019.
    ...['app/capacitor.build.gradle', 'capacitor-cordova-android-plugins/build.gradle'].map(
      (file): [string, RegExp, string] => [
        file,
        /apply from: ".*alipay.gradle"/,
        `dependencies { implementation(name: 'alipaySdk-15.6.5-20190718211148', ext: 'aar') }`,
      ],
    ),
    // Keeps embedded pages from showing stored files: at the app's own address, these could read its storage.
    [
      '../node_modules/@capacitor/android/capacitor/src/main/java/com/getcapacitor/WebViewLocalServer.java',
      /(shouldInterceptRequest\(WebResourceRequest request\) \{\s*Uri loadingUrl = request\.getUrl\(\);\n).*/,
      '$1        if (!request.isForMainFrame() && isDocumentRequest(request)) return null;',
    ],
  ],
  ios: [
    ['App/Podfile', /platform :ios, .*/, `platform :ios, '${oldest.ios_saf}.0'`],
    [
      'App/App.xcodeproj/project.pbxproj',
      /IPHONEOS_DEPLOYMENT_TARGET = .*/g,
      `IPHONEOS_DEPLOYMENT_TARGET = ${oldest.ios_saf}.0;`,
    ],
    ['App/App.xcodeproj/project.pbxproj', /CURRENT_PROJECT_VERSION = .*/g, `CURRENT_PROJECT_VERSION = ${build};`],
    ['App/App.xcodeproj/project.pbxproj', /MARKETING_VERSION = .*/g, `MARKETING_VERSION = ${version};`],
    ['App/App/Info.plist', /WECHAT_ID/, settings.VITE_WECHAT_ID || 'com.kestova.app'],
    // The payment plugin expects Cordova's own view controller and would crash the app here.
    [
      'capacitor-cordova-ios-plugins/sources/CordovaPluginAlipayV2/alipay.m',
      /\[viewController\.settings/,
      '[self.commandDelegate.settings',
    ],
    // Keeps embedded pages, such as videos, from calling the phone's plug-ins. Android does so by itself.
    [
      '../node_modules/@capacitor/ios/Capacitor/Capacitor/WebViewDelegationHandler.swift',
      /(didReceive message: WKScriptMessage\) \{\s*guard let bridge = bridge)[^{]*/,
      '$1, message.frameInfo.isMainFrame else ',
    ],
    // And from showing stored files, as on Android.
    [
      '../node_modules/@capacitor/ios/Capacitor/Capacitor/WebViewDelegationHandler.swift',
      /(if navURL\.path\.starts\(with: CapacitorBridge\.httpInterceptorStartIdentifier\))[^{]*/,
      '$1 || (navURL.scheme == bridge.config.localURL.scheme && navigationAction.targetFrame?.isMainFrame == false) ',
    ],
  ],
}

run('npm run build')
// The payment plugin is not available as a Swift package.
run(existsSync(platform) ? `npx cap sync ${platform}` : `npx cap add ${platform} --packagemanager CocoaPods`)
cpSync(join('phone', platform), platform, { recursive: true })
for (const [name, line, replacement] of edits[platform]) {
  const file = join(platform, name)
  const text = readFileSync(file, 'utf8')
  if (text.search(line) < 0) throw new Error(`${file} no longer contains ${line}: find what replaced it`)
  writeFileSync(file, text.replace(line, replacement))
}
await drawIcons(platform)

console.log(`\n${platform}/ is ready and talks to ${VITE_SERVICE}`)
warnOfSamples()
const opener = { android: 'Android Studio', ios: 'Xcode on a Mac' }[platform]
// Capacitor mentions a missing Android Studio only in its output, and a missing Xcode not at all.
const canOpen = platform === 'android' || process.platform === 'darwin'
const open = () => spawnSync(`npx cap open ${platform} 2>&1`, { shell: true, encoding: 'utf8' })
if (!canOpen || open().stdout.includes('Unable')) console.log(`Open it in ${opener}, which was not found here`)
