import { computed, reactive } from 'vue'
import type { ApiResult } from '@/api/types'
import { dictionary } from '@/composables/choices/dictionaries'
import { isOK } from '@/utils/request'
import { filterNodes, type FilterMenu, type NodeOptions, type ServiceNode } from './filterMenus'

type Request = () => Promise<ApiResult<ServiceNode[]> | undefined>
/** The code of a dictionary, or a request for another tree. */
type Tree = string | Request
type NamedMenu = FilterMenu & { name: string }

function treeMenu(name: string, tree: Tree, options: NodeOptions) {
  const request: Request = typeof tree === 'string' ? () => dictionary(tree) : tree
  const menu = reactive<NamedMenu>({ name, type: 'hierarchy', submenu: filterNodes([], options), load })
  async function load() {
    const answer = await request().catch(() => undefined)
    if (isOK(answer)) Object.assign(menu, { submenu: filterNodes(answer.data, options), load: undefined })
  }
  void load()
  return menu
}

function groupsMenu(name: string, trees: Record<string, Tree>): NamedMenu {
  const submenu = Object.entries(trees).map(([group, tree]) => treeMenu(group, tree, {}))
  const missing = computed(() => submenu.filter(({ load }) => load))
  const load = () => missing.value.forEach((group) => group.load!())
  return reactive({ name, type: 'radio', submenu, load: computed(() => (missing.value.length ? load : undefined)) })
}

/**
 * Creates menus for the filter bar. A menu is a tree or has groups of labels:
 * `useFilterMenus({ 企业类型: 'company_type', 筛选: { 地区: servedCities } })`.
 */
export const useFilterMenus = (
  trees: Record<string, Tree | Record<string, Tree>>,
  options: NodeOptions = { all: '全部' },
) =>
  Object.entries(trees).map(([name, tree]) =>
    typeof tree === 'object' ? groupsMenu(name, tree) : treeMenu(name, tree, options),
  )
