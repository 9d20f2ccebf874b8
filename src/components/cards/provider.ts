import type { UploadedFile } from '@/api/types'
import { fromJson } from '@/utils/request'

/** The link of an uploaded file, which records store as JSON. */
export const linkOf = (file?: string | null) => fromJson<UploadedFile>(file)?.link

/** What a provider is good at, at most `limit` entries. */
export const specialties = (goodat?: string | null, limit?: number) =>
  (goodat ?? '').split(',').slice(0, limit).filter(Boolean)
