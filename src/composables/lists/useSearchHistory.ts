import { ref } from 'vue'
import { storage } from '@/platform/storage'

/** The latest search terms without duplicates, newest first, in storage under `key`. */
export function useSearchHistory(key: string, limit = 10) {
  const words = ref<string[]>([])

  /** Call it again when another page may have changed the list. */
  function read() {
    const stored = storage.get<string[]>(key)
    words.value = Array.isArray(stored) ? stored : []
  }
  function save(list: string[]) {
    words.value = list
    storage.set(key, list)
  }
  const add = (word: string) => save([word, ...words.value.filter((old) => old !== word)].slice(0, limit))
  function clear() {
    words.value = []
    storage.remove(key)
  }

  read()
  return { words, read, save, add, clear }
}
