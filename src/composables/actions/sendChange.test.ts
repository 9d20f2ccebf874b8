import { beforeEach, expect, test } from 'vitest'
import { sendChange, setMark } from './sendChange'

const ok = { code: 200, data: null }
const no = { code: 400, data: null }
const lost = () => Promise.reject(new Error('lost'))

let isSet: boolean
let sent: number
beforeEach(() => {
  isSet = false
  sent = 0
})
/** The service acts or not, and answers or is not heard. */
const call = (acts: boolean, answer: () => Promise<typeof ok | undefined>) => () => {
  sent++
  if (acts) isSet = !isSet
  return answer()
}

test('what arrived without an answer has worked; what did not may go again', async () => {
  const send = sendChange(async () => isSet)
  await expect(send(call(false, lost))).rejects.toThrow('lost')
  expect(await send(call(false, async () => undefined))).toBeUndefined()
  expect(await send(call(true, lost))).toEqual(ok)
})

test('a refusal counts, unless an earlier try turns out to have arrived', async () => {
  const send = sendChange(async () => isSet)
  isSet = true
  expect(await send(call(false, async () => no))).toEqual(no)
  isSet = false
  await expect(send(call(false, lost))).rejects.toThrow('lost')
  isSet = true
  expect(await send(call(false, async () => no))).toEqual(ok)
})

test.each([
  ['is turned', true, true, async () => ok, [true, 1]],
  ['is not turned back where the screen was out of date', false, true, async () => ok, [false, 0]],
  ['that was turned unheard stands as it does', true, true, lost, [true, 1]],
  ['that was refused stays', true, false, async () => no, [false, 1]],
])('a mark %s', async (_, wanted, acts, answer, outcome) => {
  expect([await setMark(wanted, async () => isSet, call(acts, answer)), sent]).toEqual(outcome)
})
