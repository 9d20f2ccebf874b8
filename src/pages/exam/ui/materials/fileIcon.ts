import { matchType } from '@/utils/tool'

/** There is no icon for images. */
export function fileIcon(url?: string) {
  const kind = matchType(url) || 'other'
  return `/static/exam/library/file_${kind === 'image' ? 'other' : kind}.png`
}
