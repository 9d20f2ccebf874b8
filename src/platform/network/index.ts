import { isPhone } from '../native'
import type { Answer, RequestOptions, TransferOptions, UploadOptions } from './types'

export type * from './types'

const timeouts = { request: 60_000, uploadFile: 60_000, downloadFile: 60_000 }
export const setTimeouts = (given: Partial<typeof timeouts>) => void Object.assign(timeouts, given)

/** On phones, calls to other servers go through the native app, which needs no CORS. */
const nativeCalls = (url: string) => (isPhone && /^https?:/.test(url) ? import('./phoneNetwork') : undefined)

/** Rejects only when no answer came, not for an error status. */
export async function request(url: string, options: RequestOptions = {}): Promise<Answer> {
  const phone = await nativeCalls(url)
  if (phone) return phone.request(url, options, timeouts.request)
  const response = await fetch(url, { ...options, signal: AbortSignal.timeout(timeouts.request) })
  return { status: response.status, text: await response.text(), date: response.headers.get('date') }
}

/**
 * Uploads the form or downloads a file. `fetch` reports no progress. The timeout restarts with each progress, so that
 * large files arrive over a slow connection.
 */
function transfer(
  url: string,
  { headers = {}, onProgress, signal }: TransferOptions,
  timeout: number,
  form?: FormData,
) {
  return new Promise<{ status: number; body: Blob }>((resolve, reject) => {
    const call = new XMLHttpRequest()
    const start = performance.now()
    call.open(form ? 'POST' : 'GET', url)
    call.responseType = 'blob'
    call.timeout = timeout
    for (const [name, value] of Object.entries(headers)) call.setRequestHeader(name, value)
    const direction = form ? call.upload : call
    direction.onprogress = ({ loaded, total }) => {
      call.timeout = performance.now() - start + timeout
      onProgress?.(total && loaded / total, loaded, total)
    }
    call.onload = () => resolve({ status: call.status, body: call.response })
    call.onerror = call.ontimeout = call.onabort = () => reject(new Error(`no answer from ${url}`))
    signal?.addEventListener('abort', () => call.abort())
    call.send(form)
  })
}

/** Sends the file in the form field "file". */
export async function upload(url: string, file: File, options: UploadOptions = {}): Promise<Answer> {
  const phone = await nativeCalls(url)
  if (phone) return phone.upload(url, file, options, timeouts.uploadFile)
  const { fields = {}, ...others } = options
  const form = new FormData()
  for (const [name, value] of Object.entries(fields)) form.append(name, value)
  form.append('file', file, file.name)
  const { status, body } = await transfer(url, others, timeouts.uploadFile, form)
  return { status, text: await body.text() }
}

/** False for the service's error messages and for the login pages of public WiFi: both come with status 200. */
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

/** Rejects when the answer is not a document. */
export async function download(url: string, options: TransferOptions = {}): Promise<Blob> {
  const phone = await nativeCalls(url)
  const { status, body } = phone
    ? { status: 200, body: await phone.download(url, options, timeouts.downloadFile) }
    : await transfer(url, options, timeouts.downloadFile)
  if (status !== 200 || !(await isDocument(body))) throw new Error(`no document at ${url}`)
  return body
}
