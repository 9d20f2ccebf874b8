import { expect, test } from 'vitest'
import { sendNew } from './sendNew'

const ok = { code: 200, data: 'new' }
const lost = new Error('lost')

test.each([
  ['an answer that came is the end of it', [ok, ok], true, [ok, ok], 0],
  ['a refused record is sent again', [{ code: 400, data: null }, ok], true, [{ code: 400, data: null }, ok], 0],
  ['one whose answer was lost had arrived', [lost], true, [lost, { code: 200, data: null }], 1],
  ['one whose answer was lost never arrived', [lost, ok], false, [lost, ok], 1],
  ['an HTTP error leaves it open, too', [undefined], true, [undefined, { code: 200, data: null }], 1],
])('%s', async (_, answers, isThere, results, looks) => {
  let looked = 0
  const send = sendNew(async () => {
    looked++
    return isThere
  })
  const left = [...answers]
  const call = async () => {
    const answer = left.shift()
    if (answer instanceof Error) throw answer
    return answer
  }
  const once = () => send(call).catch((error) => error)
  expect([await once(), await once()]).toEqual(results)
  expect([looked, left]).toEqual([looks, []])
})
