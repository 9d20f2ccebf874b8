import { extensionOf } from '../files'

/** Loads a file or an HLS stream into the player, until the signal aborts. Only some browsers play HLS themselves. */
export async function setSource(video: HTMLVideoElement, url: string, signal: AbortSignal) {
  if (extensionOf(url) !== 'm3u8' || video.canPlayType('application/vnd.apple.mpegurl')) {
    video.src = url
    signal.addEventListener('abort', () => {
      video.removeAttribute('src')
      video.load()
    })
    return
  }
  const { default: Hls } = await import('hls.js')
  signal.throwIfAborted()
  // As in browsers that play HLS themselves: a live stream has no end.
  const player = new Hls({ liveDurationInfinity: true })
  signal.addEventListener('abort', () => player.destroy())
  player.on(Hls.Events.ERROR, (_, { fatal }) => fatal && video.dispatchEvent(new Event('error')))
  player.loadSource(url)
  player.attachMedia(video)
}

/** Returns a function that leaves full screen. */
export function enterFullScreen() {
  document.documentElement.requestFullscreen?.().catch(() => {})
  return () => void (document.fullscreenElement && document.exitFullscreen?.())
}
