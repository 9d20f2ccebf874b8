import { onMounted, onScopeDispose, shallowRef, type Ref } from 'vue'

/** How many screens before and after the view stay drawn. */
const reach = 5

/**
 * Lets go the pages of a list that are far from the view, so that ten thousand rows weigh no more than a few hundred.
 * Answers the height that each of them leaves; 0 is a page that is drawn. `pages` is the element that holds them.
 */
export function useNearPages(pages: Ref<HTMLElement | null>) {
  const gone = shallowRef<number[]>([])
  let layer: Element | null = null
  let looked = 0

  function look() {
    const { scrollTop, clientHeight } = layer!
    // A covered page has no height, and keeps its rows.
    if (!clientHeight || Math.abs(scrollTop - looked) < clientHeight) return
    looked = scrollTop
    gone.value = Array.from(pages.value!.children, (page) => {
      const { top, bottom, height } = page.getBoundingClientRect()
      return bottom < -reach * clientHeight || top > (1 + reach) * clientHeight ? height : 0
    })
  }
  onMounted(() => {
    layer = pages.value!.closest('.own-scroll, .page-layer')
    layer?.addEventListener('scroll', look, { passive: true })
  })
  onScopeDispose(() => layer?.removeEventListener('scroll', look))
  return gone
}
