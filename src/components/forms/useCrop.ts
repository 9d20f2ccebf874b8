import { computed, reactive } from 'vue'

interface Point {
  x: number
  y: number
}
const maxZoom = 5

/** Moves and zooms a picture behind a square frame, `side` pixels wide, which it always fills. */
export function useCrop(side: () => number) {
  const view = reactive({ width: 1, height: 1, zoom: 1, x: 0, y: 0 })
  const fingers = new Map<number, Point>()
  /** Screen pixels for each pixel of the picture. */
  const scale = () => (side() / Math.min(view.width, view.height)) * view.zoom

  function keepInFrame() {
    const maxOffset = (length: number) => Math.max(0, (length * scale() - side()) / 2)
    const clamp = (value: number, limit: number) => Math.min(limit, Math.max(-limit, value))
    view.x = clamp(view.x, maxOffset(view.width))
    view.y = clamp(view.y, maxOffset(view.height))
  }
  function zoomBy(factor: number) {
    const zoom = Math.min(maxZoom, Math.max(1, view.zoom * factor))
    view.x *= zoom / view.zoom
    view.y *= zoom / view.zoom
    view.zoom = zoom
    keepInFrame()
  }
  const distance = () => {
    const [a, b] = [...fingers.values()]
    return a && b ? Math.hypot(a.x - b.x, a.y - b.y) : 0
  }

  const gestures = {
    pointerdown: (event: PointerEvent) => fingers.set(event.pointerId, event),
    pointermove(event: PointerEvent) {
      const before = fingers.get(event.pointerId)
      if (!before) return
      const distanceBefore = distance()
      fingers.set(event.pointerId, { x: event.x, y: event.y })
      if (distanceBefore) return zoomBy(distance() / distanceBefore)
      view.x += event.x - before.x
      view.y += event.y - before.y
      keepInFrame()
    },
    pointerup: (event: PointerEvent) => void fingers.delete(event.pointerId),
    pointercancel: (event: PointerEvent) => void fingers.delete(event.pointerId),
    wheel: (event: WheelEvent) => zoomBy(event.deltaY < 0 ? 1.1 : 0.9),
  }

  function reset({ naturalWidth, naturalHeight }: HTMLImageElement) {
    Object.assign(view, { width: naturalWidth, height: naturalHeight, zoom: 1, x: 0, y: 0 })
  }
  /** Returns the framed part of the picture as a JPEG. */
  function crop(image: HTMLImageElement, size: number): Promise<Blob> {
    const canvas = Object.assign(document.createElement('canvas'), { width: size, height: size })
    const part = side() / scale()
    const [left, top] = [view.width / 2 - view.x / scale() - part / 2, view.height / 2 - view.y / scale() - part / 2]
    const context = canvas.getContext('2d')!
    context.fillStyle = '#fff'
    context.fillRect(0, 0, size, size)
    context.drawImage(image, left, top, part, part, 0, 0, size, size)
    return new Promise((resolve, reject) =>
      canvas.toBlob((blob) => (blob ? resolve(blob) : reject(new Error('no picture'))), 'image/jpeg', 0.9),
    )
  }
  const style = computed(() => ({
    width: `${view.width * scale()}px`,
    transform: `translate(calc(-50% + ${view.x}px), calc(-50% + ${view.y}px))`,
  }))
  return { style, gestures, reset, crop }
}
