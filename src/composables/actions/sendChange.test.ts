import { expect, test } from 'vitest'
import { sendChange } from './sendChange'

const ok = { code: 200, data: null }

test('what was removed without an answer is not removed again; a lost removal is', async () => {
  let there = true
  let sent = 0
  const remove = sendChange(async () => !there)
  const post = (arrives: boolean, answer: 'lost' | typeof ok | undefined) => async () => {
    sent++
    if (arrives) there = false
    if (answer === 'lost') throw new Error('lost')
    return answer
  }
  await expect(remove(post(false, 'lost'))).rejects.toThrow('lost')
  expect(await remove(post(false, undefined))).toBeUndefined()
  await expect(remove(post(true, 'lost'))).rejects.toThrow('lost')
  expect([await remove(post(true, ok)), sent]).toEqual([ok, 3])

  there = true
  expect([await remove(post(true, undefined)), sent], 'an error on the way is looked up at once').toEqual([ok, 4])
})

test('where the state can’t be asked for, it goes again', async () => {
  const remove = sendChange(() => Promise.reject(new Error('refused')))
  await expect(remove(() => Promise.reject(new Error('lost')))).rejects.toThrow('lost')
  expect(await remove(async () => ok)).toBe(ok)
})
