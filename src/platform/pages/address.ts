export type Query = Record<string, string>
export type SentQuery = Record<string, string | number | boolean | undefined>

/** A path of the page table, with or without a fixed query. */
export type Address = PagePath | `${PagePath}?${string}`
/** The part after `Folder/` in the paths of its pages. */
export type PageIn<Folder extends string, Path = PagePath> = Path extends `${Folder}/${infer Page}` ? Page : never
/** For addresses in the service's records, which the compiler can't check. */
export const asAddress = (text: string) => text as Address

export const addressOf = (path: string, query: Query) => {
  const text = new URLSearchParams(query).toString()
  return `#/${path}${text && `?${text}`}`
}

export function parse(address: string, sent: SentQuery = {}): { path: string; query: Query } {
  const [path = '', text = ''] = address.replace(/^[#/]+/, '').split(/\?(.*)/s)
  const query = Object.fromEntries(new URLSearchParams(text))
  for (const [name, value] of Object.entries(sent)) if (value !== undefined) query[name] = String(value)
  return { path, query }
}
