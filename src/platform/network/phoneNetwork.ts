import { CapacitorHttp } from '@capacitor/core'
import { FileTransfer, type DownloadFileOptions, type FileTransferError } from '@capacitor/file-transfer'
import { extensionOf, fileName } from '../files/names'
import { list, read, uriOf, withTemporaryFolder, write } from '../files/phoneFolder'
import { systemName } from '../native'
import type { Answer, RequestOptions, TransferOptions, UploadOptions } from './types'

/**
 * Some networks have addresses that never answer. Android tries the next one only after `connectTimeout`. iPhones also wait
 * no longer than that for the answer.
 */
const timeouts = (timeout: number) => ({
  connectTimeout: systemName === 'android' ? Math.min(timeout, 10_000) : timeout,
  readTimeout: timeout,
})

export async function request(url: string, { body, ...sent }: RequestOptions, timeout: number): Promise<Answer> {
  const content = body && { data: body }
  const options = { method: 'GET', ...sent, ...content, url, ...timeouts(timeout) }
  const { status, data, headers } = await CapacitorHttp.request(options)
  const text = typeof data === 'string' ? data : JSON.stringify(data)
  return { status, text, date: headers.Date ?? headers.date }
}

/** Reports progress. The plug-in can't cancel a transfer, so a cancelled one only rejects early. */
async function withProgress<T>(
  url: string,
  { onProgress, signal }: TransferOptions,
  transfer: () => Promise<T>,
): Promise<T> {
  const progress = await FileTransfer.addListener('progress', ({ url: current, bytes, contentLength }) => {
    const total = Math.max(0, contentLength)
    if (current === url && !signal?.aborted) onProgress?.(total && bytes / total, bytes, total)
  })
  const cancelled = new Promise<never>((_, reject) => {
    if (signal?.aborted) reject(signal.reason)
    signal?.addEventListener('abort', () => reject(signal.reason))
  })
  return Promise.race([cancelled, transfer()]).finally(() => progress.remove())
}

const refusal = ({ data }: { data?: FileTransferError }): Answer => {
  if (!data?.httpStatus) throw new Error(data?.message ?? 'no answer')
  return { status: data.httpStatus, text: data.body ?? '' }
}

export const upload = (url: string, file: File, { fields, headers, ...control }: UploadOptions, timeout: number) =>
  withTemporaryFolder(async (folder): Promise<Answer> => {
    await write(folder + file.name, file)
    const address = await uriOf(folder + file.name)
    // Android's plug-in takes it for the file's own name, in which Chinese letters and blanks aren't encoded.
    const path = systemName === 'android' ? decodeURIComponent(address) : address
    const options = { headers, params: fields, mimeType: file.type, progress: true, ...timeouts(timeout) }
    const { responseCode, response = '' } = await withProgress(url, control, () =>
      FileTransfer.uploadFile({ url, path, ...options }),
    )
    return { status: Number(responseCode), text: response }
  }).catch(refusal)

/** Rejects when the service refuses, and for redirects that weren't followed. */
async function loadInto(folder: string, options: DownloadFileOptions) {
  await FileTransfer.downloadFile(options)
  // Android takes the page of a redirect for the file, and doesn't tell where it leads.
  if (systemName !== 'android' || !options.disableRedirects) return
  if ((await list(folder)).some(({ size }) => size > 10_000)) return
  const data = await CapacitorHttp.request({ ...options, method: 'GET' })
  if (data.status >= 300 && data.status < 400) throw Object.assign(new Error('redirected'), { data })
}

/** Rejects when the service refuses. */
export const download = (address: string, { headers, ...control }: TransferOptions, timeout: number) =>
  withTemporaryFolder(async (folder) => {
    // The extension gives the file its type.
    const name = folder + fileName('file', extensionOf(address))
    const path = await uriOf(name)
    // Phones find another host than browsers in "https://files.example\@elsewhere.example", but not in `href`.
    const load = async (
      { href: url, origin }: URL,
      headers?: Record<string, string>,
      redirects = 0,
    ): Promise<unknown> => {
      const options = {
        url,
        path,
        headers,
        disableRedirects: !!Object.keys(headers ?? {}).length,
        progress: true,
        ...timeouts(timeout),
      }
      return withProgress(url, control, () => loadInto(folder, options)).catch(
        (error: { data?: FileTransferError }) => {
          const place = error.data?.headers?.Location ?? error.data?.headers?.location
          if (!place || redirects > 9) throw error
          const next = new URL(place, url)
          // The headers hold the user's token, which is only for the host that was asked.
          return load(next, next.origin === origin ? headers : undefined, redirects + 1)
        },
      )
    }
    await load(new URL(address), headers)
    return read(name)
  })
