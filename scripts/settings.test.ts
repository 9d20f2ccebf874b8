// @vitest-environment node
import { spawnSync } from 'node:child_process'
import { mkdirSync, mkdtempSync, rmSync, writeFileSync } from 'node:fs'
import { tmpdir } from 'node:os'
import { dirname, join } from 'node:path'
import { expect, test } from 'vitest'
import { errorsIn } from './settings.ts'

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
  ['VITE_DOCUMENT_PATHS', '/api/files/,/api/cms/annex/', true],
  ['VITE_DOCUMENT_PATHS', '/api/', false],
  ['VITE_DOCUMENT_PATHS', '/api/files', false],
  ['VITE_DOCUMENT_HOSTS', 'files.example.cn,files.example.cn:8443', true],
  ['VITE_DOCUMENT_HOSTS', 'https://files.example.cn', false],
  ['VITE_CLIENT', 'kestova-app:phone', false],
  ['VITE_UPDATE_KEY', 'MIIBIjANBgkqhkiG9w0BAQEFAAOCAQ8AMIIB', true],
  ['VITE_UPDATE_KEY', 'MIIEvQIBADANBgkqhkiG9w0BAQEFAASCBKcw', false],
  ['VITE_HOST_APP', 'https://app.example.cn', true],
  ['VITE_HOST_APP', 'https://app.example.cn/centre', false],
  ['VITE_HOTLINE', '400 820 8820', true],
  ['VITE_HOTLINE', '"0851-88501200"', false],
  ['VITE_MARKET_CONTACT', '+86 13800138001', true],
  ['VITE_MARKET_CONTACT', ' ', false],
  ['version', '1.2.3', true],
  ['version', '1.2.0-rc.1', false],
  ['PORT', 'abc', false],
  ['PORT', '80.5', false],
  ['PORT', '70000', false],
  ['PORT', '', true],
])('%s=%s can be used: %s', (name, value, usable) => {
  const errors = errorsIn({ [name]: value })
  expect(errors).toHaveLength(usable ? 0 : 1)
  expect(errors.join()).toContain(usable ? '' : name)
})

test.each([
  ['.env', 'PORT=8100', 'port 8100'],
  ['.env.local', 'VITE_WECHAT_ID=a$b100', 'WeChat a$b100'],
  ['.env.local', 'SERVIC=https://api.example.cn', 'SERVIC in .env.local is not a setting'],
  ['.env.production', 'SERVICE=https://api.example.cn', '.env.production is ignored: use .env.local'],
  ['src/pages/user/ui/texts/contact.json', '"0851-8850 1201"', 'Still samples: src/pages/user/ui/texts/'],
  ['src/pages/house/ui/content.ts', '/static/seed/face-c.jpg', 'Still samples: src/pages/house/ui/content.ts'],
])('with $1 in $0 it prints: $2', (name, text, words) => {
  const cwd = mkdtempSync(join(tmpdir(), 'settings-'))
  writeFileSync(join(cwd, '.env'), 'VITE_WECHAT_ID=')
  const file = join(cwd, name)
  mkdirSync(dirname(file), { recursive: true })
  writeFileSync(file, text)
  const script = `import { port, settings, warnOfSamples } from '${import.meta.dirname}/settings.ts'
    console.log('port', port, 'WeChat', settings.VITE_WECHAT_ID)
    warnOfSamples()`
  const env = { SERVICE: 'https://api.example.cn', PORT: '' }
  const { output } = spawnSync(process.execPath, ['--input-type=module', '-e', script], { cwd, env, encoding: 'utf8' })
  rmSync(cwd, { recursive: true })
  expect(output.join('')).toContain(words)
})
