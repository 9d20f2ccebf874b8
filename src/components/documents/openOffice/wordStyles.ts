/**
 * A document must not load anything, because that would tell its author who opened it. Its styles may consist of plain
 * words, texts in quotes, embedded pictures and these functions. An escape outside of quotes could spell another one.
 */
const harmless =
  /^(?:(?:calc|counter|rect|rgba?|rotate|scale|var)\(|url\("?data:[^"'()\\]*"?\)|"(?:[^"\\]|\\.)*"|'(?:[^'\\]|\\.)*'|\/(?!\*)|[^"'(/\\])*$/is
/** Shapes have colours, lengths and embedded pictures. */
const harmlessInShapes = /^(?:data:.*|[\w\s#%.,[\]+-]*)$/is

function cleanStyle(style: CSSStyleDeclaration) {
  const unsafe = [...style].filter((name) => !harmless.test(style.getPropertyValue(name)))
  for (const name of unsafe) style.removeProperty(name)
  // Only the whole text shows shorthands with variables.
  if (!harmless.test(style.cssText)) style.cssText = ''
}

/** Keeps only plain rules, as the browser parses them. A separate document parses them without loading anything. */
function safeRules(text: string) {
  const style = document.implementation.createHTMLDocument().head.appendChild(document.createElement('style'))
  style.textContent = text
  return Array.from(style.sheet!.cssRules, (rule) => {
    if (!(rule instanceof CSSStyleRule)) return ''
    cleanStyle(rule.style)
    return `${rule.selectorText} { ${rule.style.cssText} }`
  }).join('\n')
}

/** Removes styles that could harm the user. Even the colours of a Word file can contain CSS rules. */
export function cleanStyles(content: HTMLElement) {
  for (const sheet of content.querySelectorAll('style')) sheet.textContent = safeRules(sheet.textContent)
  for (const element of content.querySelectorAll<HTMLElement>('[style]')) cleanStyle(element.style)
  for (const element of content.querySelectorAll('svg, svg *')) {
    // Shapes can contain paragraphs.
    if (!(element instanceof SVGElement)) continue
    const unsafe = [...element.attributes].filter(
      ({ name, value }) => name !== 'style' && !harmlessInShapes.test(value),
    )
    for (const { name } of unsafe) element.removeAttribute(name)
  }
}
