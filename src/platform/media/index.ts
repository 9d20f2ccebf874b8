import { oneOf } from '../dialogs'
import { isPhone, systemName } from '../native'

const side = 2048

/** A weak signal takes minutes for a photo as the camera made it: it goes in a size that still shows small print. */
async function lighter(photo: File): Promise<File> {
  if (photo.size < 800_000 || photo.type === 'image/gif') return photo
  try {
    const picture = await createImageBitmap(photo)
    const scale = Math.min(1, side / Math.max(picture.width, picture.height))
    const canvas = document.createElement('canvas')
    Object.assign(canvas, { width: picture.width * scale, height: picture.height * scale })
    const pen = canvas.getContext('2d')!
    pen.fillStyle = '#fff'
    pen.fillRect(0, 0, canvas.width, canvas.height)
    pen.drawImage(picture, 0, 0, canvas.width, canvas.height)
    const type = 'image/jpeg'
    const drawn = await new Promise<Blob | null>((resolve) => canvas.toBlob(resolve, type, 0.8))
    return drawn && drawn.size < photo.size ? new File([drawn], photo.name.replace(/\.\w+$/, '.jpg'), { type }) : photo
  } catch {
    return photo // a kind that the phone can't read
  }
}

export type From = 'camera' | 'album'

/** The file chooser of an installed Android app leaves the camera out, and the person is asked for it first. */
async function whence(): Promise<From | undefined> {
  if (!isPhone || systemName !== 'android') return 'album'
  const way = await oneOf(['拍摄', '从相册选择'])
  return way && (way === '拍摄' ? 'camera' : 'album')
}

/** Opens the phone's own chooser. No choice is an empty list, never a promise that hangs. */
async function choose(accept: string, count: number, given?: From): Promise<File[]> {
  const from = given ?? (await whence())
  if (!from) return []
  const input = Object.assign(document.createElement('input'), { type: 'file', accept, multiple: count > 1 })
  if (from === 'camera') input.setAttribute('capture', 'environment')
  return new Promise((resolve) => {
    input.onchange = () => resolve([...(input.files ?? [])].slice(0, count))
    input.oncancel = () => resolve([])
    input.click()
  })
}

/** New ones from the camera or kept ones from the album, as the person likes where the page names neither. */
export const chooseImages = async (count = 9, from?: From) =>
  Promise.all((await choose('image/*', count, from)).map(lighter))
export const chooseVideo = (from?: From) => choose('video/*', 1, from)

/** How long a video plays, or 0 where that cannot be told. */
export async function secondsOf(video: File): Promise<number> {
  const player = document.createElement('video')
  player.preload = 'metadata'
  player.src = URL.createObjectURL(video)
  await new Promise((resolve) => {
    player.onloadedmetadata = player.onerror = resolve
    // Some phones look into no video before it plays.
    setTimeout(resolve, 3000)
  })
  URL.revokeObjectURL(player.src)
  return Number.isFinite(player.duration) ? player.duration : 0
}
