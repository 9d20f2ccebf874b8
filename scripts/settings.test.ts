import { expect, test } from 'vitest'
import { faultsOf } from './settings.ts'

test.each([
  ['SERVICE', 'https://api.example.cn:8443/gate', true],
  ['SERVICE', 'http://192.168.1.20:8100/', true],
  ['SERVICE', 'api.example.cn', false],
  ['SERVICE', 'localhost:8100', false],
  ['SERVICE', 'https://api.example.cn:port', false],
  ['SERVICE', 'https:// api.example.cn', false],
  ['VITE_CHAT_SOCKET', 'wss://chat.example.cn:1886/chat', true],
  ['VITE_CHAT_SOCKET', 'https://chat.example.cn/chat', false],
  ['VITE_MAP_TILES', 'https://{s}.example.cn/{z}/{x}/{y}.png', true],
  ['VITE_FEEDBACK', '/api/feedback', true],
  ['VITE_FEEDBACK', '/feedback', false],
  ['VITE_DOCUMENT_HOSTS', 'files.example.cn,files.example.cn:8443', true],
  ['VITE_DOCUMENT_HOSTS', 'https://files.example.cn', false],
  ['VITE_CLIENT', 'kestova-app:phone', false],
  ['PORT', 'abc', false],
  ['PORT', '70000', false],
  ['PORT', '', true],
])('%s=%s can be used: %s', (name, value, usable) => {
  const faults = faultsOf({ [name]: value })
  expect(faults).toHaveLength(usable ? 0 : 1)
  expect(faults.join()).toContain(usable ? '' : name)
})
