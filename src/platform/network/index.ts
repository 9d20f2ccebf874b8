import { isPhone } from '../native'
import type { Answer, Sent, Transfer, Upload } from './types'

export type * from './types'

const timeouts = { request: 60_000, uploadFile: 60_000, downloadFile: 60_000 }
export const setTimeouts = (given: Partial<typeof timeouts>) => void Object.assign(timeouts, given)

/** The phone's own connections, for all but the app's own files. */
const outside = (url: string) => (isPhone && /^https?:/.test(url) ? import('./phoneNetwork') : undefined)

/** Rejects only when no answer came: no connection, or the time-out. */
export async function request(url: string, sent: Sent = {}): Promise<Answer> {
  const phone = await outside(url)
  if (phone) return phone.request(url, sent, timeouts.request)
  const response = await fetch(url, { ...sent, signal: AbortSignal.timeout(timeouts.request) })
  return { status: response.status, text: await response.text(), date: response.headers.get('date') }
}

/**
 * Moves a file; fetch would tell no progress. The time-out counts from the last bytes that came or went:
 * a weak signal is slow, not dead.
 */
function move(url: string, { headers = {}, onProgress, signal }: Transfer, timeout: number, form?: FormData) {
  return new Promise<{ status: number; body: Blob }>((resolve, reject) => {
    const call = new XMLHttpRequest()
    const start = performance.now()
    call.open(form ? 'POST' : 'GET', url)
    call.responseType = 'blob'
    call.timeout = timeout
    for (const [name, value] of Object.entries(headers)) call.setRequestHeader(name, value)
    const moving = form ? call.upload : call
    moving.onprogress = ({ loaded, total }) => {
      call.timeout = performance.now() - start + timeout
      onProgress?.(total && loaded / total, loaded, total)
    }
    call.onload = () => resolve({ status: call.status, body: call.response })
    call.onerror = call.ontimeout = call.onabort = () => reject(new Error(`no answer from ${url}`))
    signal?.addEventListener('abort', () => call.abort())
    call.send(form)
  })
}

/** Sends the file as the form field "file". */
export async function upload(url: string, file: File, sent: Upload = {}): Promise<Answer> {
  const phone = await outside(url)
  if (phone) return phone.upload(url, file, sent, timeouts.uploadFile)
  const { fields = {}, ...transfer } = sent
  const form = new FormData()
  for (const [name, value] of Object.entries(fields)) form.append(name, value)
  form.append('file', file, file.name)
  const { status, body } = await move(url, transfer, timeouts.uploadFile, form)
  return { status, text: await body.text() }
}

/** The service refuses in JSON, and a site's WiFi asks to sign in with a page, both with the status 200. */
async function isDocument(answer: Blob) {
  if (!answer.size || answer.type.includes('html')) return false
  if (/^\s*<(!doctype html|html)/i.test(await answer.slice(0, 100).text())) return false
  if (answer.size > 10_000) return true
  try {
    return !('code' in JSON.parse(await answer.text()))
  } catch {
    return true
  }
}

/** Fetches a document; rejects when something else came, or nothing. */
export async function download(url: string, transfer: Transfer = {}): Promise<Blob> {
  const phone = await outside(url)
  const { status, body } = phone
    ? { status: 200, body: await phone.download(url, transfer, timeouts.downloadFile) }
    : await move(url, transfer, timeouts.downloadFile)
  if (status !== 200 || !(await isDocument(body))) throw new Error(`no document at ${url}`)
  return body
}
