// Writes the DOM types for the oldest supported phones: what one of them lacks may be undefined, so that TypeScript
// makes every page check for it first. `libReplacement` in tsconfig.json puts them in place of TypeScript's own.
import bcd, { type CompatStatement } from '@mdn/browser-compat-data' with { type: 'json' }
import { mkdirSync, readFileSync, writeFileSync } from 'node:fs'
import ts from 'typescript'
import { isUnsupported } from './isUnsupported.ts'

/** Added by src/olderPhones.ts. */
const polyfilled = [
  'AbortSignal.throwIfAborted',
  'AbortSignal.timeout',
  'Element.checkVisibility',
  'HTMLElement.inert',
  'URLSearchParams.size',
]
const text = readFileSync('node_modules/typescript/lib/lib.dom.d.ts', 'utf8')
const { statements } = ts.createSourceFile('lib.dom.d.ts', text, ts.ScriptTarget.Latest, true)

/** By the name of a mixin, the interfaces that extend it. */
const users: Record<string, string[]> = {}
for (const node of statements.filter(ts.isInterfaceDeclaration))
  for (const { expression } of node.heritageClauses?.flatMap(({ types }) => [...types]) ?? [])
    (users[expression.getText()] ??= []).push(node.name.text)

/** A member's compatibility data; globals belong to `Window`. */
function compatOf(owner: string, member: string): CompatStatement[] {
  const place = owner === 'Window' ? { ...bcd.api.Window, ...bcd.api } : bcd.api[owner]
  const own = place?.[member] ?? place?.[`${member}_static`]
  if (own?.__compat) return [own.__compat]
  return place ? [] : (users[owner] ?? []).flatMap((user) => compatOf(user, member))
}
function mayBeMissing(owner: string, member: string) {
  const all = compatOf(owner, member)
  return all.length > 0 && all.every(isUnsupported) && !polyfilled.includes(`${owner}.${member}`)
}

const additions: [place: number, text: string][] = []
function markMembers(owner: string, members: ts.NodeArray<ts.TypeElement>) {
  for (const member of members)
    if ((ts.isMethodSignature(member) || ts.isPropertySignature(member)) && !member.questionToken)
      if (mayBeMissing(owner, member.name.getText())) additions.push([member.name.end, '?'])
}
for (const node of statements)
  if (ts.isInterfaceDeclaration(node)) markMembers(node.name.text, node.members)
  else if (ts.isFunctionDeclaration(node) && mayBeMissing('Window', node.name!.text))
    // If it were just removed, the types of Node would declare `structuredClone` again.
    additions.push([node.getStart(), `declare var ${node.name!.text}: Window['${node.name!.text}'] // `])
  else if (ts.isVariableStatement(node))
    for (const { name, type } of node.declarationList.declarations) {
      if (mayBeMissing('Window', name.getText())) additions.push([type!.pos, ' undefined |'])
      if (ts.isTypeLiteralNode(type!)) markMembers(name.getText(), type.members)
    }

const folder = 'node_modules/@typescript/lib-dom'
mkdirSync(folder, { recursive: true })
const places = [0, ...additions.map(([place]) => place)]
const pieces = places.map((place, i) => (additions[i - 1]?.[1] ?? '') + text.slice(place, places[i + 1]))
writeFileSync(`${folder}/index.d.ts`, pieces.join(''))
