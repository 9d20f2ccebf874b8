import { expect, test } from 'vitest'
import type { QuestionVO } from '@/api/exam'
import { RequestError } from '@/utils/request'
import { answerQueue } from './answerQueue'

const ok = { code: 200, data: null }
const refusal = { code: 401, data: null }
const question = (id: string, userAnswer = 'A') => ({ id, userAnswer }) as QuestionVO

/** A service whose answers the test controls. */
function service() {
  const calls: { sent: string; answer: (given: typeof ok) => void; lose: () => void }[] = []
  const queue = answerQueue(
    ({ id }, sent) =>
      new Promise((answer, reject) => calls.push({ sent: id + sent, answer, lose: () => reject(new Error('lost')) })),
  )
  return { ...queue, calls, sent: () => calls.map(({ sent }) => sent) }
}

test('an answer that was lost or refused goes again with the next one', async () => {
  const { add, flush, calls, sent } = service()
  add(question('1'))
  let flushed = flush()
  calls[0]!.lose()
  await expect(flushed).rejects.toThrow('lost')

  add(question('2'))
  flushed = flush()
  calls[1]!.answer(ok)
  calls[2]!.answer(refusal)
  expect(await flushed).toBe(false)

  flushed = flush()
  calls[3]!.answer(ok)
  expect(await flushed).toBe(true)
  expect(sent()).toEqual(['1A', '1A', '2A', '2A'])
})

test('a refusal that comes as an error is no lost line: the paper can be handed in', async () => {
  const { add, flush } = answerQueue(() => Promise.reject(new RequestError('考试已结束')))
  add(question('1'))
  expect(await flush()).toBe(false)
})

test('a change waits for the older answer of its question, and for no other', async () => {
  const { add, flush, calls, sent } = service()
  const [first, second] = [question('1'), question('2')]
  add(first)
  void flush()
  first.userAnswer = 'B'
  add(first)
  add(second)
  const flushed = flush()
  expect(sent()).toEqual(['1A', '2A'])
  calls[1]!.answer(ok)
  calls[0]!.answer(ok)
  await expect.poll(sent).toEqual(['1A', '2A', '1B'])
  calls[2]!.answer(ok)
  expect(await flushed).toBe(true)
})

test('ticks that were taken back before they went are no answer', async () => {
  const { add, flush, sent } = service()
  const asked = question('1', 'A,B')
  add(asked)
  add(Object.assign(asked, { userAnswer: '' }))
  expect(await flush()).toBe(true)
  expect(sent()).toEqual([])
})
