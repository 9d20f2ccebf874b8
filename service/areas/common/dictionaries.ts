import { $api } from '../../../src/api/global.ts'
import type { DictTreeVO } from '../../../src/api/types.ts'
import { get, seedText, type Call } from '../../kit.ts'

/**
 * A line lists entries of one level as `key=label@remark`. Their children follow after "：" or on indented
 * lines. An entry without a key gets its parent's key and its own number.
 */
function entries(text: string, parent = ''): DictTreeVO[] {
  const nodes: DictTreeVO[] = []
  for (const block of text ? text.split(/\n(?! )/) : []) {
    const [, names = '', below = ''] = block.match(/^([^：\n]+)(?:：|\n {2})?(.*)$/s) ?? []
    for (const name of names.split(' ')) {
      const own = parent + String(nodes.length + 1).padStart(parent ? 2 : 1, '0')
      const [, dictKey = own, dictValue = '', remark] = name.match(/^(?:([^=]+)=)?([^@]+)(?:@(.+))?$/) ?? []
      nodes.push({ dictKey, dictValue, remark, children: entries(below.replaceAll('\n  ', '\n'), dictKey) })
    }
  }
  return nodes
}

const pathsOf = (nodes: DictTreeVO[], above: DictTreeVO[] = []): DictTreeVO[][] =>
  nodes.flatMap((node) => [[...above, node], ...pathsOf(node.children ?? [], [...above, node])])

const dictionaries = new Map(
  seedText('dictionaries')
    .split('\n\n')
    .map((text) => {
      const [code = ''] = text.split('\n', 1)
      const tree = entries(text.slice(code.length + 1))
      return [code, { tree, paths: pathsOf(tree) }]
    }),
)

export const dictTree = (code: string) => dictionaries.get(code)?.tree ?? []
/** The paths from the top to every entry. */
export const dictPaths = (code: string) => dictionaries.get(code)?.paths ?? []

/** The labels of comma-separated keys: `dictLabels('jobs_class', 'sub_jobs_EN06,sub_jobs_EN0601', '/')`. */
export function dictLabels(code: string, keys: unknown = '', separator = ',') {
  const nodes = dictPaths(code).map((path) => path.at(-1))
  const labels = String(keys)
    .split(',')
    .map((key) => nodes.find((node) => node?.dictKey === key)?.dictValue)
  return labels.filter(Boolean).join(separator)
}

/** The keys from the top down to a label, as records store them: `dictKeys('jobs_class', '钢筋工')`. */
export const dictKeys = (code: string, label: string) =>
  dictPaths(code)
    .find((path) => path.at(-1)?.dictValue === label)
    ?.map(({ dictKey }) => dictKey)
    .join(',')

/** The path whose last labels, joined, are this text: `dictPath('EnterpriseQualification', '建筑工程一级')`. */
export const dictPath = (code: string, labels: string) =>
  labels
    ? dictPaths(code).find((path) =>
        path
          .map(({ dictValue }) => dictValue)
          .join('')
          .endsWith(labels),
      )
    : undefined

const dictionary = ({ input }: Call) => dictTree(input.code)
get($api.dictionaryTree, dictionary)
get($api.dictTree, dictionary)
