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

const rule = '--type-aware -A all -D typescript/no-floating-promises'
const { status } = spawnSync(`oxlint --no-ignore ${rule} src service scripts tests ${folder}`, {
  shell: true,
  stdio: 'inherit',
})
process.exitCode = status ?? 1
