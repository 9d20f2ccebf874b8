import { proxyRefs, ref } from 'vue'
import type { Path } from '@/api/path'
import type { ApiResult, PageVO } from '@/api/types'
import { once } from '@/composables/actions/once'
import { usePagedList } from '@/composables/lists/usePagedList'
import { useSelection } from '@/composables/lists/useSelection'
import { confirm, toast } from '@/platform/dialogs'
import { $http, isOK, toastNetworkError } from '@/utils/request'

interface Removal<Row> {
  send: (rows: Row[]) => Promise<ApiResult<null> | undefined>
  /** Asked before anything is removed, and said where nothing was chosen. */
  ask: string
  none: string
}

/** What their page needs to know. */
export interface OwnRows {
  selection: { all: boolean; toggleAll: () => void }
  removeChosen: () => void
  busy: boolean
  editing: boolean
}

/** The user's own rows at `path`. Some can be ticked, and then removed. */
export function useOwnRows<Row extends { id: string }>(path: Path<PageVO<Row>>, { send, ask, none }: Removal<Row>) {
  const list: ReturnType<typeof usePagedList<Row>> = usePagedList(
    (page) => $http.get(path, { ...page, total: list.total }, { load: false }),
    { end: 'pages', auto: false },
  )
  void list.reload()

  const selection = useSelection(() => list.rows)
  const { run: remove, busy } = once(async (rows: Row[]) => {
    if (!rows.length) return toast(none)
    if (!(await confirm({ text: ask }))) return
    const answer = await send(rows).catch(toastNetworkError)
    if (isOK(answer)) list.drop((row) => rows.some(({ id }) => id === row.id))
    // Refused or lost, it may have been done before: the list tells what went.
    else await list.refresh()
  })
  return proxyRefs({ list, selection, remove, removeChosen: () => remove(selection.chosen), busy, editing: ref(false) })
}

/** As most paths take them. */
export const idsOf = (rows: { id: string }[]) => ({ ids: rows.map(({ id }) => id).join() })
