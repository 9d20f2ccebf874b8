import { onMounted, onScopeDispose, shallowRef, type Ref } from 'vue'

/** Rows this many screens above and below the viewport stay rendered. */
const distance = 5

/**
 * Keeps long lists fast by rendering only pages near the viewport. Returns the height that each hidden page leaves empty,
 * or 0 for visible pages. `pages` is the pages' parent element.
 */
export function useVisiblePages(pages: Ref<HTMLElement | null>) {
  const hiddenHeights = shallowRef<number[]>([])
  let scroller: Element | null = null
  let lastScrollTop = 0

  function update() {
    const { scrollTop, clientHeight } = scroller!
    // A covered page has no height. Its rows stay as they are.
    if (!clientHeight || Math.abs(scrollTop - lastScrollTop) < clientHeight) return
    lastScrollTop = scrollTop
    hiddenHeights.value = Array.from(pages.value!.children, (page) => {
      const { top, bottom, height } = page.getBoundingClientRect()
      return bottom < -distance * clientHeight || top > (1 + distance) * clientHeight ? height : 0
    })
  }
  onMounted(() => {
    scroller = pages.value!.closest('.own-scroll, .page-layer')
    scroller?.addEventListener('scroll', update, { passive: true })
  })
  onScopeDispose(() => scroller?.removeEventListener('scroll', update))
  return hiddenHeights
}
