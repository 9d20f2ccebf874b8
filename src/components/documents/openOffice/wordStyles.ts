/** The pictures of a file are data; other addresses would tell its author who opened it. */
const asksOthers = /(src|image\S*)\(|url\((?!["']?data:)/i

/** Takes from a style what the browser would fetch. */
function keepSilent(style: CSSStyleDeclaration) {
  const asking = [...style].filter((name) => {
    const value = style.getPropertyValue(name)
    // A variable stands as it was written: letters can hide behind a backslash there.
    return asksOthers.test(value) || (name.startsWith('--') && value.includes('\\'))
  })
  for (const name of asking) style.removeProperty(name)
}

/** The styles of a Word file as the browser reads them: plain rules alone. They are read in a page that fetches nothing. */
function plainRules(text: string) {
  const style = document.implementation.createHTMLDocument().head.appendChild(document.createElement('style'))
  style.textContent = text
  return Array.from(style.sheet!.cssRules, (rule) => {
    if (!(rule instanceof CSSStyleRule)) return ''
    keepSilent(rule.style)
    return `${rule.selectorText} { ${rule.style.cssText} }`
  }).join('\n')
}

/** What a file says of its looks is anybody's word, and its colours can hold whole rules. */
export function checkStyles(content: HTMLElement) {
  for (const sheet of content.querySelectorAll('style')) sheet.textContent = plainRules(sheet.textContent)
  for (const element of content.querySelectorAll<HTMLElement>('[style]')) keepSilent(element.style)
}
