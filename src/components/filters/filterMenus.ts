import { rowsOf } from '@/utils/request'

/** The rules of the filter bar: what is chosen in its menus, what it reports, and the titles that follow. */

// eslint-disable-next-line @typescript-eslint/no-explicit-any -- a page gets back what it put in
type Value = any

export interface FilterNode {
  name: string
  /** What the page gets when the entry is chosen; "全部" has none. */
  value?: Value
  submenu?: FilterNode[]
}

export interface FilterMenu {
  name?: string
  /**
   * The entries are a tree, of which one path is chosen (`hierarchy`) or any number (`manyHierarchy`), or groups of
   * labels, of which each has one choice at most (`radio`) or any number (`filter`).
   */
  type: 'hierarchy' | 'manyHierarchy' | 'radio' | 'filter'
  submenu: FilterNode[]
  /** Asks for entries that have not come yet: the bar does so whenever the menu opens. */
  load?: () => void
}

/** Positions in a tree from its first level down, as many as it has levels; or in a group of labels. */
type Positions = (number | null)[]
/** What is chosen in a menu: the paths through its tree, or the labels of each group. */
export type Chosen = Positions[]
/** A page gives the path of a `hierarchy` as it is reported: alone. */
export type GivenChoice = Positions | Chosen

/** One entry for each menu. Of a path both hold one position a level, null where nothing is chosen. */
export interface FilterReport {
  index: Value[][]
  value: Value[][]
}

export const isTree = ({ type }: FilterMenu) => type === 'hierarchy' || type === 'manyHierarchy'
export const isLeaf = (node?: FilterNode) => !node?.submenu?.length

const depth = (nodes: FilterNode[] = []): number =>
  nodes.length && 1 + Math.max(...nodes.map(({ submenu }) => depth(submenu)))

/** The entries that a path names, as far as the tree has them. */
function along(nodes: FilterNode[] = [], [position, ...below]: Positions = []): FilterNode[] {
  const node = nodes[position ?? -1]
  return node ? [node, ...along(node.submenu, below)] : []
}

export const asChosen = (given: GivenChoice) => (Array.isArray(given[0]) ? given : [given]) as Chosen

/** A choice stands as long as the entries keep their form; those that arrive late may change it. */
export function standing(menu: FilterMenu, chosen: Chosen = []): Chosen {
  const { submenu } = menu
  if (!isTree(menu)) return chosen.length === submenu.length ? chosen : submenu.map(() => [])
  const levels = depth(submenu)
  return chosen.filter((path) => path.length === levels)
}

/**
 * What a tap on a tree's entry chooses, and whether that ends the choice. Only leaves below the first level can be
 * picked together: any other entry stands alone.
 */
export function pick({ type, submenu }: FilterMenu, chosen: Chosen, tapped: number[]): [Chosen, boolean] {
  const path = Array.from({ length: depth(submenu) }, (_, level) => tapped[level] ?? null)
  const many = type === 'manyHierarchy' && tapped.length > 1 && isLeaf(along(submenu, tapped).at(-1))
  if (!many) return [[path], true]
  const others = chosen.filter((other) => String(other) !== String(path))
  return [others.length < chosen.length ? others : [...chosen, path], false]
}

const firstLabels = 8

/**
 * The labels under a second-level entry, each with its path: its third level, or the fourth where there is one.
 * Of a long list the first ones and "更多", which has no path, until `whole`.
 */
export function labelsBelow({ submenu = [] }: FilterNode, above: number[], whole: boolean) {
  const cut = !whole && submenu.length > firstLabels + 1
  const labels: { name: string; path?: number[] }[] = submenu
    .slice(0, cut ? firstLabels : undefined)
    .flatMap(({ name, submenu = [] }, i) => {
      const path = [...above, i]
      if (!submenu.length) return { name, path }
      return submenu.map((below, j) => ({ name: `${name}/${below.name}`, path: [...path, j] }))
    })
  return cut ? [...labels, { name: '更多' }] : labels
}

/** A tap on a label: a second one takes the choice back. */
export const tick = ({ type }: FilterMenu, chosen: Chosen, group: number, label: number): Chosen =>
  chosen.map((labels, i) => {
    if (i !== group) return labels
    if (labels.includes(label)) return labels.filter((other) => other !== label)
    return type === 'radio' ? [label] : [...labels, label]
  })

const valueOf = (node?: FilterNode): Value => node?.value ?? null

function reportTree({ type, submenu }: FilterMenu, chosen: Chosen) {
  if (type === 'manyHierarchy') {
    const paths = [...chosen].sort(([a], [b]) => a! - b!).map((path) => along(submenu, path).map(valueOf))
    return { index: paths, value: paths }
  }
  const index = chosen[0] ?? Array<null>(depth(submenu)).fill(null)
  const entries = along(submenu, index)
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

/** What a path comes down to: of a province and its city the city. */
export const deepest = (path: Value[] = []): Value => path.findLast((value) => value !== null)

/** A chosen path as the service takes it: "5,501", and the empty text for no choice. */
export const pathText = (path: Value[] = []) => path.filter((value) => value !== null).join(',')

/** A tree's menu is called after its choice, down to the third level. */
export function titleOf(menu: FilterMenu, chosen: Chosen, followChoice = true) {
  const { name, type, submenu } = menu
  const entry = along(submenu, followChoice && isTree(menu) ? chosen.at(-1)?.slice(0, 3) : []).at(-1)
  const unnamed = { filter: '筛选', radio: submenu[0]?.name, hierarchy: '', manyHierarchy: '' }
  return (entry?.name || name || unnamed[type] || '').slice(0, 6)
}

/** A dictionary entry, a region or a category, as the service sends them. */
export interface ServiceNode {
  dictKey?: string
  dictValue?: string
  code?: string
  cityName?: string
  id?: string
  name?: string
  children?: ServiceNode[] | null
}
export interface NodeOptions {
  /** The name of a first entry that stands for no choice. */
  all?: string
  /** The fields that hold name and value, where they are not the usual ones. */
  name?: 'dictKey'
  value?: 'dictValue'
}

/** Makes a menu's entries of a tree of the service. */
export function filterNodes(tree?: ServiceNode[] | null, { all, ...fields }: NodeOptions = {}): FilterNode[] {
  const nodes = rowsOf(tree).map((node) => ({
    name: (fields.name ? node[fields.name] : (node.dictValue ?? node.cityName ?? node.name)) ?? '',
    value: fields.value ? node[fields.value] : (node.dictKey ?? node.code ?? node.id),
    submenu: filterNodes(node.children, fields),
  }))
  return all ? [{ name: all, value: null, submenu: [] }, ...nodes] : nodes
}
