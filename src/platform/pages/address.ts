export type Query = Record<string, string>

/** The query of the page at this path, as the page declares it. Optional fields may be left out. */
export type Sent<Path extends keyof PageQueries> = {
  [Field in keyof PageQueries[Path]]: string | number | boolean | undefined
}
export type SentTo<Path extends PagePath> = Path extends keyof PageQueries
  ? object extends Sent<Path>
    ? [query?: Sent<Path>]
    : [query: Sent<Path>]
  : []

/** The part after `Folder/` in the paths of its pages. */
export type PageIn<Folder extends string, Path = PagePath> = Path extends `${Folder}/${infer Page}` ? Page : never
/** For addresses in the service's records, which the compiler can't check. */
export const asAddress = (text: string) => text as PagePath

export const addressOf = (path: string, query: object) => {
  const text = new URLSearchParams(query as Query).toString()
  return `#/${path}${text && `?${text}`}`
}

export function parse(address: string, sent: object = {}): { path: string; query: Query } {
  const [path = '', text = ''] = address.replace(/^[#/]+/, '').split(/\?(.*)/s)
  const query = Object.fromEntries(new URLSearchParams(text))
  for (const [name, value] of Object.entries(sent)) if (value !== undefined) query[name] = String(value)
  return { path, query }
}
