import { path } from '../../../src/api/path.ts'
import type { PageVO } from '../../../src/api/types.ts'
import { get, page } from '../../kit.ts'

interface Example {
  id: string
  title: string
  note: string
}
const crafts = ['钢筋工', '木工', '焊工', '测量员', '塔吊司机', '架子工', '水电工']
const rows = (length: number) =>
  Array.from({ length }, (_, i) => ({
    id: String(i + 1),
    title: `${crafts[i % crafts.length]} ${i + 1} 号`,
    note: `贵阳市观山湖区 ${(i % 40) + 1} 号工地 · ${i % 19} 年工龄`,
  }))

/** Rows for the examples page and the bench: `total` of them, filtered by `word`. */
get(path<PageVO<Example>>('/api/examples/rows'), ({ input }) =>
  page(
    rows(Number(input.total ?? 37)).filter(({ title }) => title.includes(input.word ?? '')),
    input,
  ),
)
