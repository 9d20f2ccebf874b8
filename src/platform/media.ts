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

export const chooseImages = async (count = 9) => (await choose('image/*', count > 1)).slice(0, count)
export const chooseVideo = async () => (await choose('video/*', false)).slice(0, 1)
/** Takes one with the camera at the back. */
export const takePhoto = () => choose('image/*', false, true)
export const takeVideo = () => choose('video/*', false, true)
