import type { UploadedFile } from '@/api/types'
import { fromJson } from '@/utils/request'

/** The address of a file that a record keeps as JSON text. */
export const linkOf = (file?: string | null) => fromJson<UploadedFile>(file)?.link

/** What a provider is good at; of long lists the first places, of which some may be empty. */
export const specialties = (goodat?: string | null, places?: number) =>
  (goodat ?? '').split(',').slice(0, places).filter(Boolean)
