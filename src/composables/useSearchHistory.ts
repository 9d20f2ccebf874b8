import { ref } from 'vue'
import { confirm } from '@/platform/dialogs'
import { storage } from '@/platform/storage'

/** The last words searched for, newest first and each once, kept under a storage key of the page's own. */
export function useSearchHistory(key: string, most = 10) {
  const kept = storage.get<string[]>(key)
  const words = ref(Array.isArray(kept) ? kept : [])

  function add(word: string) {
    words.value = [word, ...words.value.filter((old) => old !== word)].slice(0, most)
    storage.set(key, words.value)
  }
  async function clear() {
    if (!(await confirm({ text: '确定清除历史搜索记录？' }))) return
    words.value = []
    storage.remove(key)
  }
  return { words, add, clear }
}
