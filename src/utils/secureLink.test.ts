import { afterEach, expect, test } from 'vitest'
import { $base } from '@/config/base'
import { fetchLink, secureLink } from './secureLink'

const { baseUrl, service } = $base
afterEach(() => Object.assign($base, { baseUrl, service }))

const file = '/api/files/a.pdf'
test.each([
  ['a browser', 'http://10.0.0.5:8080', '', `http://10.0.0.5:8080${file}`, file],
  ['a browser', 'https://service.example', '', `http://service.example${file}`, file],
  [
    'a browser',
    'https://service.example',
    '',
    `https://service.example.cn${file}`,
    `https://service.example.cn${file}`,
  ],
  ['a browser', 'https://service.example', '', 'https://service.example/a.pdf', 'https://service.example/a.pdf'],
  ['a browser with the stand-in', '', '', file, file],
  [
    'a phone',
    'https://service.example',
    'https://service.example',
    `http://service.example${file}`,
    `https://service.example${file}`,
  ],
])('%s whose service is %j at %j fetches %s from %s', (_, service, baseUrl, named, link) => {
  Object.assign($base, { service, baseUrl })
  expect(fetchLink(named)).toBe(link)
  expect(fetchLink(secureLink(named))).toBe(link)
})
