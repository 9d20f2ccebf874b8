// Runs all checkers in parallel and prints what each of them finds.
import { exec } from 'node:child_process'

const tools = [
  'node scripts/browserTypes.ts && node scripts/pageQueries.ts && vue-tsc --build',
  // Only loads the stand-in service, and fails if an import lacks the ".ts" that Node needs.
  'node service/standIn.ts',
  'oxlint',
  'node scripts/promises.ts',
  'eslint .',
  'vitest run src/styles',
  'prettier --check .',
  'knip',
]
const check = (tool: string) =>
  new Promise<boolean>((resolve) =>
    exec(tool, { maxBuffer: Infinity }, (error, ...output) => {
      console.log(error ? `\n✗ ${tool}\n${output.join('')}` : `✓ ${tool}`)
      resolve(!error)
    }),
  )
const passed = await Promise.all(tools.map(check))
if (passed.includes(false)) process.exitCode = 1
