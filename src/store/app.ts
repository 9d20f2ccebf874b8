import { defineStore } from 'pinia'
import { computed } from 'vue'
import { opening } from '@/platform/pages'
import { loadingShown } from '@/utils/request'

/** The state of the app as a whole. */
export const useApp = defineStore('app', () => ({
  loadingShow: computed(() => loadingShown.value || opening.value),
  setLoadingShow: (flag: boolean) => void (loadingShown.value = flag),
}))
