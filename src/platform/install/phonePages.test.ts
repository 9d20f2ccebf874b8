import JSZip from 'jszip'
import { beforeEach, expect, test, vi } from 'vitest'
import { unpack } from './phonePages'

const phone = vi.hoisted(() => ({ running: '', disk: new Map<string, string>() }))
vi.mock('@capacitor/core', () => ({ WebView: { getServerBasePath: async () => ({ path: phone.running }) } }))
vi.mock('@capacitor/filesystem', () => ({
  Directory: {},
  Filesystem: {
    rmdir: async ({ path }: { path: string }) => {
      for (const file of phone.disk.keys()) if (file.startsWith(`${path}/`)) phone.disk.delete(file)
    },
    writeFile: async ({ path, data }: { path: string; data: string }) => phone.disk.set(path, atob(data)),
    getUri: async ({ path }: { path: string }) => ({ uri: `file:///data/my%20app/${path}/` }),
  },
}))
beforeEach(() => phone.disk.clear())

const archive = async (files: Record<string, string>) => {
  const zip = new JSZip()
  for (const [name, text] of Object.entries(files)) zip.file(name, text)
  return new Blob([await zip.generateAsync({ type: 'arraybuffer' })])
}

test('new pages lie beside the running ones, and nothing older among them', async () => {
  phone.running = 'public'
  const first = await unpack(await archive({ 'index.html': 'one', 'assets/old.js': '1' }))
  phone.running = first
  const second = await unpack(await archive({ 'index.html': 'two' }))
  phone.running = second
  expect(await unpack(await archive({ 'index.html': 'three' }))).toBe(first)
  expect(first).toMatch(/^\/data\/my app\//)
  expect([...phone.disk.values()].sort()).toEqual(['three', 'two'])
})

test('an archive without pages is refused before anything is written', async () => {
  await expect(unpack(await archive({ 'readme.txt': '' }))).rejects.toThrow('没有页面')
  expect(phone.disk.size).toBe(0)
})
