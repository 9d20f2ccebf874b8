import type { QuestionVO } from '@/api/exam'
import type { ApiResult } from '@/api/types'
import { isOK } from '@/utils/request'

/** Takes answers to the service. One that does not arrive is kept, and goes again with the next ones. */
export function answerPost(submit: (question: QuestionVO, answer: string) => Promise<ApiResult<null> | undefined>) {
  const given = new Map<QuestionVO, string>()
  const calls = new Map<QuestionVO, Promise<void>>()

  /** One call at a time for each question: an older answer never arrives after a newer one. */
  async function take(question: QuestionVO) {
    while (given.has(question)) {
      const answer = given.get(question)!
      if (!isOK(await submit(question, answer))) return
      if (given.get(question) === answer) given.delete(question)
    }
  }

  return {
    /** The ticks as they are now are the answer. */
    give(question: QuestionVO) {
      if (question.userAnswer) given.set(question, question.userAnswer)
      else given.delete(question)
    },
    /** Whose answers are still to arrive. */
    waiting: () => [...given.keys()],
    /** Answers whether the service has them all; rejects when it could not be reached. */
    async deliver() {
      for (const question of given.keys())
        if (!calls.has(question))
          calls.set(
            question,
            take(question).finally(() => calls.delete(question)),
          )
      const results = await Promise.allSettled(calls.values())
      for (const result of results) if (result.status === 'rejected') throw result.reason
      return !given.size
    },
  }
}
