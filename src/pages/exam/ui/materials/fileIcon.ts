import { matchType } from '@/utils/tool'

/** The picture of a document's kind; there is none for images. */
export function fileIcon(url?: string) {
  const kind = matchType(url) || 'other'
  return `/static/exam/library/file_${kind === 'image' ? 'other' : kind}.png`
}
