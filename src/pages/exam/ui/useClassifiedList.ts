import { ref, watch } from 'vue'
import type { Path } from '@/api/path'
import type { PageVO } from '@/api/types'
import { usePagedList } from '@/composables/usePagedList'
import { useSession } from '@/store/session'
import { $http } from '@/utils/request'

/** A list under `selectNav`. Who signs in on the way to buying something may have it already. */
export function useClassifiedList<T>(url: Path<PageVO<T>>) {
  const categoryId = ref<string>()
  const list = usePagedList((page) => $http.post(url, { ...page, categoryId: categoryId.value }, { urlencoded: true }))
  const session = useSession()
  watch(() => session.userId, list.refresh)
  return { categoryId, list }
}
