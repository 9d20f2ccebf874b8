import type { ArticleVO } from '@/api/content'
import { open } from '@/platform/pages'

/** Both centres have a page for articles with a video, and one for the others. */
export const openArticle = (
  centre: 'financialCenter' | 'legalCenter',
  { id, videoUrl }: Pick<ArticleVO, 'id' | 'videoUrl'>,
) => open(`pages/${centre}/financialEncyclopedia/${videoUrl ? 'encyclopediaVideo' : 'encyclopediaImageText'}`, { id })
