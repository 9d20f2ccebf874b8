import { onMounted, onScopeDispose } from 'vue'
import type { Page } from './page'

/** When the phone has dropped the page, it returns to its place while its content arrives, until the user touches it. */
export function keepScroll(page: Page) {
  let goal = Number(page.restored.scroll ?? 0)
  page.kept.set('scroll', () => goal || page.scrollTop.value)
  if (!goal) return

  const timer = setInterval(() => {
    const { layer } = page
    if (!layer || !page.visible.value) return
    // At its end, a list loads on.
    layer.scrollTo(0, goal)
    if (layer.scrollTop >= goal - 1) stop()
  }, 100)
  function stop() {
    clearInterval(timer)
    goal = 0
  }
  setTimeout(stop, 20_000)
  onMounted(() => page.layer!.addEventListener('pointerdown', stop, { once: true }))
  onScopeDispose(stop)
}
