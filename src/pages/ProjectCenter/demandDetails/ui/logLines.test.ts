import { expect, test } from 'vitest'
import { lineOf, withoutRepeats } from './logLines'

const signed = '您已确认并签署了][请按招补充协议按时完成工作'
const objected = '对《补充需求协议》有异议，拒绝签署。'
const notAccepted = '已拒绝签收，图纸不全'
const refusal = [
  { before: '您已拒绝验收，可以联系服务商修改方案。或申请平台介入' },
  { before: '需求方已拒绝验收，拒绝理由：图纸不全' },
] as const

test.each([
  [2, '', { before: '您发起了', opens: 'read' }, { before: '需求方发起了', opens: 'sign' }],
  [
    2,
    signed,
    { before: '中标方同意并签署了补充协议并开始工作' },
    { before: '您已确认并签署了', opens: 'read', after: '请按招补充协议按时完成工作' },
  ],
  [2, objected, { before: `中标方${objected}您可重新修改`, opens: 'revise' }, { before: `您${objected}您可重新修改` }],
  [1, notAccepted, ...refusal],
  [5, notAccepted, ...refusal],
  [4, '中标方申请验收', { before: '中标方申请验收', opens: 'check' }, { before: '你申请对方验收', opens: 'check' }],
  [
    5,
    '您已确认验收并付款',
    { before: '您已确认验收并付款0元', paid: 0 },
    { before: '需求方已确认验收并付款0元', paid: 0 },
  ],
  [3, '?', { before: '' }, { before: '' }],
] as const)('an entry of type %i, "%s", has a text for each side', (logType, text, publisher, other) => {
  const entry = { parentId: '1', logType: logType as 1, text }
  expect([lineOf(entry, true), lineOf(entry, false)]).toEqual([publisher, other])
})

test('an entry that came twice is told once, as of its first time', () => {
  const entry = (stageId: string, createTime: string) => ({ parentId: '1', logType: 2 as const, stageId, createTime })
  const log = [entry('b', '4'), entry('a', '3'), entry('a', '2'), entry('b', '1')]
  expect(withoutRepeats(log).map(({ createTime }) => createTime)).toEqual(['4', '2', '1'])
})
