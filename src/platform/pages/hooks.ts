import { inject, onMounted, onScopeDispose, watch } from 'vue'
import type { BackHook, Page } from './page'

export const pageKey = Symbol('page')

/** The page that contains this component. `Taken` is the query that it declares. */
export const usePage = <Taken = object>() => inject<Page<Taken>>(pageKey)!

/** Runs when the page opens and each time the user returns to it. */
export function onShow(action: () => void) {
  onMounted(action)
  watch(usePage().visible, (visible) => visible && action(), { flush: 'post' })
}

/** Runs when another page covers this one. */
export function onHide(action: () => void) {
  watch(usePage().visible, (visible) => visible || action(), { flush: 'post' })
}

/**
 * Runs when a page that this one opened hands something back. Returns all values so far: after a reload, the page starts
 * with them.
 */
export function onHandBack<Values extends object>(take: (values: Partial<Values>) => unknown) {
  const { inbox } = usePage()
  watch(inbox.latest, (values) => void take(values), { flush: 'sync' })
  return inbox.values as Partial<Values>
}

/** Runs before the page closes; the latest hook runs first. */
export function onBack(hook: BackHook) {
  const { backHooks } = usePage()
  backHooks.add(hook)
  onScopeDispose(() => backHooks.delete(hook))
}
