import { getCurrentInstance, inject, isRef, onMounted, onScopeDispose, toValue, watch } from 'vue'
import { onForeground } from '../foreground'
import type { BackHook, Page } from './page'

export const pageKey = Symbol('page')

/** The page that contains this component. `Taken` is the query that it declares. */
export const usePage = <Taken = object>() => inject<Page<Taken>>(pageKey)!

/** Runs when the page opens and each time the user returns to it, also from another app. */
export function onShow(action: () => void) {
  const { visible } = usePage()
  onMounted(action)
  watch(visible, (visible) => visible && action(), { flush: 'post' })
  onForeground(() => visible.value && action())
}

/** Runs when another page covers this one. */
export function onHide(action: () => void) {
  watch(usePage().visible, (visible) => visible || action(), { flush: 'post' })
}

/** Takes what a page above hands back. After a reload, that is there before the page. One component of the page takes it. */
export function onHandBack<Values extends object>(take: (values: Values) => unknown) {
  const { inbox } = usePage()
  function receive(values?: object) {
    if (!values) return
    inbox.value = undefined
    void take(values as Values)
  }
  watch(inbox, receive, { flush: 'sync', immediate: true })
}

/**
 * Phones drop a page when another app needs the memory, such as the camera. What `read` returns at that time is returned
 * here when the page is created again. MainActivity.java and SceneDelegate.swift look for the kind "draft:".
 */
export function keep<T>(read: () => T | undefined, kind = ''): T | undefined {
  const { restored, kept, component } = usePage()
  // Its place on the page, with the keys of tabs: after a reload they may be created in another order, or not at all.
  let place = kind
  for (let at = getCurrentInstance(); at && at.type !== component; at = at.parent)
    place = `${at.type.__name ?? ''} ${String(at.vnode.key ?? '')}/${place}`
  let count = 0
  while (kept.has(place + count)) count++
  const name = place + count
  const before = restored[name] as T | undefined
  delete restored[name]
  kept.set(name, read)
  onScopeDispose(() => kept.delete(name))
  return before
}

/**
 * Keeps what the user has chosen or typed when the phone drops the page: `const tab = keepState(ref(0))`. For texts, numbers,
 * records and sets of them.
 */
export function keepState<State extends object>(state: State): State {
  const before = keep(() => toValue(state) as unknown)
  if (before === undefined) return state
  if (!isRef(state)) return Object.assign(state, before)
  state.value = state.value instanceof Set ? new Set(before as unknown[]) : before
  return state
}

/** Runs before the page closes; the latest hook runs first. */
export function onBack(hook: BackHook) {
  const { backHooks } = usePage()
  backHooks.add(hook)
  onScopeDispose(() => backHooks.delete(hook))
}
