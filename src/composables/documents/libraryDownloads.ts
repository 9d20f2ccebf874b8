import { reactive } from 'vue'
import type { LibraryDocVO } from '@/api/content'
import { TechnologyCenter } from '@/api/technologyCenter'
import { $http } from '@/utils/request'
import type { DocToDownload } from './useDocDownload'

export const libraryFolder = '_doc/technology/'

/** Prepares a library document for `download`, which also updates its download count. */
export const libraryFile = (document: LibraryDocVO): DocToDownload => ({
  title: document.title,
  url: document.allPdfForm || document.primaryForm,
  async count() {
    await $http.get(TechnologyCenter.addDown, { id: document.id }, { load: false }).catch(() => {})
    reactive(document).downloadNum = Number(document.downloadNum ?? 0) + 1
  },
})
