export type Query = Record<string, string>
export type SentQuery = Record<string, string | number | boolean | undefined>

/** A path of the app's page table, with or without fixed values. */
export type Address = PagePath | `${PagePath}?${string}`
/** What follows `Folder/` in the paths of its pages. */
export type PageIn<Folder extends string, Path = PagePath> = Path extends `${Folder}/${infer Page}` ? Page : never
/** An address from a record of the service, which nobody can check before it is opened. */
export const asAddress = (text: string) => text as Address

export const addressOf = (path: string, query: Query) => {
  const text = new URLSearchParams(query).toString()
  return `#/${path}${text && `?${text}`}`
}

export function parse(to: string, sent: SentQuery = {}): { path: string; query: Query } {
  const [path = '', text = ''] = to.replace(/^[#/]+/, '').split(/\?(.*)/s)
  const query = Object.fromEntries(new URLSearchParams(text))
  for (const [name, value] of Object.entries(sent)) if (value !== undefined) query[name] = String(value)
  return { path, query }
}
