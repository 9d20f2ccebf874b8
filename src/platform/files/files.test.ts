import { expect, test } from 'vitest'
import { extensionOf, fileName } from '.'

test.each([
  ['规范', 'pdf', '规范.pdf'],
  ['规范.PDF', 'pdf', '规范.pdf'],
  ['规范', '', '规范.bin'],
  ['规范.doc', '', '规范.doc'],
  ['../../shared/规范', 'pdf', '_.._.._shared_规范.pdf'],
  ['结算\u202efdp', 'exe', '结算_fdp.exe.bin'],
  ['张三简历.doc', 'apk', '张三简历.doc.apk.bin'],
  ['LiuWei.apk#刘伟简历.doc', 'doc', 'LiuWei.apk_刘伟简历.doc'],
  ['报价.xml', 'xml', '报价.xml.bin'],
  ['《安全检查标准》（2026版）.v2', 'docx', '《安全检查标准》（2026版）.v2.docx'],
  ['「C30+膨胀剂」1～3号楼；急！', 'GBQ6', '「C30+膨胀剂」1～3号楼；急！.gbq6'],
  ['', '', '_.bin'],
])('a document %j of kind %j is stored under one safe name', (title, extension, name) => {
  expect(fileName(title, extension)).toBe(name)
})

test('whatever its title and kind hold, a file gets a plain name, which stays as it is', () => {
  const signs = Array.from({ length: 0x3100 }, (_, code) => String.fromCharCode(code))
  const names = [...signs, '／', '．', '＃', '％', '\ufeff'].flatMap((sign) => [
    fileName(`a.apk${sign}b`, 'doc'),
    fileName(`a.doc${sign}`, 'html'),
    fileName('a', `svg${sign}`),
  ])
  const isPlain = (name: string) =>
    /^a[^\p{C}\p{Zl}\p{Zp}#$%&*/:;<=>?@\\^`|~"']*\.(doc|bin)$/u.test(name) && fileName(name, extensionOf(name)) === name
  expect(names.filter((name) => !isPlain(name))).toEqual([])
})

test('a long title leaves room for its ending, which is found at once', () => {
  // This took minutes.
  expect(extensionOf(`${'a'.repeat(400_000)}.docx`)).toBe('docx')
  const name = fileName('𰻝'.repeat(300), 'docx')
  expect(name).toMatch(/𰻝\.docx$/u)
  expect(new TextEncoder().encode(name).length).toBeLessThan(256)
})

test.each([
  ['https://files.example/a/规范.PDF?sign=x.y/z#1', 'pdf'],
  ['_doc/technology/规范.v2.docx', 'docx'],
  ['https://files.example/v1.2/123456', ''],
])('%s has the extension %j', (address, extension) => {
  expect(extensionOf(address)).toBe(extension)
})
