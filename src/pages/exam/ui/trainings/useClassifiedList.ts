import { ref } from 'vue'
import type { Path } from '@/api/path'
import type { PageVO } from '@/api/types'
import { usePagedList } from '@/composables/lists/usePagedList'
import { keepState } from '@/platform/pages'
import { $http } from '@/utils/request'

export function useClassifiedList<T>(url: Path<PageVO<T>>) {
  const categoryId = keepState(ref<string>())
  const list = usePagedList((page) => $http.query(url, { ...page, categoryId: categoryId.value }, { urlencoded: true }))
  return { categoryId, list }
}
