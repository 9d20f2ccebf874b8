import type { EduEntryVO } from '@/api/exam'
import { open } from '@/platform/pages'
import { useTraining } from '@/store/training'
import { rowsOf } from '@/utils/request'
import { trainings } from '../trainings/trainings'

interface Ways {
  /** Shows another tab of the centre, by its number. */
  change: (tab: number) => void
  /** Shows a document. */
  look: (url: string, title: string) => void
}

/** What a tap on a banner or an entry of home does, by its kind. Unknown kinds do nothing. */
export function useVisit({ change, look }: Ways) {
  const training = useTraining()

  function chooseThere() {
    training.setTypeShow(Date.now())
    change(2)
  }
  /** A training that is not to be had leaves the choice to the person. */
  async function choose({ eduCategoryId }: EduEntryVO) {
    const answer = await trainings().catch(() => undefined)
    const found = rowsOf(answer?.data).find(({ id }) => String(id) === String(eduCategoryId))
    if (!found) return chooseThere()
    const { id, title, children = [] } = found
    training.choose({ id, title, list: children })
    change(2)
  }

  const ways: Record<string, (entry: EduEntryVO) => unknown> = {
    category: choose,
    all: chooseThere,
    exam: () => change(3),
    http: ({ visitUrl: url }) => url && open('pages/exam/component/webView/index', { url }),
    file: ({ files, name }) => files && look(files, name ?? ''),
    group_enter: () => open('pages/exam/signup/groupSignup'),
    exam_news: () => openNews(),
  }
  return (entry: EduEntryVO) => ways[entry.visitType ?? '']?.(entry)
}

/** The articles about exams. */
export const openNews = () => open('pages/InformationCentre/index')
