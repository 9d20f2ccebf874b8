import { describe, expect, test } from 'vitest'
import { filterNodes, labelsBelow, pickEntry, report, titleOf, toggleLabel, validChoice } from './filterMenus'
import type { Chosen, FilterMenu, FilterNode } from './filterMenus'

const names = (text: string): FilterNode[] => text.split(' ').map((name) => ({ name, value: name.toLowerCase() }))
const all = { name: '全部', value: null }
const tree: FilterNode[] = [
  all,
  { name: 'A', value: 'a', submenu: names('A1 A2') },
  { name: 'B', value: 'b', submenu: [{ name: 'B1', value: 'b1', submenu: names('B11 B12') }, { name: 'B2' }] },
]
const groups: FilterNode[] = [
  { name: '地区', submenu: [all, ...names('X Y Z')] },
  { name: '年限', submenu: names('P Q') },
]
const menu = (type: FilterMenu['type'], submenu: FilterNode[], name = '菜单'): FilterMenu => ({ name, type, submenu })

test.each<[string, FilterMenu, Chosen, unknown, unknown]>([
  ['no choice', menu('hierarchy', tree), [], [null, null, null], [null, null, null]],
  ['an entry without value', menu('hierarchy', tree), [[0, null, null]], [0, null, null], [null, null, null]],
  ['a path', menu('hierarchy', tree), [[2, 0, 1]], [2, 0, 1], ['b', 'b1', 'b12']],
  ['an entry that no longer exists', menu('hierarchy', tree), [[1, 7, null]], [1, 7, null], ['a', null, null]],
  ['entries not loaded yet', menu('hierarchy', []), [], [], []],
  ['labels in the menu’s order', menu('filter', groups), [[3, 1, 2], []], [[1, 2, 3], []], [['x', 'y', 'z'], []]],
  ['one label a group', menu('radio', groups), [[2], [1]], [[2], [1]], [['y'], ['q']]],
  ['labels without value, removed or deselected', menu('radio', groups), [[0], [null]], [[], []], [[], []]],
  [
    'several paths, sorted by the first level',
    menu('manyHierarchy', tree),
    [
      [2, 0, 0],
      [1, 1, null],
      [1, 0, null],
    ],
    [
      ['a', 'a2'],
      ['a', 'a1'],
      ['b', 'b1', 'b11'],
    ],
    [
      ['a', 'a2'],
      ['a', 'a1'],
      ['b', 'b1', 'b11'],
    ],
  ],
])('reports %s', (_, menu, chosen, index, value) =>
  expect(report([menu], [chosen])).toEqual({ index: [index], value: [value] }),
)

describe('a choice', () => {
  test.each<[string, FilterMenu, Chosen, Chosen]>([
    ['is kept if the tree is as deep as before', menu('hierarchy', tree), [[1, 1, null]], [[1, 1, null]]],
    ['is dropped if the tree got deeper', menu('hierarchy', tree), [[0]], []],
    ['is kept for the same number of groups', menu('radio', groups), [[1], []], [[1], []]],
    ['is dropped for another number of groups', menu('radio', groups), [[1]], [[], []]],
  ])('%s', (_, menu, chosen, valid) => expect(validChoice(menu, chosen)).toEqual(valid))

  test('in a tree is one entry or several leaves', () => {
    expect(pickEntry(menu('hierarchy', tree), [[1, 0, null]], [2, 0])).toEqual([[[2, 0, null]], true])
    const many = menu('manyHierarchy', tree)
    const two = [
      [1, 0, null],
      [2, 0, 1],
    ]
    expect(pickEntry(many, [[1, 0, null]], [2, 0, 1])).toEqual([two, false])
    expect(pickEntry(many, two, [1, 0])).toEqual([[[2, 0, 1]], false])
    expect(pickEntry(many, two, [0])).toEqual([[[0, null, null]], true])
  })

  test('of a label is undone by a second tap', () => {
    expect(toggleLabel(menu('radio', groups), [[1], [0]], 0, 2)).toEqual([[2], [0]])
    expect(toggleLabel(menu('radio', groups), [[1], [0]], 0, 1)).toEqual([[], [0]])
    expect(toggleLabel(menu('filter', groups), [[1], []], 0, 2)).toEqual([[1, 2], []])
  })
})

test.each<[string, FilterMenu, Chosen, boolean?]>([
  ['菜单', menu('hierarchy', tree), []],
  ['全部', menu('hierarchy', tree), [[0, null, null]]],
  ['B12', menu('hierarchy', tree), [[2, 0, 1]]],
  ['菜单', menu('hierarchy', tree), [[2, 0, 1]], false],
  ['菜单', menu('radio', groups), [[1], []]],
  ['筛选', menu('filter', groups, ''), [[], []]],
  ['地区', menu('radio', groups, ''), [[], []]],
  ['一二三四五六', menu('hierarchy', [], '一二三四五六七'), []],
])('title %s', (title, menu, chosen, follow) => expect(titleOf(menu, chosen, follow)).toBe(title))

test.each([
  [8, false, 8],
  [9, false, 9],
  [12, false, 9],
  [12, true, 12],
])('of %i labels, expanded: %s, %i are shown', (length, isExpanded, shown) => {
  const submenu = Array.from({ length }, (_, i) => ({ name: String(i) }))
  const labels = labelsBelow({ name: '', submenu }, [1, 0], isExpanded)
  expect(labels).toHaveLength(shown)
  expect(labels.at(-1)!.name).toBe(shown < length ? '更多' : String(length - 1))
})

test('a label of the fourth level includes the name of the third', () => {
  expect(labelsBelow({ name: '', submenu: tree[2]!.submenu }, [4, 5], false)).toEqual([
    { name: 'B1/B11', path: [4, 5, 0, 0] },
    { name: 'B1/B12', path: [4, 5, 0, 1] },
    { name: 'B2', path: [4, 5, 1] },
  ])
})

test('converts dictionaries, regions and categories to menu entries', () => {
  const dictionary = [
    { dictKey: 'k', dictValue: '土建', children: [{ dictKey: 'k1', dictValue: '钢筋工', children: [] }] },
  ]
  expect(filterNodes(dictionary, { all: '全部' })).toEqual([
    { name: '全部', value: null, submenu: [] },
    { name: '土建', value: 'k', submenu: [{ name: '钢筋工', value: 'k1', submenu: [] }] },
  ])
  expect(filterNodes(dictionary, { name: 'dictKey', value: 'dictValue' })[0]!.submenu![0]).toMatchObject({
    name: 'k1',
    value: '钢筋工',
  })
  expect(filterNodes([{ id: '9', code: '520102', name: '南明区', cityName: '贵阳市', children: null }])).toEqual([
    { name: '南明区', value: '520102', submenu: [] },
  ])
  expect(filterNodes([{ id: '9', cityCode: '5201', cityName: '贵阳市' }])).toEqual([
    { name: '贵阳市', value: '5201', submenu: [] },
  ])
  expect(filterNodes([{ id: '7', name: '规范' }])).toEqual([{ name: '规范', value: '7', submenu: [] }])
})
