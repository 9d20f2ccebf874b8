import type { ArticleVO } from '@/api/content'
import { openOutside } from '@/platform/browser'
import { open } from '@/platform/pages'

/** Some news are pages of other sites. */
export const openNews = ({ id, showStatus, sourceUrl = '' }: ArticleVO) =>
  showStatus === 2 ? openOutside(sourceUrl) : open('pages/InformationCentre/details/details', { id })
