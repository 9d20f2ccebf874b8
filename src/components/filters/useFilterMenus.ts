import { reactive } from 'vue'
import type { ApiResult } from '@/api/types'
import { dictionary } from '@/composables/dictionaries'
import { isOK } from '@/utils/request'
import { filterNodes, type FilterMenu, type NodeOptions, type ServiceNode } from './filterMenus'

type Ask = () => Promise<ApiResult<ServiceNode[]> | undefined>

/**
 * Menus of the filter bar by their names, each with "全部" and a dictionary or another tree of the service:
 * `useFilterMenus({ 企业类型: 'company_type', 注册地址: servedCities })`.
 */
export const useFilterMenus = (trees: Record<string, string | Ask>, options: NodeOptions = { all: '全部' }) =>
  Object.entries(trees).map(([name, tree]) => {
    const ask: Ask = typeof tree === 'string' ? () => dictionary(tree) : tree
    const menu = reactive<FilterMenu & { name: string }>({
      name,
      type: 'hierarchy',
      submenu: filterNodes([], options),
      load,
    })
    async function load() {
      const answer = await ask().catch(() => undefined)
      if (isOK(answer)) Object.assign(menu, { submenu: filterNodes(answer.data, options), load: undefined })
    }
    void load()
    return menu
  })
