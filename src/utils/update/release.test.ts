import { beforeEach, expect, test, vi } from 'vitest'
import { $base } from '@/config/base'
import { installPages } from '@/platform/install'
import { download } from '@/platform/network'
import { installRelease } from './release'

vi.mock('@/platform/install', () => ({ installPages: vi.fn<() => void>() }))
vi.mock('@/platform/network', () => ({ download: vi.fn<() => void>() }))
beforeEach(() => vi.clearAllMocks())

const signing = {
  name: 'RSASSA-PKCS1-v1_5',
  hash: 'SHA-256',
  modulusLength: 2048,
  publicExponent: new Uint8Array([1, 0, 1]),
}
const newKey = () => crypto.subtle.generateKey(signing, true, ['sign', 'verify'])
const publisher = await newKey()
const stranger = await newKey()
const publicKey = Buffer.from(await crypto.subtle.exportKey('spki', publisher.publicKey)).toString('base64')
const archive = new TextEncoder().encode('pages')

const https = 'https://a.cn/app.wgt'
test.each([
  ['installs what the publisher signed', publisher, archive, https, publicKey, true],
  ['refuses a changed package', publisher, new TextEncoder().encode('other pages'), https, publicKey, 'signature'],
  ["refuses a stranger's signature", stranger, archive, https, publicKey, 'signature'],
  ['refuses an open connection', publisher, archive, 'http://a.cn/app.wgt', publicKey, 'address'],
  ['refuses everything without a key', publisher, archive, https, '', 'key'],
])('%s', async (_, signer, file, url, key, outcome) => {
  $base.updateKey = key
  const signature = await crypto.subtle.sign(signing, signer.privateKey, archive)
  vi.mocked(download).mockResolvedValue(new Blob([signature]))
  const installed = await installRelease(url, new Blob([file])).catch(({ code }) => code)
  expect(installed).toBe(outcome)
  expect(installPages).toHaveBeenCalledTimes(outcome === true ? 1 : 0)
})
