import { onMounted, onScopeDispose } from 'vue'
import type { Page } from './page'

/** When the phone has dropped the page, it returns to its place as soon as its content is long enough. */
export function keepScroll(page: Page) {
  const { scroll } = page.left as { scroll?: number }
  page.kept.set('scroll', () => page.scrollTop.value)
  if (!scroll) return

  let timer: ReturnType<typeof setInterval>
  const stop = () => clearInterval(timer)
  onMounted(() => {
    const layer = page.layer!
    timer = setInterval(() => {
      if (layer.scrollHeight - layer.clientHeight < scroll) return
      layer.scrollTo(0, scroll)
      stop()
    }, 100)
    layer.addEventListener('pointerdown', stop, { once: true })
    setTimeout(stop, 5000)
  })
  onScopeDispose(stop)
}
