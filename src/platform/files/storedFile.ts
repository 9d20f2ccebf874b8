export interface StoredFile {
  name: string
  path: string
  /** In bytes. */
  size: number
}
