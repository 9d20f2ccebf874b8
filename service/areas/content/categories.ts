// The categories of articles and documents. A record is filed under a root and one of its children.
import { Content, contentRoots, type ClassifyVO } from '../../../src/api/content.ts'
import { get, seedId, seedText, table } from '../../kit.ts'

export type Root = keyof typeof contentRoots

const id = (root: Root, name: string) => seedId(`class ${root} ${name}`)
/** A record's `classifyId`: the ids of the root and of all names below it, joined by ",". */
export const filed = (root: Root, ...names: string[]) =>
  [contentRoots[root], ...names.map((name) => id(root, name))].join()

const lines: [root: Root, path: string[]][] = [
  ...table(seedText('library')).map(([top = '', below = '']): [Root, string[]] => ['library', [top, below]]),
  ...[...table(seedText('articles')), ...table(seedText('templates'))].map(([root, name = '']): [Root, string[]] => [
    root as Root,
    [name],
  ]),
]

/** The tree below a category. */
const below = (root: Root, path: string[] = []): ClassifyVO[] => {
  const names = lines
    .filter(([own, names]) => own === root && path.every((name, i) => names[i] === name))
    .flatMap(([, names]) => names[path.length] ?? [])
  return [...new Set(names)].map((name) => ({
    id: id(root, name),
    name,
    children: below(root, [...path, name]),
  }))
}

const trees = new Map(Object.entries(contentRoots).map(([root, id]) => [id, below(root as Root)]))
get(Content.categories, ({ input }) => trees.get(input.parentId) ?? [])
