/** Opens the phone's own chooser. No choice is an empty list, never a promise that hangs. */
function choose(accept: string, multiple: boolean): Promise<File[]> {
  return new Promise((resolve) => {
    const input = Object.assign(document.createElement('input'), { type: 'file', accept, multiple })
    input.onchange = () => resolve([...(input.files ?? [])])
    input.oncancel = () => resolve([])
    input.click()
  })
}

export const chooseImages = async (count = 9) => (await choose('image/*', count > 1)).slice(0, count)
export const chooseVideo = async () => (await choose('video/*', false)).slice(0, 1)
