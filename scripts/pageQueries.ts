// Lists the `Query` types that pages export, so that TypeScript checks what `open('pages/…', query)` hands over.
import { globSync, readFileSync, writeFileSync } from 'node:fs'

const exportsQuery = /^export (type|interface) (\{[^}]*)?\bQuery\b/m

export function listPageQueries() {
  const lines = globSync('src/{examples,pages/**/*}.vue', { exclude: ['**/ui/**'] })
    .filter((file) => exportsQuery.test(readFileSync(file, 'utf8')))
    .map((file) => file.slice('src/'.length, -'.vue'.length))
    .map((path) => `  '${path}': import('./${path}.vue').Query\n`)
  writeFileSync('src/pageQueries.d.ts', `interface PageQueries {\n${lines.sort().join('')}}\n`)
}
if (import.meta.main) listPageQueries()
