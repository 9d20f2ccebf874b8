import { changes } from '@/platform/pages'
import { loadingShown } from '@/utils/request'
import { store } from './store'

export const useApp = store(() => ({
  get loadingShow() {
    return loadingShown.value || changes.value > 0
  },
  setLoadingShow(flag: boolean) {
    loadingShown.value = flag
  },
}))
