import type { Attachment } from '@/api/projectCenter'
import type { OrderFile } from '@/api/projectOrders'
import type { UploadedFile } from '@/api/types'
import { fromJson, rowsOf } from '@/utils/request'

/** Reads the files of an order, a need or a bid from their JSON. */
export const filesOf = (text?: string): (Attachment & UploadedFile)[] =>
  rowsOf(fromJson<OrderFile[]>(text)).flatMap((file) => {
    const link = file.url || file.link
    const name = file.name || file.originalName || '附件'
    return link ? [{ ...file, name, originalName: name, link, url: link }] : []
  })

/** Writes the JSON for `filesOf`. */
export const filesText = (files: UploadedFile[]) =>
  files.length ? JSON.stringify(files.map((file) => ({ ...file, name: file.originalName }))) : ''

/** With two letters, "contract.pdf" becomes "co....pdf", but "a.pdf" stays. */
export const shortenName = (letters: number) => (name: string) => {
  const end = name.includes('.') ? name.lastIndexOf('.') : name.length
  return end <= letters ? name : `${name.slice(0, letters)}...${name.slice(end)}`
}
