import text from './texts/policy.txt?raw'

/** The text with its table of contents. `without` leaves out one chapter. */
export function policy(without?: string) {
  const [head = '', ...chapters] = text.split(/^(?=# )/m)
  const included = chapters.filter((chapter) => !without || !chapter.startsWith(`# ${without}`))
  const titles = included.map((chapter) => chapter.slice(2, chapter.indexOf('\n')))
  return [head.replace('{{chapters}}', titles.map((title, i) => `${i + 1}. ${title}`).join('\n')), ...included].join('')
}
