// @vitest-environment node
import { spawnSync } from 'node:child_process'
import { mkdirSync, mkdtempSync, readFileSync, rmSync, writeFileSync } from 'node:fs'
import { tmpdir } from 'node:os'
import { join } from 'node:path'
import { expect, test } from 'vitest'

const pages = {
  type: 'export type Query = { id: string }',
  interface: 'export interface Query {\n  id: string\n}',
  imported: "export type { Query } from './ui/company'",
  renamed: "export type {\n  Row,\n  CompanyQuery as Query,\n} from './ui/company'",
  another: 'export type QueryRow = { id: string }',
  private: 'interface Query {}',
}

test('pages can export the type of their parameters in any form', () => {
  const cwd = mkdtempSync(join(tmpdir(), 'queries-'))
  mkdirSync(join(cwd, 'src/pages'), { recursive: true })
  for (const [name, script] of Object.entries(pages))
    writeFileSync(join(cwd, `src/pages/${name}.vue`), `<script setup lang="ts">\n${script}\n</script>`)
  spawnSync(process.execPath, [join(import.meta.dirname, 'pageQueries.ts')], { cwd })
  const list = readFileSync(join(cwd, 'src/pageQueries.d.ts'), 'utf8')
  rmSync(cwd, { recursive: true })
  expect(list.match(/(?<='pages\/)\w+/g)).toEqual(['imported', 'interface', 'renamed', 'type'])
})
