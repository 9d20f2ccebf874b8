// Completes the native project that Capacitor generates, and mends the payment plug-ins that it copies into it. Capacitor
// runs this during each `cap add`, `cap sync` and `cap update`, before it reads the plug-ins.
import { cpSync, existsSync, readFileSync, rmSync, writeFileSync } from 'node:fs'
import { join } from 'node:path'
import { oldest } from './oldestBrowsers.ts'
import { drawIcons } from './phoneIcons.ts'
import { errorsIn, exitOn, settings } from './settings.ts'

const platform = process.env.CAPACITOR_PLATFORM_NAME as 'android' | 'ios' | 'web'
if (platform === 'web') process.exit()

const { version } = JSON.parse(readFileSync('package.json', 'utf8')) as { version: string }
exitOn(errorsIn({ version }))
if (platform === 'ios' && !existsSync('ios/App/Podfile'))
  exitOn(['Alipay is not available as a Swift package: remove ios/, and run `npm run ios`'])
// Phones only install an update with a higher build number: 1.2.3 is 10203.
const build = version.split('.').reduce((sum, part) => sum * 100 + Number(part), 0)

type Replacer = (found: string, line: string) => string
/** Lines to change in the native project and in plug-ins. */
const edits: Record<typeof platform, [file: string, line: RegExp, replacement: string | Replacer][]> = {
  android: [
    ['android/app/build.gradle', /versionCode .*/, `versionCode ${build}`],
    ['android/app/build.gradle', /versionName .*/, `versionName "${version}"`],
    // The app's classes for payments only compile with these.
    [
      'android/app/build.gradle',
      /(?<=project\(':capacitor-android'\)\n)(.*sdk.*\n)*/,
      `    implementation 'com.alipay.sdk:alipaysdk-android:15.8.42@aar'
    implementation 'com.tencent.mm.opensdk:wechat-sdk-android-without-mta:6.8.0'\n`,
    ],
    // Android repeats what it has buffered when a connection breaks: an order would be made twice.
    [
      'node_modules/@capacitor/android/capacitor/src/main/java/com/getcapacitor/plugin/util/CapacitorHttpUrlConnection.java',
      /(void writeRequestBody\(.*\n)( *connection\.setFixed.*\n)?/,
      '$1        connection.setFixedLengthStreamingMode(body.getBytes(StandardCharsets.UTF_8).length);\n',
    ],
    // The app only transfers files of its own folder, for which nobody has to be asked.
    [
      'node_modules/@capacitor/file-transfer/android/src/main/java/com/capacitorjs/plugins/filetransfer/FileTransferPlugin.kt',
      /return Build\.VERSION\.SDK_INT >= .*VERSION_CODES\.R .*/,
      'return true',
    ],
  ],
  ios: [
    ['ios/App/Podfile', /platform :ios, .*/, `platform :ios, '${oldest.ios_saf}.0'`],
    [
      'ios/App/App.xcodeproj/project.pbxproj',
      /IPHONEOS_DEPLOYMENT_TARGET = .*/g,
      `IPHONEOS_DEPLOYMENT_TARGET = ${oldest.ios_saf}.0;`,
    ],
    ['ios/App/App.xcodeproj/project.pbxproj', /CURRENT_PROJECT_VERSION = .*/g, `CURRENT_PROJECT_VERSION = ${build};`],
    ['ios/App/App.xcodeproj/project.pbxproj', /MARKETING_VERSION = .*/g, `MARKETING_VERSION = ${version};`],
    // Apps need this file, or the App Store refuses them. Xcode finds it by the same lines as another one.
    [
      'ios/App/App.xcodeproj/project.pbxproj',
      /(.*config\.xml.*\n)(.*PrivacyInfo.*\n)?/g,
      (_, line) => line + line.replaceAll('config.xml', 'PrivacyInfo.xcprivacy').replaceAll('2FAD976', '2FAD97A'),
    ],
    ['ios/App/App/Info.plist', /WECHAT_ID/, settings.VITE_WECHAT_ID || 'com.kestova.app'],
    // CocoaPods refuses this library in a plug-in that isn't static, and Swift can't import it: Tencent has another one.
    [
      'node_modules/@capgo/capacitor-wechat/CapgoCapacitorWechat.podspec',
      /s\.dependency 'WechatOpenSDK'.*/,
      `s.dependency 'WechatOpenSDK-XCFramework', '~> 2.0.5'\n  s.static_framework = true`,
    ],
    // When the app starts, the plug-in would finish purchases that the service has not credited.
    [
      'node_modules/@capgo/native-purchases/ios/Sources/NativePurchasesPlugin/NativePurchasesPlugin.swift',
      /await transaction\.finish\(\)(?=\n *try\? await Task\.sleep)/,
      '// The page finishes it.',
    ],
  ],
}

cpSync(join('phone', platform), platform, { recursive: true })
for (const [file, line, replacement] of edits[platform]) {
  const text = readFileSync(file, 'utf8')
  if (text.search(line) < 0) {
    // Installed plug-ins keep what an earlier run has changed.
    if (text.includes(String(replacement))) continue
    throw new Error(`${file} no longer contains ${line}: find what replaced it`)
  }
  // Other projects may share the installed file.
  rmSync(file)
  writeFileSync(file, text.replace(line, replacement as string))
}
await drawIcons(platform)
