// Writes a list of the pages that say what they take from their address: whoever opens one is held to it.
import { globSync, readFileSync, writeFileSync } from 'node:fs'

const takes = (file: string) => /^export type (Query|\{ Query \})/m.test(readFileSync(file, 'utf8'))
const lines = globSync('src/{examples,pages/**/*}.vue', { exclude: ['**/ui/**'] })
  .filter(takes)
  .map((file) => file.slice('src/'.length, -'.vue'.length))
  .map((path) => `  '${path}': import('./${path}.vue').Query\n`)
writeFileSync('src/pageQueries.d.ts', `interface PageQueries {\n${lines.sort().join('')}}\n`)
