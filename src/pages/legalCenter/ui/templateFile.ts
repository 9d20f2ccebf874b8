import type { ArticleVO, LibraryDocVO } from '@/api/content'
import { LegalCenter } from '@/api/legalCenter'
import type { DocToDownload } from '@/composables/documents/useDocDownload'
import { $http, quietly } from '@/utils/request'

/** Prepares a template for `download`. */
export const templateFile = ({
  title,
  allPdfForm,
  primaryForm,
  fileName,
}: Pick<LibraryDocVO | ArticleVO, 'title' | 'allPdfForm' | 'primaryForm' | 'fileName'>): DocToDownload => ({
  title,
  url: allPdfForm || primaryForm,
  count: () => $http.post(LegalCenter.addDown, { fileName }, { ...quietly, reports: false }).catch(() => {}),
})
