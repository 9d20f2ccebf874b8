import type { ArticleVO } from '@/api/content'
import { open } from '@/platform/pages'
import { openWebsite } from '@/utils/links'

/** Some news are pages of other sites. */
export const openNews = ({ id, showStatus, sourceUrl }: ArticleVO) =>
  showStatus === 2 ? openWebsite(sourceUrl ?? '') : open('pages/InformationCentre/details/details', { id })
