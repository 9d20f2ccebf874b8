/** URLs that would tell the document's author who opened it. Embedded pictures are `data:` URLs. */
const externalUrl = /(src|image\S*)\(|url\((?!["']?data:)/i

function removeExternalUrls(style: CSSStyleDeclaration) {
  const unsafe = [...style].filter((name) => {
    const value = style.getPropertyValue(name)
    // Custom properties keep backslash escapes, which can hide a URL.
    return externalUrl.test(value) || (name.startsWith('--') && value.includes('\\'))
  })
  for (const name of unsafe) style.removeProperty(name)
}

/** Keeps only plain rules, as the browser parses them. A separate document parses them without loading anything. */
function safeRules(text: string) {
  const style = document.implementation.createHTMLDocument().head.appendChild(document.createElement('style'))
  style.textContent = text
  return Array.from(style.sheet!.cssRules, (rule) => {
    if (!(rule instanceof CSSStyleRule)) return ''
    removeExternalUrls(rule.style)
    return `${rule.selectorText} { ${rule.style.cssText} }`
  }).join('\n')
}

/** Removes styles that could harm the user. Even the colours of a Word file can contain CSS rules. */
export function cleanStyles(content: HTMLElement) {
  for (const sheet of content.querySelectorAll('style')) sheet.textContent = safeRules(sheet.textContent)
  for (const element of content.querySelectorAll<HTMLElement>('[style]')) removeExternalUrls(element.style)
}
