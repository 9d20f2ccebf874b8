import type { Attachment } from '@/api/projectCenter'
import type { OrderFile } from '@/api/projectOrders'
import type { UploadedFile } from '@/api/types'
import { secureLink } from '@/utils/links'
import { fromJson, rowsOf } from '@/utils/request'

/** The files of an order, a need or a bid, out of their JSON text: to be opened, and to be kept by a form. */
export const filesOf = (text?: string): (Attachment & UploadedFile)[] =>
  rowsOf(fromJson<OrderFile[]>(text)).flatMap((file) => {
    const link = file.url || file.link
    const name = file.name || file.originalName || '附件'
    return link ? [{ ...file, name, originalName: name, link, url: secureLink(link) }] : []
  })

/** The same the other way round; no files are an empty text. */
export const filesText = (files: UploadedFile[]) =>
  files.length ? JSON.stringify(files.map((file) => ({ ...file, name: file.originalName }))) : ''

/** How a list shows names of files: with two letters "contract.pdf" is "co....pdf" */
export const shortName = (letters: number) => (name: string) =>
  `${name.slice(0, letters)}...${name.slice(Math.max(0, name.lastIndexOf('.')))}`
