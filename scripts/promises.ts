// Finds promises without `await` or `void`. oxlint's type-aware rules don't read .vue files, and ESLint's take half a
// minute, so each component's script is first copied to a .ts file, with its line numbers kept.
import { spawnSync } from 'node:child_process'
import { globSync, mkdirSync, readFileSync, rmSync, writeFileSync } from 'node:fs'
import { dirname } from 'node:path'

const folder = 'node_modules/.vue-scripts'
rmSync(folder, { recursive: true, force: true })
for (const file of globSync('src/**/*.vue')) {
  const parts = readFileSync(file, 'utf8').split(/(?<=^<script.*>\n)|(?=^<\/script>)/m)
  const copy = `${folder}/${file}.ts`
  mkdirSync(dirname(copy), { recursive: true })
  writeFileSync(copy, parts.map((part, i) => (i % 2 ? part : part.replace(/./g, ''))).join(''))
}
const compilerOptions = { rootDirs: ['../../src', 'src'], paths: { '@/*': ['../../src/*', './src/*'] } }
const settings = { extends: '../../tsconfig.json', compilerOptions, include: ['src', '../../src/*.d.ts'] }
writeFileSync(`${folder}/tsconfig.json`, JSON.stringify(settings))

const rules = {
  'typescript/no-floating-promises': 'error',
  // A promise as a condition is always true.
  'typescript/no-misused-promises': ['error', { checksVoidReturn: false }],
}
writeFileSync(`${folder}/rules.json`, JSON.stringify({ categories: { correctness: 'off' }, rules }))

const options = `--no-ignore --type-aware -c ${folder}/rules.json`
const { status } = spawnSync(`oxlint ${options} src service scripts tests ${folder}`, {
  shell: true,
  stdio: 'inherit',
})
process.exitCode = status ?? 1
