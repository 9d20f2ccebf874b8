import { ref } from 'vue'
import { storage } from '@/platform/storage'
import { useSession } from './session'

/** Storage isn't reactive: readers depend on this counter instead. */
const changes = ref(0)

/**
 * Records of what was sent and is not settled yet. They are kept in the phone's storage, because phones close the app while
 * another one is open, such as a payment app.
 */
export function unsettled<Row extends { userId?: string }>(
  key: string,
  idOf: (row: Row) => unknown,
  isOver: (row: Row) => boolean = () => false,
) {
  const all = () => (storage.get<Row[]>(key) || []).filter((row) => !isOver(row))
  const others = (row: Row) => all().filter((other) => idOf(other) !== idOf(row))
  function write(rows: Row[]) {
    storage.set(key, rows)
    changes.value++
  }
  return {
    /** Those of the signed-in user. */
    own() {
      void changes.value
      return all().filter(({ userId }) => userId === useSession().userId)
    },
    /** Replaces the one with the same id. */
    save: (row: Row) => write([...others(row), row]),
    remove: (row: Row) => write(others(row)),
  }
}
