import type { ArticleVO } from '@/api/content'
import { open } from '@/platform/pages'

/** Articles with a video have a page of their own. */
export const openArticle = (
  centre: 'financialCenter' | 'legalCenter',
  { id, videoUrl }: Pick<ArticleVO, 'id' | 'videoUrl'>,
) => open(`pages/${centre}/financialEncyclopedia/${videoUrl ? 'encyclopediaVideo' : 'encyclopediaImageText'}`, { id })
