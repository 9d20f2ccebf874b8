export interface Answer {
  status: number
  text: string
  /** The server's time. Other sites may hide it. */
  date?: string | null
}
export interface RequestOptions {
  method?: 'GET' | 'POST'
  headers?: Record<string, string>
  body?: string
}
export interface TransferOptions {
  headers?: Record<string, string>
  /** `part` goes from 0 to 1, the others are bytes. All but `done` are 0 when the size is unknown. */
  onProgress?: (part: number, done: number, total: number) => void
  /** Cancels the transfer. */
  signal?: AbortSignal
}
export interface UploadOptions extends TransferOptions {
  /** Other form fields. */
  fields?: Record<string, string>
}
