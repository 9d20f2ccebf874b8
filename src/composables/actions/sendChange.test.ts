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
/** A request that the service processes or not, with its response. */
const call = (acts: boolean, answer: () => Promise<typeof ok | undefined>) => () => {
  sent++
  if (acts) isSet = !isSet
  return answer()
}

test('succeeds without a response if the service has made the change', async () => {
  const send = sendChange(async () => isSet)
  await expect(send(call(false, lost))).rejects.toThrow('lost')
  expect(await send(call(false, async () => undefined))).toBeUndefined()
  expect(await send(call(true, lost))).toEqual(ok)
})

test('a refused retry succeeds if the first attempt was processed', async () => {
  const send = sendChange(async () => isSet)
  isSet = true
  expect(await send(call(false, async () => no))).toEqual(no)
  isSet = false
  await expect(send(call(false, lost))).rejects.toThrow('lost')
  isSet = true
  expect(await send(call(false, async () => no))).toEqual(ok)
  const sendFromAnotherPage = sendChange(async () => isSet, true)
  expect(await sendFromAnotherPage(call(false, async () => no))).toEqual(ok)
})

test.each([
  ['is toggled', true, true, async () => ok, [true, 1]],
  ['is not toggled if the screen was outdated', false, true, async () => ok, [false, 0]],
  ['is toggled without a response', true, true, lost, [true, 1]],
  ['stays if the service refuses', true, false, async () => no, [false, 1]],
])('a mark %s', async (_, wanted, acts, answer, outcome) => {
  expect([await setMark(wanted, async () => isSet, call(acts, answer)), sent]).toEqual(outcome)
})
