import type { UploadedFile } from '@/api/types'

/** The address of a file that a record keeps as JSON text. */
export function linkOf(file?: string | null): string | undefined {
  try {
    return (JSON.parse(file || 'null') as UploadedFile | null)?.link
  } catch {
    return undefined
  }
}

/** What a provider is good at; of long lists the first places, of which some may be empty. */
export const specialties = (goodat?: string | null, places?: number) =>
  (goodat ?? '').split(',').slice(0, places).filter(Boolean)
