import { afterEach, expect, test } from 'vitest'
import { $base } from '@/config/base'
import { fetchLink } from './links'

const before = { ...$base }
afterEach(() => Object.assign($base, before))

const file = '/api/files/a.pdf'
const service = 'https://service.example'
test.each([
  ['a browser', service, '', service + file, file],
  ['a browser', service, '', `http://service.example${file}`, file],
  ['a browser', 'http://10.0.0.5:8080', '', `http://10.0.0.5:8080${file}`, file],
  ['a browser', service, '', `${service}.cn${file}`, `${service}.cn${file}`],
  ['a browser', service, '', `${service}/a.pdf`, `${service}/a.pdf`],
  ['a browser', service, '', 'http://files.example/a.pdf', 'https://files.example/a.pdf'],
  ['a browser with the stand-in', 'http://10.0.0.5:8100', '', file, file],
  ['a browser with the stand-in', 'http://10.0.0.5:8100', '', location.origin + file, location.origin + file],
  ['a phone', service, service, `http://service.example${file}`, service + file],
])('%s whose service is %j at %j fetches %s from %s', (_, service, baseUrl, named, link) => {
  Object.assign($base, { service, baseUrl })
  expect(fetchLink(named)).toBe(link)
})
