import purify from 'dompurify'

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

const cleaner = purify(window)
cleaner.addHook('afterSanitizeAttributes', (element) => {
  if (element.hasAttribute('style')) {
    const { style } = element as HTMLElement
    const others = [...style].filter((name) => !styles.includes(name))
    for (const name of others) style.removeProperty(name)
  }
  if (element.matches('img')) element.setAttribute('loading', 'lazy')
  if (element.matches('audio, video')) element.setAttribute('controls', '')
})

/** A "<" that people typed for "less than" would take what follows for a tag, and hide it. */
const lessThan = /<(?!\/?[a-z](?:"[^"]*"|'[^']*'|[^"'<>])*>|[!?])/gi

/** What is left of foreign markup can be read and looked at, and does nothing. */
export const cleanMarkup = (html: string) => cleaner.sanitize(html.replace(lessThan, '&lt;'), allowed)
