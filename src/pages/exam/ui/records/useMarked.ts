import { watch } from 'vue'
import type { QuestionMark, QuestionType } from '@/api/exam'
import { usePagedList, type PageAnswer, type PageQuery } from '@/composables/lists/usePagedList'
import { readAgain } from './readAgain'
import { useRemoval } from './useRemoval'

export interface Marked {
  mark: QuestionMark
  /** The sub-category that they belong to. */
  categoryId: string
}

/** Marked questions in groups, as `call` gets them. A group is read again, or all of them. */
export function useMarked<Group>(
  marked: Marked,
  call: (query: PageQuery & { categoryId: string }) => Promise<PageAnswer<Group>>,
) {
  const starred = marked.mark === 'starred'
  // A star may be taken away while one reads; what was answered wrong stays.
  const list = usePagedList((page) => call({ ...page, categoryId: marked.categoryId }), {
    size: 10_000,
    onShow: starred,
  })
  watch(() => marked.categoryId, list.reload)

  const read = (name = '', group: { subjectId?: string; type?: QuestionType } = {}) =>
    readAgain(name, { categoryId: marked.categoryId, isCollect: starred || undefined, ...group })

  return { list, read, ...useRemoval(list.reload) }
}
