import { describe, expect, test } from 'vitest'
import validate, { validateFunction, type Rule } from './validate'

const required = { required: true }

test.each([
  ['validUsername', required, ['a'], [' \n']],
  ['validEmail', required, ['li_wei-1@mail.com'], ['l@mail.com', '_li@mail.com', 'li@mail.com.cn', 'li@mail.c']],
  ['validCnName', required, ['李伟'], ['李 伟', 'Li']],
  ['validEnNumber', required, ['a1'], ['a-1', '１']],
  ['isPassWord', required, ['123456', `aB3~!@#$%^&*()_+`, ",.;'12"], ['12345', '12345678901234567', '123 456', null]],
  ['isPhone', required, ['13800138000', '025-8888888', '0512-88888888'], ['1380013800', '138001380001', '25-8888888']],
  ['isID', required, ['1'.repeat(15), '1'.repeat(17) + 'X'], ['1'.repeat(16), '1'.repeat(14) + 'X']],
  ['isFloat', required, [1, '10.5', '0.5', '120.05'], ['0.00', 0, '01', '1.234', '1.', '-1']],
  ['isNum', { maxN: 100 }, ['1', '+100'], ['101', '0', '01', '1.5']],
  ['isLength', { min: 4, max: 6 }, ['1234', '123456'], ['123', '1234567', '12\n34']],
  ['isUrl', required, ['https://www.kestova.example/a', 'HTTP://a.cn'], ['ftp://a.cn', 'http://a', 'http://a b.cn']],
] as const)('%s', (type, rule, good, bad) => {
  expect(good.filter((value) => !validate[type](rule, value))).toEqual([])
  expect(bad.filter((value) => validate[type](rule, value))).toEqual([])
})

test('only a required rule refuses an empty value', () => {
  for (const empty of ['', undefined]) {
    expect(validate.isPhone({}, empty)).toBe(true)
    expect(validate.isPhone(required, empty)).toBe(false)
    expect(validate.isPassWord({}, empty)).toBe(false)
  }
  expect(validate.isPassWord({}, '1')).toBe(true)
})

test('what counts as a value', () => {
  const values = [undefined, '', 'undefined', null, 0, [], ' ']
  expect(values.filter((value) => validate.validUser(value))).toEqual([null, 0, ' '])
  expect(values.filter((value) => validate.isNotEmpty({}, value))).toEqual(['undefined', ' '])
  expect(validate.isID1(undefined)).toBe(false)
  expect(validate.isID1('1'.repeat(18))).toBe(true)
})

describe('validateFunction', () => {
  test('gives the message of the first rule that fails', () => {
    const rules: Rule<'name' | 'phone'>[] = [
      { name: 'name', type: 'isNotEmpty', message: '请输入姓名!' },
      { name: 'phone', type: 'isPhone', required: true },
    ]
    expect(validateFunction({ name: '', phone: '' }, rules)).toEqual({ isOK: false, message: '请输入姓名!' })
    expect(validateFunction({ name: '李伟', phone: '' }, rules)).toEqual({ isOK: false, message: '请填写正确的数据' })
    expect(validateFunction({ name: '李伟', phone: '13800138000' }, rules)).toEqual({ isOK: true, message: '' })
    expect(validateFunction({})).toEqual({ isOK: true, message: '' })
  })

  const phone = '13800138000'
  test.each([
    [{ type: 'username', username: '' }, '请输入手机号'],
    [{ type: 'username', username: '138' }, '手机号格式有误，请输入正确的手机号码！'],
    [{ type: 'username', username: phone, password: '' }, '请输入密码'],
    [{ type: 'username', username: phone, password: '123' }, '请输入6-16位的密码'],
    [{ type: 'username', username: phone }, '请输入验证码'],
    [{ type: 'mobile', mobile: '138', password: '' }, '手机号格式有误，请输入正确的手机号码！'],
    [{ type: 'mobile', mobile: phone, password: '' }, '请输入验证码'],
    [{ type: 'reset', phone, password: '' }, '请输入密码'],
    [{ type: 'other', phone: '' }, '请输入验证码'],
  ])('of %o says %s', (form, message) => {
    const rules: Rule[] = [{ name: 'code', type: 'isNotEmpty', message: '请输入验证码' }]
    expect(validateFunction(form, rules).message).toBe(message)
  })
})
