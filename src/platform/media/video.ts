import { extensionOf } from '../files'

/**
 * Gives a video what it plays, until the signal: a file, or a stream (HLS), for which a library comes where the browser
 * can't play one.
 */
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
  const player = new Hls()
  signal.addEventListener('abort', () => player.destroy())
  player.on(Hls.Events.ERROR, (_, { fatal }) => fatal && video.dispatchEvent(new Event('error')))
  player.loadSource(url)
  player.attachMedia(video)
}

/** Takes the whole screen, where the browser gives it, until the returned function is called. */
export function fullScreen() {
  document.documentElement.requestFullscreen?.().catch(() => {})
  return () => void (document.fullscreenElement && document.exitFullscreen?.())
}
