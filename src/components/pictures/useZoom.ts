import { nextTick, ref, type Ref } from 'vue'

/** Two fingers or a double tap enlarge what `area` scrolls; the point under them stays where it is. */
export function useZoom(area: Readonly<Ref<HTMLElement | null>>, least = 1, largest = 5) {
  const zoom = ref(1)

  async function zoomTo(wanted: number, x: number, y: number) {
    const { scrollLeft, scrollTop } = area.value!
    const { left, top } = area.value!.getBoundingClientRect()
    const before = zoom.value
    zoom.value = Math.min(largest, Math.max(least, wanted))
    await nextTick()
    const grown = zoom.value / before
    area.value!.scrollTo((scrollLeft + x - left) * grown - x + left, (scrollTop + y - top) * grown - y + top)
  }

  /** Zoom for each pixel between the fingers. */
  let pace = 0
  const between = ([a, b]: TouchList) => Math.hypot(a!.clientX - b!.clientX, a!.clientY - b!.clientY)
  const zoomEvents = {
    dblclick: ({ clientX, clientY }: MouseEvent) => zoomTo(zoom.value > 1 ? 1 : 2.5, clientX, clientY),
    touchstart: ({ touches }: TouchEvent) => {
      if (touches.length === 2) pace = zoom.value / between(touches)
    },
    touchmove: ({ touches }: TouchEvent) => {
      const [a, b] = touches
      if (a && b) void zoomTo(pace * between(touches), (a.clientX + b.clientX) / 2, (a.clientY + b.clientY) / 2)
    },
  }
  return { zoom, zoomEvents }
}
