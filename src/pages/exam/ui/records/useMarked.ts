import { watch } from 'vue'
import type { QuestionMark, QuestionType } from '@/api/exam'
import { usePagedList, type PageAnswer, type PageQuery } from '@/composables/lists/usePagedList'
import { openAnalysis } from './openAnalysis'
import { useRemoval } from './useRemoval'

export interface Marked {
  mark: QuestionMark
  /** The id of their sub-category. */
  categoryId: string
}

/** A list of marked questions in groups. `openQuestions` opens one group, or all of them. */
export function useMarked<Group>(
  marked: Marked,
  load: (query: PageQuery & { categoryId: string }) => Promise<PageAnswer<Group>>,
) {
  const starred = marked.mark === 'starred'
  const list = usePagedList((page) => load({ ...page, categoryId: marked.categoryId }), { size: 10_000 })
  watch(() => marked.categoryId, list.reload)

  const openQuestions = (name = '', group: { subjectId?: string; type?: QuestionType } = {}) =>
    openAnalysis(name, { categoryId: marked.categoryId, isCollect: starred || undefined, ...group })

  const { run: remove, busy } = useRemoval()
  return { list, openQuestions, remove, busy }
}
