/** Chromium of 2021 never asks for a lazy picture that lies beside the screen. */
function isAwaited(image: HTMLImageElement) {
  const { top, left } = image.getBoundingClientRect()
  return !image.complete && image.checkVisibility() && top < innerHeight && left < innerWidth
}

/** Waits until nothing has come for a second, and nothing on the screen is still to come. */
export async function quietLine() {
  const count = () => performance.getEntriesByType('resource').length
  let before
  do {
    before = count()
    await new Promise((resolve) => setTimeout(resolve, 1000))
  } while (count() !== before || [...document.images].some(isAwaited))
}

/** Resolves once what stands on the page now has been drawn. */
export const drawn = () => new Promise((resolve) => requestAnimationFrame(() => setTimeout(resolve)))
