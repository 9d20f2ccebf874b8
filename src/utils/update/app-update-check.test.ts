import { beforeEach, expect, test, vi } from 'vitest'
import { open } from '@/platform/pages'
import { checkUpdate, ignoredVersion } from './app-update-check'
import { installSilently } from './release'

vi.mock('@/platform/pages', () => ({ current: () => undefined, open: vi.fn<() => void>() }))
vi.mock('./release', () => ({ installSilently: vi.fn<() => void>() }))
beforeEach(() => vi.clearAllMocks())

const pages = { now_url: 'https://a.cn/1.wgt', silent: 1 }
const latest = '已经是最新版本了'

test.each([
  ['a silent package of pages installs itself', pages, 0, { installed: 1, opened: 0, msg: '' }],
  ['asked for, it is not worth a word', pages, 1, { installed: 0, opened: 0, msg: latest }],
  ['a native package is never silent', { silent: 1 }, 0, { installed: 0, opened: 1, msg: '' }],
  ['a closed offer stays closed', { version: '1.1.9' }, 0, { installed: 0, opened: 0, msg: '' }],
  ['unless it is forced', { version: '1.1.9', force: 1 }, 0, { installed: 0, opened: 1, msg: '' }],
  ['or asked for', { version: '1.1.9' }, 1, { installed: 0, opened: 1, msg: '' }],
  ['the next version is offered again', {}, 0, { installed: 0, opened: 1, msg: '' }],
] as const)('%s', async (_, change, mode, outcome) => {
  ignoredVersion.set('1.1.9')
  const info = { version: '1.2.0', now_url: 'https://a.cn/app.apk', silent: 0, force: 0, net_check: 0, note: '' }
  const { msg } = await checkUpdate({ ...info, ...change }, mode)
  const calls = { installed: vi.mocked(installSilently).mock.calls.length, opened: vi.mocked(open).mock.calls.length }
  expect({ ...calls, msg }).toEqual(outcome)
})
