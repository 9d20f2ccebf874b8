import text from './texts/policy.txt?raw'

/** The policy with its list of chapters; the service agreement has all but the one on leaving. */
export function policy(without?: string) {
  const [head = '', ...chapters] = text.split(/^(?=# )/m)
  const kept = chapters.filter((chapter) => !without || !chapter.startsWith(`# ${without}`))
  const titles = kept.map((chapter) => chapter.slice(2, chapter.indexOf('\n')))
  return [head.replace('{{chapters}}', titles.map((title, i) => `${i + 1}. ${title}`).join('\n')), ...kept].join('')
}
