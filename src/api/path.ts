/** The path of an endpoint, together with the type of its response. */
export type Path<T = unknown> = string & { readonly answers?: T }

export const path = <T>(url: string) => url as Path<T>

/**
 * For a path that ends in an id. Ids may come from a link, where "../…" would lead to any other call with the reader's
 * session, so dots are removed.
 */
export const withId = <T>(url: Path<T>, id = '') => (url + encodeURIComponent(id).replaceAll('.', '')) as Path<T>

/** For POST requests with query parameters: `withQuery(CompanyCenter.collectSubmit, { companyId })`. */
export const withQuery = <T>(url: Path<T>, fields: Record<string, string>) =>
  `${url}?${new URLSearchParams(fields)}` as Path<T>

const plainName =
  /^(?![ +.·\p{M}])[\p{L}\p{M}\p{N}\p{Pd}\p{Ps}\p{Pe}\p{Pi}\p{Pf} !#&'+,.=@_~、，。：！～·×°℃№★㎎-㎥]+$/u

/** Servers read many spellings as a way up, such as "..;", "%252e%252e" or "a╱..". A plain path has none of them. */
export function isPlain(path: string) {
  try {
    return path
      .replace(/^\/|\/$/g, '')
      .split('/')
      .every((name) => plainName.test(decodeURIComponent(name)))
  } catch {
    return false
  }
}
