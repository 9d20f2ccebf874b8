import type { EduEntryVO } from '@/api/exam'
import { once } from '@/composables/actions/once'
import { open } from '@/platform/pages'
import { useTraining } from '@/store/training'
import { rowsOf } from '@/utils/request'
import { knownTrainings } from '../trainings/trainings'

interface Actions {
  /** Tabs are numbered from 1. */
  showTab: (tab: number) => void
  openFile: (url: string, title: string) => void
}

/** Opens what a banner or an entry links to. Unknown types are ignored. */
export function useOpenEntry({ showTab, openFile }: Actions) {
  const training = useTraining()

  function openChooser() {
    training.setTypeShow(Date.now())
    showTab(2)
  }
  /** If the training no longer exists, the user selects another one. */
  async function choose({ eduCategoryId }: EduEntryVO) {
    const answer = await knownTrainings().catch(() => undefined)
    const found = rowsOf(answer?.data).find(({ id }) => id === eduCategoryId)
    if (!found) return openChooser()
    const { id, title, children } = found
    training.choose({ id, title, list: children })
    showTab(2)
  }

  const actions: Record<string, (entry: EduEntryVO) => unknown> = {
    category: once(choose).run,
    all: openChooser,
    exam: () => showTab(3),
    http: ({ visitUrl: url }) => url && open('pages/exam/component/webView/index', { url }),
    file: ({ files, name }) => files && openFile(files, name ?? ''),
    group_enter: () => open('pages/exam/signup/groupSignup'),
    exam_news: () => openNews(),
  }
  return (entry: EduEntryVO) => actions[entry.visitType ?? '']?.(entry)
}

export const openNews = () => open('pages/InformationCentre/index')
