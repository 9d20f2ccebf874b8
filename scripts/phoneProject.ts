// Completes the native project that Capacitor generates. Capacitor runs this during each `cap add`, `cap sync` and
// `cap update`, because they write some of these files again.
import { cpSync, existsSync, readFileSync, writeFileSync } from 'node:fs'
import { join } from 'node:path'
import { oldest } from './oldestBrowsers.ts'
import { drawIcons } from './phoneIcons.ts'
import { errorsIn, exitOn, settings } from './settings.ts'

const platform = process.env.CAPACITOR_PLATFORM_NAME as 'android' | 'ios' | 'web'
if (platform === 'web') process.exit()

const { version } = JSON.parse(readFileSync('package.json', 'utf8')) as { version: string }
exitOn(errorsIn({ version }))
if (platform === 'ios' && !existsSync('ios/App/Podfile'))
  exitOn(['The payment plugin is not available as a Swift package: remove ios/, and run `npm run ios`'])
// Phones only install an update with a higher build number: 1.2.3 is 10203.
const build = version.split('.').reduce((sum, part) => sum * 100 + Number(part), 0)

/** Lines to change in the generated files. */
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
  ],
}

cpSync(join('phone', platform), platform, { recursive: true })
for (const [name, line, replacement] of edits[platform]) {
  const file = join(platform, name)
  const text = readFileSync(file, 'utf8')
  if (text.search(line) < 0) throw new Error(`${file} no longer contains ${line}: find what replaced it`)
  writeFileSync(file, text.replace(line, replacement))
}
await drawIcons(platform)
