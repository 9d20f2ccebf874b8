import { rowsOf } from '@/utils/request'

/** The logic of the filter bar: its menus, the choices in them, and what it reports to the page. */

// eslint-disable-next-line @typescript-eslint/no-explicit-any -- pages get back the values they passed in
type Value = any

export interface FilterNode {
  name: string
  /** What the page gets when this entry is selected. "全部" has no value. */
  value?: Value
  submenu?: FilterNode[]
}

export interface FilterMenu {
  name?: string
  /**
   * `hierarchy` is a tree with one selected path, `manyHierarchy` a tree with several. `radio` shows groups of labels with
   * one selected label each, `filter` groups with several.
   */
  type: 'hierarchy' | 'manyHierarchy' | 'radio' | 'filter'
  submenu: FilterNode[]
  /** Loads missing entries. The bar calls it whenever the menu opens. */
  load?: () => void
}

/** A path through a tree, with one index for each level, or the selected indexes of a group of labels. */
type Positions = (number | null)[]
/** The choice in a menu: paths through its tree, or the labels of each group. */
export type Chosen = Positions[]
/** Pages pass a single path for a `hierarchy`, as it is reported to them. */
export type GivenChoice = Positions | Chosen

/** One entry for each menu. Paths have null for levels without a choice. */
export interface FilterReport {
  index: Value[][]
  value: Value[][]
}

export const isTree = ({ type }: FilterMenu) => type === 'hierarchy' || type === 'manyHierarchy'
export const isLeaf = (node?: FilterNode) => !node?.submenu?.length

const depth = (nodes: FilterNode[] = []): number =>
  nodes.length && 1 + Math.max(...nodes.map(({ submenu }) => depth(submenu)))

/** The entries on a path, as far as they exist. */
function nodesOn(nodes: FilterNode[] = [], [position, ...below]: Positions = []): FilterNode[] {
  const node = nodes[position ?? -1]
  return node ? [node, ...nodesOn(node.submenu, below)] : []
}

export const asChosen = (given: GivenChoice) => (Array.isArray(given[0]) ? given : [given]) as Chosen

/** Drops a choice that doesn't fit the entries any more, because they were loaded later. */
export function validChoice(menu: FilterMenu, chosen: Chosen = []): Chosen {
  const { submenu } = menu
  if (!isTree(menu)) return chosen.length === submenu.length ? chosen : submenu.map(() => [])
  const levels = depth(submenu)
  return chosen.filter((path) => path.length === levels)
}

/**
 * Returns the choice after a tap on a tree's entry, and whether the menu can close. Several leaves below the first level
 * can be selected together; any other entry replaces the choice.
 */
export function pickEntry({ type, submenu }: FilterMenu, chosen: Chosen, tapped: number[]): [Chosen, boolean] {
  const path = Array.from({ length: depth(submenu) }, (_, level) => tapped[level] ?? null)
  const many = type === 'manyHierarchy' && tapped.length > 1 && isLeaf(nodesOn(submenu, tapped).at(-1))
  if (!many) return [[path], true]
  const others = chosen.filter((other) => String(other) !== String(path))
  return [others.length < chosen.length ? others : [...chosen, path], false]
}

const maxLabels = 8

/**
 * The labels below a second-level entry with their paths: entries of the third level, or of the fourth if there is one.
 * Long lists end with "更多", which has no path, until they are expanded.
 */
export function labelsBelow({ submenu = [] }: FilterNode, above: number[], isExpanded: boolean) {
  const cut = !isExpanded && submenu.length > maxLabels + 1
  const labels: { name: string; path?: number[] }[] = submenu
    .slice(0, cut ? maxLabels : undefined)
    .flatMap(({ name, submenu = [] }, i) => {
      const path = [...above, i]
      if (!submenu.length) return { name, path }
      return submenu.map((below, j) => ({ name: `${name}/${below.name}`, path: [...path, j] }))
    })
  return cut ? [...labels, { name: '更多' }] : labels
}

export const toggleLabel = ({ type }: FilterMenu, chosen: Chosen, group: number, label: number): Chosen =>
  chosen.map((labels, i) => {
    if (i !== group) return labels
    if (labels.includes(label)) return labels.filter((other) => other !== label)
    return type === 'radio' ? [label] : [...labels, label]
  })

const valueOf = (node?: FilterNode): Value => node?.value ?? null

function reportTree({ type, submenu }: FilterMenu, chosen: Chosen) {
  if (type === 'manyHierarchy') {
    const paths = [...chosen].sort(([a], [b]) => a! - b!).map((path) => nodesOn(submenu, path).map(valueOf))
    return { index: paths, value: paths }
  }
  const index = chosen[0] ?? Array<null>(depth(submenu)).fill(null)
  const entries = nodesOn(submenu, index)
  return { index, value: index.map((_, level) => valueOf(entries[level])) }
}

function reportGroups({ type, submenu }: FilterMenu, chosen: Chosen) {
  const labelValue = (group: number, label: number | null) => valueOf(submenu[group]?.submenu?.[label ?? -1])
  const index = chosen.map((labels, group) =>
    labels.filter((label) => type === 'filter' || labelValue(group, label) !== null).sort((a, b) => a! - b!),
  )
  return { index, value: index.map((labels, group) => labels.map((label) => labelValue(group, label))) }
}

export function report(menus: FilterMenu[], chosen: Chosen[]): FilterReport {
  const reports = menus.map((menu, i) => (isTree(menu) ? reportTree : reportGroups)(menu, chosen[i]!))
  return { index: reports.map(({ index }) => index), value: reports.map(({ value }) => value) }
}

/** The last value of a path, such as the city of a province. */
export const deepest = (path: Value[] = []): Value => path.findLast((value) => value !== null)

/** A path in the service's format, such as "5,501". */
export const pathText = (path: Value[] = []) => path.filter((value) => value !== null).join(',')

/** The title of a menu, or of its choice down to the third level. */
export function titleOf(menu: FilterMenu, chosen: Chosen, followChoice = true) {
  const { name, type, submenu } = menu
  const entry = nodesOn(submenu, followChoice && isTree(menu) ? chosen.at(-1)?.slice(0, 3) : []).at(-1)
  const unnamed = { filter: '筛选', radio: submenu[0]?.name, hierarchy: '', manyHierarchy: '' }
  return (entry?.name || name || unnamed[type] || '').slice(0, 6)
}

/** A dictionary entry, region or category of the service. */
export interface ServiceNode {
  dictKey?: string
  dictValue?: string
  code?: string
  cityName?: string
  cityCode?: string
  id?: string
  name?: string
  children?: ServiceNode[] | null
}
export interface NodeOptions {
  /** Adds a first entry with this name and no value. */
  all?: string
  /** The fields with the name and the value, if they are not the default ones. */
  name?: 'dictKey'
  value?: 'dictValue'
}

/** Converts a tree of the service to menu entries. */
export function filterNodes(tree?: ServiceNode[] | null, { all, ...fields }: NodeOptions = {}): FilterNode[] {
  const nodes = rowsOf(tree).map((node) => ({
    name: (fields.name ? node[fields.name] : (node.dictValue ?? node.name ?? node.cityName)) ?? '',
    value: fields.value ? node[fields.value] : (node.dictKey ?? node.code ?? node.cityCode ?? node.id),
    submenu: filterNodes(node.children, fields),
  }))
  return all ? [{ name: all, value: null, submenu: [] }, ...nodes] : nodes
}
