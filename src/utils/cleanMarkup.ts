import purify from 'dompurify'
import { isWebAddress } from '@/platform/browser'

const tags =
  'a abbr audio b blockquote br caption center code col colgroup dd del div dl dt em figcaption figure font h1 h2 h3 h4 h5 h6 hr i img ins li mark ol p pre s section small source span strike strong sub sup table tbody td tfoot th thead tr u ul video'
const attributes =
  'align alt color colspan controls height href poster reversed rowspan span src start style title type width'
/** Says something to the reader and moves nothing: no `position`, no size. */
const styles = 'background-color color font-style font-weight text-align text-decoration-line vertical-align'.split(' ')

// Classes and ids are the app's own: markup could dress up as its buttons and dialogs.
const allowed = {
  ALLOWED_TAGS: tags.split(' '),
  ALLOWED_ATTR: attributes.split(' '),
  ALLOW_ARIA_ATTR: false,
  ALLOW_DATA_ATTR: false,
  ALLOWED_URI_REGEXP: /^(?:https?:|[^a-z]|[a-z+.-]+(?:[^a-z+.\-:]|$))/i,
}

/**
 * A video that an article embeds is another site's page: it comes over https, keeps to its frame, and gets nothing of
 * the app. A page from the app's own address would share the app's storage.
 */
function shutIn(frame: Element) {
  const url = frame.getAttribute('src')?.replace(/^(https?:)?\/\//i, 'https://') ?? ''
  if (!url.startsWith('https://') || !isWebAddress(url) || new URL(url).origin === location.origin)
    return frame.remove()
  frame.setAttribute('src', url)
  frame.setAttribute('sandbox', 'allow-scripts allow-same-origin')
  frame.setAttribute('title', '视频')
  frame.setAttribute('loading', 'lazy')
}

const cleaner = purify(window)
cleaner.addHook('afterSanitizeAttributes', (element) => {
  if (element.hasAttribute('style')) {
    const { style } = element as HTMLElement
    const others = [...style].filter((name) => !styles.includes(name))
    for (const name of others) style.removeProperty(name)
  }
  if (element.matches('img')) element.setAttribute('loading', 'lazy')
  if (element.matches('iframe')) shutIn(element)
  if (element.matches('audio, video')) element.setAttribute('controls', '')
})

/** A "<" that people typed for "less than" would take what follows for a tag, and hide it. */
const lessThan = /<(?!\/?[a-z](?:"[^"]*"|'[^']*'|[^"'<>])*>|[!?])/gi

/** News are pasted from other sites: their spaces, and the bars at the ends of their lines, mean nothing here. */
export const tidyNews = (html?: string | null) =>
  html
    ?.replace(/&nbsp;/gi, '')
    .replace(/[ |]+(?=\n)/g, '')
    .replace(/\n[\s|]*\r/g, '\n')

/** What is left of foreign markup can be read and looked at, and does nothing. Only articles may embed `videos`. */
export const cleanMarkup = (html: string, videos = false) =>
  cleaner.sanitize(html.replace(lessThan, '&lt;'), { ...allowed, ADD_TAGS: videos ? ['iframe'] : [] })
