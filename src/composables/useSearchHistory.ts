import { ref } from 'vue'
import { confirm } from '@/platform/dialogs'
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
  async function clear() {
    if (await confirm({ text: '确定清除历史搜索记录？' })) keep([])
  }

  read()
  return { words, read, keep, add, clear }
}
