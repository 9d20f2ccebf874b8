import { proxyRefs, ref } from 'vue'
import type { Path } from '@/api/path'
import type { ApiResult, PageVO } from '@/api/types'
import { once } from '@/composables/actions/once'
import { usePagedList } from '@/composables/lists/usePagedList'
import { useSelection } from '@/composables/lists/useSelection'
import { confirm, toast } from '@/platform/dialogs'
import { keepState } from '@/platform/pages'
import { $http, isOK, toastNetworkError } from '@/utils/request'

interface Removal<Row> {
  send: (rows: Row[]) => Promise<ApiResult<null> | undefined>
  /** The question before deleting, and the message when no row is selected. */
  question: string
  emptyMessage: string
}

/** The part that `ownRows` needs, whatever the type of the rows. */
export interface OwnRows {
  selection: { all: boolean; toggleAll: () => void }
  removeChosen: () => void
  busy: boolean
  editing: boolean
}

/** The user's own records at `path`, which can be selected and deleted. */
export function useOwnRows<Row extends { id: string }>(
  path: Path<PageVO<Row>>,
  { send, question, emptyMessage }: Removal<Row>,
) {
  const list: ReturnType<typeof usePagedList<Row>> = usePagedList(
    (page) => $http.get(path, { ...page, total: list.total }, { load: false }),
    { auto: false },
  )
  void list.reload()

  const selection = useSelection(() => list.rows)
  const editing = keepState(ref(false))
  const { run: remove, busy } = once(async (rows: Row[]) => {
    if (!rows.length) return toast(emptyMessage)
    if (!(await confirm({ text: question }))) return
    if (isOK(await send(rows).catch(toastNetworkError))) rows.filter(selection.has).forEach(selection.toggle)
  })
  const removeChosen = () => remove(selection.chosen)
  return proxyRefs({ list, selection, remove, removeChosen, busy, editing })
}

/** The format that most paths expect. */
export const idsOf = (rows: { id: string }[]) => ({ ids: rows.map(({ id }) => id).join() })
