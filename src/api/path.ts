/** A service path that knows the record it answers with, so that every call of it is typed. */
export type Path<T = unknown> = string & { readonly answers?: T }

export const path = <T>(url: string) => url as Path<T>

/** For a POST that has fields in its query: `withQuery(CompanyCenter.collectSubmit, { companyId })`. */
export const withQuery = <T>(url: Path<T>, fields: Record<string, string>) =>
  `${url}?${new URLSearchParams(fields)}` as Path<T>
