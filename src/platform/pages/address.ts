export type Query = Record<string, string>

/** What the page at a path takes, as it says itself. Whoever opens it names each field that it needs. */
export type Sent<Path extends keyof PageQueries> = {
  [Field in keyof PageQueries[Path]]: string | number | boolean | undefined
}
export type SentTo<Path extends PagePath> = Path extends keyof PageQueries
  ? object extends Sent<Path>
    ? [query?: Sent<Path>]
    : [query: Sent<Path>]
  : []

/** What follows `Folder/` in the paths of its pages. */
export type PageIn<Folder extends string, Path = PagePath> = Path extends `${Folder}/${infer Page}` ? Page : never
/** An address from a record of the service, which nobody can check before it is opened. */
export const asAddress = (text: string) => text as PagePath

export const addressOf = (path: string, query: object) => {
  const text = new URLSearchParams(query as Query).toString()
  return `#/${path}${text && `?${text}`}`
}

export function parse(to: string, sent: object = {}): { path: string; query: Query } {
  const [path = '', text = ''] = to.replace(/^[#/]+/, '').split(/\?(.*)/s)
  const query = Object.fromEntries(new URLSearchParams(text))
  for (const [name, value] of Object.entries(sent)) if (value !== undefined) query[name] = String(value)
  return { path, query }
}
