import { CapacitorHttp } from '@capacitor/core'
import { FileTransfer, type FileTransferError } from '@capacitor/file-transfer'
import { inPassing, read, uriOf, write } from '../files/phoneFolder'
import type { Answer, Sent, Transfer, Upload } from './types'

// A page's own calls reach only services that name the app as a site they trust: the phone makes them.

const times = (timeout: number) => ({ connectTimeout: timeout, readTimeout: timeout })

export async function request(url: string, { body, ...sent }: Sent, timeout: number): Promise<Answer> {
  const content = body && { data: body }
  const options = { method: 'GET', ...sent, ...content, url, ...times(timeout) }
  const { status, data, headers } = await CapacitorHttp.request(options)
  const text = typeof data === 'string' ? data : JSON.stringify(data)
  return { status, text, date: headers.Date ?? headers.date }
}

/** Tells how a transfer gets on. The phone can't end one, but nobody waits for it once it is given up. */
async function follow<T>(url: string, { onProgress, signal }: Transfer, move: () => Promise<T>): Promise<T> {
  const progress = await FileTransfer.addListener('progress', ({ url: moving, bytes, contentLength }) => {
    const total = Math.max(0, contentLength)
    if (moving === url && !signal?.aborted) onProgress?.(total && bytes / total, bytes, total)
  })
  const givenUp = new Promise<never>((_, reject) => {
    if (signal?.aborted) reject(signal.reason)
    signal?.addEventListener('abort', () => reject(signal.reason))
  })
  return Promise.race([givenUp, move()]).finally(() => progress.remove())
}

const refusal = ({ data }: { data?: FileTransferError }): Answer => {
  if (!data?.httpStatus) throw new Error(data?.message ?? 'no answer')
  return { status: data.httpStatus, text: data.body ?? '' }
}

export const upload = (url: string, file: File, { fields, headers, ...told }: Upload, timeout: number) =>
  inPassing(async (folder): Promise<Answer> => {
    await write(folder + file.name, file)
    const path = await uriOf(folder + file.name)
    const options = { headers, params: fields, mimeType: file.type, progress: true, ...times(timeout) }
    const { responseCode, response = '' } = await follow(url, told, () =>
      FileTransfer.uploadFile({ url, path, ...options }),
    )
    return { status: Number(responseCode), text: response }
  }).catch(refusal)

/** Rejects when the service refuses. */
export const download = (url: string, { headers, ...told }: Transfer, timeout: number) =>
  inPassing(async (folder) => {
    // Its ending tells the file's kind.
    const name = `${folder}file${/\.\w+$/.exec(new URL(url).pathname)?.[0] ?? ''}`
    const path = await uriOf(name)
    await follow(url, told, () => FileTransfer.downloadFile({ url, path, headers, progress: true, ...times(timeout) }))
    return read(name)
  })
