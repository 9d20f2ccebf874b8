export interface Answer {
  status: number
  text: string
}
export interface Sent {
  method?: 'GET' | 'POST'
  headers?: Record<string, string>
  body?: string
}
export interface Upload {
  headers?: Record<string, string>
  /** Further form fields beside the file. */
  fields?: Record<string, string>
  /** From 0 to 1. */
  onProgress?: (part: number) => void
}

const timeouts = { request: 60_000, uploadFile: 60_000, downloadFile: 60_000 }
export const setTimeouts = (given: Partial<typeof timeouts>) => void Object.assign(timeouts, given)

/** Rejects only when no answer came: no connection, or the time-out. */
export async function request(url: string, sent: Sent = {}): Promise<Answer> {
  const response = await fetch(url, { ...sent, signal: AbortSignal.timeout(timeouts.request) })
  return { status: response.status, text: await response.text() }
}

/** Sends the file as the form field "file". */
export function upload(
  url: string,
  file: File,
  { headers = {}, fields = {}, onProgress }: Upload = {},
): Promise<Answer> {
  const form = new FormData()
  for (const [name, value] of Object.entries(fields)) form.append(name, value)
  form.append('file', file, file.name)
  return new Promise((resolve, reject) => {
    // fetch tells no progress of what it sends.
    const call = new XMLHttpRequest()
    call.open('POST', url)
    call.timeout = timeouts.uploadFile
    for (const [name, value] of Object.entries(headers)) call.setRequestHeader(name, value)
    call.upload.onprogress = ({ loaded, total }) => onProgress?.(loaded / total)
    call.onload = () => resolve({ status: call.status, text: call.responseText })
    call.onerror = call.ontimeout = () => reject(new Error('upload failed'))
    call.send(form)
  })
}
