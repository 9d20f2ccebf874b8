// All checkers side by side; whatever each of them finds is told.
import { exec } from 'node:child_process'

const tools = [
  'node scripts/floorTypes.ts && node scripts/pageQueries.ts && vue-tsc --build',
  // Ends at once where it cannot start, as when an import lacks its ".ts".
  'node service/server.ts',
  'oxlint',
  'node scripts/promises.ts',
  'eslint .',
  'vitest run src/styles',
  'prettier --check .',
  'knip',
]
const check = (tool: string) =>
  new Promise<boolean>((settle) =>
    exec(tool, { maxBuffer: Infinity }, (fault, ...said) => {
      console.log(fault ? `\n✗ ${tool}\n${said.join('')}` : `✓ ${tool}`)
      settle(!fault)
    }),
  )
const held = await Promise.all(tools.map(check))
if (held.includes(false)) process.exitCode = 1
