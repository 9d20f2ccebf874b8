const isOnScreen = (image: HTMLImageElement) => {
  const { top, left } = image.getBoundingClientRect()
  return image.checkVisibility() && top < innerHeight && left < innerWidth
}
// Chromium of 2021 never loads lazy pictures beside the screen.
const isLoading = (image: HTMLImageElement) => !image.complete && isOnScreen(image)

/** Resolves when nothing has loaded for a second and all pictures on the screen are there. */
export async function networkIdle() {
  const count = () => performance.getEntriesByType('resource').length
  let before
  do {
    before = count()
    await new Promise((resolve) => setTimeout(resolve, 1000))
  } while (count() !== before || [...document.images].some(isLoading))
}

export const nextPaint = () => new Promise((resolve) => requestAnimationFrame(() => setTimeout(resolve)))
