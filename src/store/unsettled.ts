import { storage } from '@/platform/storage'
import { useSession } from './session'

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
  return {
    /** Those of the signed-in user. */
    own: () => all().filter(({ userId }) => userId === useSession().userId),
    /** Replaces the one with the same id. */
    save: (row: Row) => storage.set(key, [...others(row), row]),
    remove: (row: Row) => storage.set(key, others(row)),
  }
}
