import { opening } from '@/platform/pages'
import { loadingShown } from '@/utils/request'
import { store } from './store'

export const useApp = store(() => ({
  get loadingShow() {
    return loadingShown.value || opening.value
  },
  setLoadingShow(flag: boolean) {
    loadingShown.value = flag
  },
}))
