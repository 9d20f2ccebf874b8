import { expect, test, vi } from 'vitest'
import { $base } from '@/config/base'
import { compareVersion, findUpdate } from './appInfo'

vi.mock('@/config/base', () => ({ $base: { baseVersion: '1.1.0', version: '1.1.0', updateKey: 'key' } }))

test.each([
  ['1.1.0', '1.1.1', true],
  ['1.1.0', '1.1.0', false],
  ['1.1.0', '1.0.9', false],
  ['1.9', '1.10', true],
  ['1.9', '1.08', true],
  ['1.1', '1.1.0', true],
  ['1.1.0', '1.1', false],
  ['1.1.0', '1.1.00', true],
  ['1.1.0.1', '1.1.0.1.5', false],
  ['2.0', '1.9.9', false],
  ['1.x', '1.5', false],
  ['', '1.0', false],
  ['1.0', undefined, false],
])('from %s to %s is an update: %s', (local, remote, newer) => expect(compareVersion(local, remote)).toBe(newer))

const record = {
  baseVersion: '1.2.0',
  androidUrl: 'https://a.cn/app.apk',
  iosUrl: 'https://store.cn/app',
  wgtVersion: '1.1.5',
  wgtUrl: [{ value: 'https://a.cn/1.wgt' }, { value: 'https://a.cn/2.wgt' }],
}
const pages = { ...record, baseVersion: '1.1.0' }

test.each([
  ['the native package before the pages', record, 'android', '1.2.0 https://a.cn/app.apk'],
  ['the store on iOS', record, 'ios', '1.2.0 https://store.cn/app'],
  [
    "the store by Apple's own scheme",
    { ...record, iosUrl: 'itms-apps://itunes.apple.com/cn/app/id1' },
    'ios',
    '1.2.0 https://itunes.apple.com/cn/app/id1',
  ],
  ['the first link of the pages', pages, 'android', '1.1.5 https://a.cn/1.wgt'],
  ['nothing on iOS during an audit', { ...record, iosAudit: true }, 'ios', undefined],
  ['the package elsewhere during an audit', { ...record, iosAudit: true }, 'android', '1.2.0 https://a.cn/app.apk'],
  ['nothing in a browser', record, 'web', undefined],
  ['no pages over an open connection', { ...pages, wgtUrl: [{ value: 'http://a.cn/1.wgt' }] }, 'android', undefined],
  ['nothing at an address that the app cannot open', { ...record, iosUrl: 'store:app' }, 'ios', undefined],
  ['nothing without a link', { ...pages, wgtUrl: [] }, 'android', undefined],
  ['nothing for the release it carries', { baseVersion: '1.1.0', wgtVersion: '1.1.0' }, 'android', undefined],
])('offers %s', (_, release, system, offered) => {
  const info = findUpdate(release, system)
  expect(info && `${info.version} ${info.now_url}`).toBe(offered)
})

test('a build without the publisher key is offered no resource package', () => {
  $base.updateKey = ''
  expect(findUpdate({ ...pages, force: 1 }, 'android')).toBeUndefined()
})
