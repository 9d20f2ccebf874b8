import { ref } from 'vue'
import { storage } from '@/platform/storage'

/** The last words searched for, newest first and each once, kept under a storage key. */
export function useSearchHistory(key: string, most = 10) {
  const words = ref<string[]>([])

  /** To be called anew where several pages write under the same key. */
  function read() {
    const kept = storage.get<string[]>(key)
    words.value = Array.isArray(kept) ? kept : []
  }
  function keep(list: string[]) {
    words.value = list
    storage.set(key, list)
  }
  const add = (word: string) => keep([word, ...words.value.filter((old) => old !== word)].slice(0, most))
  function clear() {
    words.value = []
    storage.remove(key)
  }

  read()
  return { words, read, keep, add, clear }
}
