// The pages of the table whose file does not stand yet: what is left to build.
import { existsSync } from 'node:fs'
import { pageTitles } from '../src/pages.ts'

const missing = Object.keys(pageTitles).filter((path) => !existsSync(`src/${path}.vue`))
for (const path of missing) console.log(path, pageTitles[path])
console.log(`${missing.length} of ${Object.keys(pageTitles).length} pages are left to build`)
