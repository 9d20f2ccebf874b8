import type { QuestionVO } from '@/api/exam'
import type { ApiResult } from '@/api/types'
import { outcomeOf } from '@/utils/request'

export type UserAnswer = Pick<QuestionVO, 'id' | 'type' | 'userAnswer'>

/** Sends answers to the service. Failed ones are kept and sent again with the next. */
export function answerQueue(submit: (question: UserAnswer, answer: string) => Promise<ApiResult<null> | undefined>) {
  const pending = new Map<string, UserAnswer>()
  const requests = new Map<string, Promise<void>>()

  /** Sends one request at a time for each question, so that an older answer never overwrites a newer one. */
  async function sendAnswers(id: string) {
    while (pending.has(id)) {
      const next = pending.get(id)!
      const { isDone, error } = await outcomeOf(submit(next, next.userAnswer!))
      // A refusal can be an error, too. Any other error means that nobody knows.
      if (error && isDone === undefined) throw error
      if (!isDone) return
      if (pending.get(id)?.userAnswer === next.userAnswer) pending.delete(id)
    }
  }

  return {
    /** Copies the answer, because the question may change before it is sent. */
    add({ id, type, userAnswer }: UserAnswer) {
      if (userAnswer) pending.set(id, { id, type, userAnswer })
      else pending.delete(id)
    },
    list: () => [...pending.values()],
    /** Resolves to true when the service has all answers. Rejects when it is unreachable. */
    async flush() {
      for (const id of pending.keys())
        if (!requests.has(id))
          requests.set(
            id,
            sendAnswers(id).finally(() => requests.delete(id)),
          )
      const results = await Promise.allSettled(requests.values())
      for (const result of results) if (result.status === 'rejected') throw result.reason
      return !pending.size
    },
  }
}
