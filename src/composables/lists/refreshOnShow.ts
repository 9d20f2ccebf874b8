import { onShow } from '@/platform/pages'
import type { PagedList } from './usePagedList'

/** What was changed on the page above shows on the way back. Who has read on keeps the place. */
export const refreshOnShow = (list: () => Pick<PagedList<unknown>, 'pages' | 'refresh'> | undefined) =>
  onShow(() => {
    const shown = list()
    if (shown?.pages.length === 1) void shown.refresh()
  })
