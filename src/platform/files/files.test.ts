import { expect, test } from 'vitest'
import { extensionOf, fileName } from '.'

test.each([
  ['规范', 'pdf', '规范.pdf'],
  ['规范.PDF', 'pdf', '规范.pdf'],
  ['规范', '', '规范.'],
  ['../../shared/规范', 'pdf', '_.._.._shared_规范.pdf'],
  ['a\\b:c*d', 'p/df', 'a_b_c_d.p_df'],
  ['结算\u202efdp', 'exe', '结算_fdp.exe'],
  ['张三简历.doc', 'apk', '张三简历.doc.apk_'],
  ['张三简历', 'doc.APK', '张三简历.doc.APK_'],
  ['.', '', '_.'],
  ['', '.', '_..'],
])('a document %j of kind %j is stored under one safe name', (title, extension, name) => {
  expect(fileName(title, extension)).toBe(name)
})

test('a long title leaves room for its ending', () => {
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
