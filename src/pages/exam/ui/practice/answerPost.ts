import type { QuestionVO } from '@/api/exam'
import type { ApiResult } from '@/api/types'
import { isOK } from '@/utils/request'

/** The answer to a question: its ticks at one moment. */
export type Given = Pick<QuestionVO, 'id' | 'type' | 'userAnswer'>

/** Takes answers to the service. One that does not arrive is kept, and goes again with the next ones. */
export function answerPost(submit: (question: Given, answer: string) => Promise<ApiResult<null> | undefined>) {
  const given = new Map<string, Given>()
  const calls = new Map<string, Promise<void>>()

  /** One call at a time for each question: an older answer never arrives after a newer one. */
  async function take(id: string) {
    while (given.has(id)) {
      const own = given.get(id)!
      if (!isOK(await submit(own, own.userAnswer!))) return
      if (given.get(id)?.userAnswer === own.userAnswer) given.delete(id)
    }
  }

  return {
    /** The ticks as they are now are the answer. */
    give({ id, type, userAnswer }: Given) {
      if (userAnswer) given.set(id, { id, type, userAnswer })
      else given.delete(id)
    },
    /** What is still to arrive. */
    waiting: () => [...given.values()],
    /** Answers whether the service has them all; rejects when it could not be reached. */
    async deliver() {
      for (const id of given.keys())
        if (!calls.has(id))
          calls.set(
            id,
            take(id).finally(() => calls.delete(id)),
          )
      const results = await Promise.allSettled(calls.values())
      for (const result of results) if (result.status === 'rejected') throw result.reason
      return !given.size
    },
  }
}
