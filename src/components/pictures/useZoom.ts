import { nextTick, ref, type Ref } from 'vue'

/** Zooms the content of a scrolling element with two fingers or a double tap. The touched point stays in place. */
export function useZoom(area: Readonly<Ref<HTMLElement | null>>, min = 1, max = 5) {
  const zoom = ref(1)

  async function zoomTo(newZoom: number, x: number, y: number) {
    const { scrollLeft, scrollTop } = area.value!
    const { left, top } = area.value!.getBoundingClientRect()
    const oldZoom = zoom.value
    zoom.value = Math.min(max, Math.max(min, newZoom))
    await nextTick()
    const ratio = zoom.value / oldZoom
    area.value!.scrollTo((scrollLeft + x - left) * ratio - x + left, (scrollTop + y - top) * ratio - y + top)
  }

  /** The zoom divided by the distance between the fingers. */
  let zoomPerPixel = 0
  const distance = ([a, b]: TouchList) => Math.hypot(a!.clientX - b!.clientX, a!.clientY - b!.clientY)
  const zoomEvents = {
    dblclick: ({ clientX, clientY }: MouseEvent) => zoomTo(zoom.value > 1 ? 1 : 2.5, clientX, clientY),
    touchstart: ({ touches }: TouchEvent) => {
      if (touches.length === 2) zoomPerPixel = zoom.value / distance(touches)
    },
    touchmove: ({ touches }: TouchEvent) => {
      const [a, b] = touches
      if (a && b)
        void zoomTo(zoomPerPixel * distance(touches), (a.clientX + b.clientX) / 2, (a.clientY + b.clientY) / 2)
    },
  }
  return { zoom, zoomEvents }
}
