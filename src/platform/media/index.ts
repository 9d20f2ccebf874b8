import { chooseOne, loading, toast } from '../dialogs'
import { onForeground } from '../foreground'
import { isPhone, systemName } from '../native'
import { keep } from '../pages'

const mostPixels = 2048 * 1536

/** Some phones store photos in a format that only Apple's devices show. */
const isHeif = ({ name, type }: File) => /hei[cf]$/i.test(type || name)

/**
 * Photos from the camera take minutes to upload on a weak signal. At this size small print is still readable, also on a
 * screenshot that is twenty times as long as wide.
 */
async function shrink(photo: File): Promise<File> {
  if ((photo.size < 800_000 && !isHeif(photo)) || photo.type === 'image/gif') return photo
  // With `createImageBitmap`, iPhones with iOS 15 turn upright photos, and cut off what then doesn't fit.
  const picture = new Image()
  picture.src = URL.createObjectURL(photo)
  try {
    await picture.decode()
    const { naturalWidth, naturalHeight } = picture
    const scale = Math.min(1, Math.sqrt(mostPixels / naturalWidth / naturalHeight))
    const canvas = document.createElement('canvas')
    Object.assign(canvas, { width: naturalWidth * scale, height: naturalHeight * scale })
    const context = canvas.getContext('2d')!
    context.fillStyle = '#fff'
    context.fillRect(0, 0, canvas.width, canvas.height)
    context.drawImage(picture, 0, 0, canvas.width, canvas.height)
    const type = 'image/jpeg'
    const smaller = await new Promise<Blob | null>((resolve) => canvas.toBlob(resolve, type, 0.8))
    if (!smaller || (smaller.size >= photo.size && !isHeif(photo))) return photo
    return new File([smaller], photo.name.replace(/\.\w+$/, '.jpg'), { type })
  } catch {
    return photo // a format this phone can't read
  } finally {
    URL.revokeObjectURL(picture.src)
  }
}

export type ImageSource = 'camera' | 'album'

/** Asks on Android only: the file chooser of its apps doesn't offer the camera. */
async function askSource(): Promise<ImageSource | undefined> {
  if (!isPhone || systemName !== 'android') return 'album'
  const option = await chooseOne(['拍摄', '从相册选择'])
  return option && (option === '拍摄' ? 'camera' : 'album')
}

/** Resolves to an empty list when the user cancels. */
async function choose(accept: string, count: number, given?: ImageSource): Promise<File[]> {
  const source = given ?? (await askSource())
  if (!source) return []
  const input = Object.assign(document.createElement('input'), { type: 'file', accept, multiple: count > 1 })
  if (source === 'camera') input.setAttribute('capture', 'environment')
  // Safari may drop a field outside the page while the camera is open, and the photo with it.
  input.hidden = true
  document.body.append(input)
  return new Promise<File[]>((resolve) => {
    input.onchange = () => resolve([...(input.files ?? [])])
    input.oncancel = () => resolve([])
    input.click()
  }).finally(() => input.remove())
}

export const chooseImages = async (count = 9, source?: ImageSource) =>
  prepare(await choose('image/*', count, source), count)
export const chooseVideo = (source?: ImageSource) => choose('video/*', 1, source)

async function prepare(chosen: File[], count = 1) {
  const photos: File[] = []
  // Nine photos take an old phone some seconds.
  const hideLoading = loading('处理中')
  // One by one: all at once need more memory than a phone has.
  for (const photo of chosen.slice(0, count)) photos.push(await shrink(photo))
  hideLoading()
  if (chosen.length > count) toast(`只选取了前${count}张`)
  if (photos.some(isHeif)) toast('别人看不到 HEIF 格式的照片，请改发它的截图')
  return photos.filter((photo) => !isHeif(photo))
}

/** What the camera has stored since `time`, an empty list if the user took nothing. Undefined if there was no camera. */
async function takenSince(time: number): Promise<File[] | undefined> {
  if (!isPhone) return undefined
  const { newestPhoto } = await import('../files/phoneFolder')
  const photo = await newestPhoto(time)
  return photo && prepare([photo].filter(({ size }) => size))
}

/** Of the files with these names, those that the camera has stored: they are still there after a restart. */
export async function storedPhotos(names: string[]): Promise<File[]> {
  if (!isPhone) return []
  const { photo } = await import('../files/phoneFolder')
  const found = await Promise.all(names.map((name) => photo(name).catch(() => [])))
  return prepare(found.flat(), names.length)
}

/**
 * `take` gets what the user takes or chooses with the returned function. Phones short of memory end the app behind the
 * camera: then it gets the photo after the restart.
 */
export function useChosen<Options extends unknown[]>(
  choose: (...options: Options) => Promise<File[]>,
  take: (files: File[]) => unknown,
) {
  let openedAt: number | undefined
  const interrupted = keep(() => openedAt)
  if (interrupted)
    void takenSince(interrupted).then((files) => (files ? take(files) : toast('刚才的选择被手机中断了，请重新选择')))

  // Older browsers don't tell that the user has cancelled.
  onForeground(() => (openedAt = undefined))
  return async (...options: Options) => {
    openedAt = Date.now()
    const files = await choose(...options).finally(() => (openedAt = undefined))
    await take(files)
  }
}

/** In seconds; 0 when unknown. */
export async function videoDuration(video: File): Promise<number> {
  const player = document.createElement('video')
  player.preload = 'metadata'
  player.src = URL.createObjectURL(video)
  await new Promise((resolve) => {
    player.onloadedmetadata = player.onerror = resolve
    // Some phones don't read the file before it plays.
    setTimeout(resolve, 3000)
  })
  URL.revokeObjectURL(player.src)
  return Number.isFinite(player.duration) ? player.duration : 0
}
