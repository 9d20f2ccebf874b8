import { inject, onMounted, onScopeDispose, watch } from 'vue'
import type { BackHook, Page } from './page'

export const pageKey = Symbol('page')

/** The page that a component stands on, with the fields that it says it takes. */
export const usePage = <Taken = object>() => inject<Page<Taken>>(pageKey)!

/** Runs when the page opens, and each time it comes back on top. */
export function onShow(action: () => void) {
  onMounted(action)
  watch(usePage().visible, (visible) => visible && action(), { flush: 'post' })
}

export function onHide(action: () => void) {
  watch(usePage().visible, (visible) => visible || action(), { flush: 'post' })
}

/** An answer of false keeps the page open. The hook set last is asked first. */
export function onBack(hook: BackHook) {
  const { backHooks } = usePage()
  backHooks.add(hook)
  onScopeDispose(() => backHooks.delete(hook))
}
