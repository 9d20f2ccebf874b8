const side = 2048

/** A weak signal takes minutes for a photo as the camera made it: it goes in a size that still shows small print. */
async function lighter(photo: File): Promise<File> {
  if (photo.size < 800_000 || photo.type === 'image/gif') return photo
  try {
    const picture = await createImageBitmap(photo)
    const scale = Math.min(1, side / Math.max(picture.width, picture.height))
    const canvas = new OffscreenCanvas(picture.width * scale, picture.height * scale)
    const pen = canvas.getContext('2d')!
    pen.fillStyle = '#fff'
    pen.fillRect(0, 0, canvas.width, canvas.height)
    pen.drawImage(picture, 0, 0, canvas.width, canvas.height)
    const type = 'image/jpeg'
    const drawn = await canvas.convertToBlob({ type, quality: 0.8 })
    return drawn.size < photo.size ? new File([drawn], photo.name.replace(/\.\w+$/, '.jpg'), { type }) : photo
  } catch {
    return photo // a kind that the phone can't read
  }
}

/** Opens the phone's own chooser. No choice is an empty list, never a promise that hangs. */
function choose(accept: string, multiple: boolean, camera = false): Promise<File[]> {
  return new Promise((resolve) => {
    const input = Object.assign(document.createElement('input'), { type: 'file', accept, multiple })
    if (camera) input.setAttribute('capture', 'environment')
    input.onchange = () => resolve([...(input.files ?? [])])
    input.oncancel = () => resolve([])
    input.click()
  })
}

export const chooseImages = async (count = 9) =>
  Promise.all((await choose('image/*', count > 1)).slice(0, count).map(lighter))
export const chooseVideo = async () => (await choose('video/*', false)).slice(0, 1)
/** Takes one with the camera at the back. */
export const takePhoto = async () => Promise.all((await choose('image/*', false, true)).map(lighter))
export const takeVideo = () => choose('video/*', false, true)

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
