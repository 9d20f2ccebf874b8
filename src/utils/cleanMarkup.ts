import purify from 'dompurify'
import { isWebAddress } from '@/platform/browser'

const tags =
  'a abbr audio b blockquote br caption center code col colgroup dd del div dl dt em figcaption figure font h1 h2 h3 h4 h5 h6 hr i img ins li mark ol p pre s section small source span strike strong sub sup table tbody td tfoot th thead tr u ul video'
const attributes =
  'align alt bgcolor color colspan controls height href poster reversed rowspan span src start style title type width'
/** No `position` or size: markup must not cover the app's own controls. */
const styles = 'background-color color font-style font-weight text-align text-decoration-line vertical-align'.split(' ')

const unseen = /^(initial|transparent|rgba\(.*, 0\))$/
const white = /^(white|rgb\(25\d, 25\d, 25\d\))$/

// No classes or ids: markup could imitate the app's buttons and dialogs.
const allowed = {
  ALLOWED_TAGS: tags.split(' '),
  ALLOWED_ATTR: attributes.split(' '),
  ALLOW_ARIA_ATTR: false,
  ALLOW_DATA_ATTR: false,
  ALLOWED_URI_REGEXP: /^(?:https?:|[^a-z]|[a-z+.-]+(?:[^a-z+.\-:]|$))/i,
}

/**
 * Embedded videos are pages of other sites: https only, in a sandbox that leaves them their own storage, which players
 * need. If they lead on to the app's own address, they don't get the app's: the site sends files in a sandbox without an
 * origin, and phones show no such page in a frame (scripts/phone.ts).
 */
function sandbox(frame: Element) {
  const url = frame.getAttribute('src')?.replace(/^(https?:)?\/\//i, 'https://') ?? ''
  if (!url.startsWith('https://') || !isWebAddress(url) || new URL(url).origin === location.origin)
    return frame.remove()
  frame.setAttribute('src', url)
  frame.setAttribute('sandbox', 'allow-scripts allow-same-origin')
  frame.setAttribute('allowfullscreen', '')
  frame.setAttribute('title', '视频')
  frame.setAttribute('loading', 'lazy')
}

const cleaner = purify(window)
cleaner.addHook('afterSanitizeAttributes', (element) => {
  if (element.matches('font[color]')) (element as HTMLElement).style.color ||= element.getAttribute('color')!
  if (element.hasAttribute('style')) {
    const { style } = element as HTMLElement
    const others = [...style].filter((name) => !styles.includes(name) || unseen.test(style.getPropertyValue(name)))
    for (const name of others) style.removeProperty(name)
    // White text that had its dark background from a picture or a class would be invisible.
    const ground = element.closest<HTMLElement>('[style*="background-color"], [bgcolor]')
    if (white.test(style.color) && (!ground || white.test(ground.style.backgroundColor))) {
      style.removeProperty('color')
      element.removeAttribute('color')
    }
  }
  if (element.matches('img')) {
    element.setAttribute('loading', 'lazy')
    // Copied news name pictures of sites that would show a warning instead.
    element.setAttribute('referrerpolicy', 'no-referrer')
  }
  if (element.matches('iframe')) sandbox(element)
  if (element.matches('audio, video')) element.setAttribute('controls', '')
})

/** A typed "<" that opens no tag. Unescaped, it would hide the text after it. */
const lessThan = /<(?!\/?[a-z](?:"[^"]*"|'[^']*'|[^"'<>])*>|[!?])/gi
/** Texts from an editor have some of these tags. In all others, "<BIM>" and "<li@qq.com>" are typed words. */
const markup = new RegExp(`</?(${tags.replaceAll(' ', '|')}|iframe)[\\s/>]`, 'i')
/** In a typed address. Browsers would show "&region=52" as "®ion=52". */
const parameter = /&(?=\w+=)/g

/**
 * Removes the spacing and "|" separators that news keep from the sites they were copied from. Each pattern takes a whole
 * run of them: looking for what follows from every sign of a long run would take seconds.
 */
export const tidyNews = (html?: string | null) =>
  html
    ?.replace(/&nbsp;/gi, '')
    .replace(/[ |]+(\n?)/g, (run, end: string) => end || run)
    .replace(/\n([\s|]*)/g, (_, run: string) => `\n${run.slice(run.lastIndexOf('\r') + 1)}`)

/** Makes markup of the service or of other users safe to show. Only articles may embed `videos`. */
export function cleanMarkup(html: string, videos = false) {
  const text = html.replace(markup.test(html) ? lessThan : /</g, '&lt;').replace(parameter, '&amp;')
  // Most texts in lists have no markup. The cleaner would first read its settings, which takes slow phones 5 ms.
  return text.includes('<') ? cleaner.sanitize(text, { ...allowed, ADD_TAGS: videos ? ['iframe'] : [] }) : text
}
