import { expect, test } from 'vitest'
import type { QuestionVO } from '@/api/exam'
import { answerPost } from './answerPost'

const ok = { code: 200, data: null }
const refusal = { code: 401, data: null }
const question = (id: string, userAnswer = 'A') => ({ id, userAnswer }) as QuestionVO

/** A service that answers each call only when the test says how. */
function service() {
  const calls: { sent: string; answer: (given: typeof ok) => void; lose: () => void }[] = []
  const post = answerPost(
    ({ id }, sent) =>
      new Promise((answer, reject) => calls.push({ sent: id + sent, answer, lose: () => reject(new Error('lost')) })),
  )
  return { ...post, calls, sent: () => calls.map(({ sent }) => sent) }
}

test('an answer that was lost or refused goes again with the next one', async () => {
  const { give, deliver, calls, sent } = service()
  give(question('1'))
  let delivered = deliver()
  calls[0]!.lose()
  await expect(delivered).rejects.toThrow('lost')

  give(question('2'))
  delivered = deliver()
  calls[1]!.answer(ok)
  calls[2]!.answer(refusal)
  expect(await delivered).toBe(false)

  delivered = deliver()
  calls[3]!.answer(ok)
  expect(await delivered).toBe(true)
  expect(sent()).toEqual(['1A', '1A', '2A', '2A'])
})

test('a change waits for the older answer of its question, and for no other', async () => {
  const { give, deliver, calls, sent } = service()
  const [first, second] = [question('1'), question('2')]
  give(first)
  void deliver()
  first.userAnswer = 'B'
  give(first)
  give(second)
  const delivered = deliver()
  expect(sent()).toEqual(['1A', '2A'])
  calls[1]!.answer(ok)
  calls[0]!.answer(ok)
  await expect.poll(sent).toEqual(['1A', '2A', '1B'])
  calls[2]!.answer(ok)
  expect(await delivered).toBe(true)
})

test('ticks that were taken back before they went are no answer', async () => {
  const { give, deliver, sent } = service()
  const asked = question('1', 'A,B')
  give(asked)
  give(Object.assign(asked, { userAnswer: '' }))
  expect(await deliver()).toBe(true)
  expect(sent()).toEqual([])
})
