import { ref } from 'vue'

let queue: Promise<unknown> = Promise.resolve()
/** How many page changes are under way. */
export const changes = ref(0)

/** Runs one page change at a time, in the order of the calls. */
export function inTurn<T>(change: () => Promise<T>): Promise<T> {
  changes.value++
  const done = queue.then(change).finally(() => changes.value--)
  queue = done.catch(() => {})
  return done
}

/** Resolves when no page change is under way. */
export async function settled() {
  while (changes.value) await queue
}
