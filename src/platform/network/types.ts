export interface Answer {
  status: number
  text: string
  /** When it was sent, by the clock over there; a foreign site may keep it to itself. */
  date?: string | null
}
export interface Sent {
  method?: 'GET' | 'POST'
  headers?: Record<string, string>
  body?: string
}
export interface Transfer {
  headers?: Record<string, string>
  /** The part that was moved, from 0 to 1, and its bytes; a `total` of 0 is not known. */
  onProgress?: (part: number, moved: number, total: number) => void
  /** Ends it before it is done. */
  signal?: AbortSignal
}
export interface Upload extends Transfer {
  /** Further form fields beside the file. */
  fields?: Record<string, string>
}
