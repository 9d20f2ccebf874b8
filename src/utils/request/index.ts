import { ref, shallowRef } from 'vue'
import { LoginRegister } from '@/api/loginRegister'
import { isPlain, type Path } from '@/api/path'
import type { ApiResult, UploadedFile } from '@/api/types'
import { $base } from '@/config/base'
import { confirm, shownToast, toast } from '@/platform/dialogs'
import { chooseImages, chooseVideo } from '@/platform/media'
import { request, upload, type Answer } from '@/platform/network'
import { backTo, current, open, type Page } from '@/platform/pages'
import { getRefreshToken, getRenewedAt, getToken, isOld, isSignedIn } from '@/utils/authStorage'
import { syncClock } from '@/utils/chinaTime'
import { fromJson, isOK, isRefusal, isRequestError, RequestError } from './answers'

export * from './answers'

export interface CallOptions {
  /** Shows the loading bar of the app during the request. Default: true. */
  load?: boolean
  /** Toasts the service's error message. Default: true. */
  isPrompt?: boolean
  /** Sends the body form-encoded instead of as JSON. */
  urlencoded?: boolean
  /** Sends no user token. */
  hideAuth?: boolean
  header?: Record<string, string>
}
interface ChangeOptions extends CallOptions {
  /** False when no list or record has to load again for it. Default: true. */
  reports?: boolean
}
interface UploadOptions extends CallOptions {
  /** In bytes, per file. */
  maxSize?: number
  /** Additional form fields. */
  fields?: Record<string, string>
  onProgress?: (part: number) => void
  /** Cancels the upload. */
  signal?: AbortSignal
}
type Data = object | undefined

/** For requests in the background: no loading bar, no error message. */
export const quietly: CallOptions = { load: false, isPrompt: false }

/** For `catch`: only shows the network error when there was no response, since other errors have their own message. */
export function toastNetworkError(error: unknown): undefined {
  console.debug(error)
  if (!isRequestError(error)) toast('网络错误，请重试')
}

/** After a gateway error, when it turns out that the service has processed the request. */
export const hideErrorToast = () => (shownToast.value = undefined)

/** A flag and no counter: the first finished request resets it. */
export const loadingShown = ref(false)

const loginPage = 'pages/loginRegister/loginRegister'
export const openLogin = async (query: { type?: 'yes' } = {}) => (await backTo(loginPage)) || open(loginPage, query)

let expiredShown = false
/** When the user has answered the question. What was sent before that doesn't ask again. */
let answeredAt = 0
async function sessionExpired(sentAt: number) {
  // The user is signing in, and a page below has got a late answer.
  if (expiredShown || sentAt < answeredAt || current()?.path === loginPage) return
  expiredShown = true
  const token = getToken()
  const yes = await confirm({
    title: '温馨提示',
    text: isSignedIn() ? '登录失效，请重新登录！' : '请先登录',
    confirmText: '去登录',
    cancelText: '再逛会',
  })
  expiredShown = false
  answeredAt = performance.now()
  // Unless the user has signed in in another window meanwhile.
  if (yes && token === getToken()) await openLogin()
}

/** Codes of wallet and providers that pages handle, even with an HTTP error status. */
const handledCodes = [41001, 40031, 40032, 40033]
const codesWithoutToast = [1001, 1100]
/** Sent by a gateway: the service may have processed the request. */
const gatewayErrors = [502, 503, 504]

/** Gateways refuse an expired session by the HTTP status alone. */
const isExpired = (status: number, code: number) => code === 401 || (status === 401 && !code)
/** Other calls carry no session, so signing in again wouldn't help. */
const needsSession = (url: string, { hideAuth }: CallOptions) =>
  !hideAuth && !isObjectStorage(url) && url !== LoginRegister.oauthToken

/** Returns the result for the caller, and shows error messages. */
function readResponse<T>(
  url: string,
  { status, text }: Answer,
  options: CallOptions,
  sentAt = Infinity,
): ApiResult<T> | undefined {
  const { load = true, isPrompt = true } = options
  const body = fromJson<Partial<ApiResult>>(text)
  const code = Number(body?.code)
  const result = body as ApiResult<T>
  if (status !== 200 && handledCodes.includes(code)) return result
  if (isExpired(status, code) && needsSession(url, options)) {
    void sessionExpired(sentAt)
    return { msg: '请先登录', ...result, code: 401 }
  }
  if (status !== 200 || !body) {
    // Said by a gateway, which has its own limit.
    const isTooLarge = status === 413
    if (load || isPrompt) toast(body?.msg || (isTooLarge ? '文件太大，没有传上去' : '系统错误！'), { ms: 2000 })
    // To refuse a renewal, OAuth needs no message.
    const isRefused = body?.msg || isTooLarge || (url === LoginRegister.oauthToken && [400, 401].includes(status))
    if (!isRefused || gatewayErrors.includes(status)) return undefined
    // Frameworks send some refusals as errors inside the service.
    return { ...result, code: status === 500 && isRefusal(result) ? result.code : status }
  }
  if (body.success || code === 200 || codesWithoutToast.includes(code)) return result
  const message = body.info || body.msg || ''
  if (code === 1004) throw new RequestError(`【request】${message}`)
  if (isPrompt && message) toast(message, { ms: 3000 })
  return result
}

const isObjectStorage = (url: string) => /\/oss\/(endpoint\/)?put-file/.test(url)
export const addressOf = (url: string) => `${$base.baseUrl}/${url.replace(/^\//, '')}`

/** The user's token, if there is one. */
export const bearer = (): Record<string, string> => (getToken() ? { 'Blade-Auth': `Bearer ${getToken()}` } : {})

function headersOf(url: string, { hideAuth, header }: CallOptions): Record<string, string> {
  if (isObjectStorage(url)) return { ...header }
  return { Authorization: `Basic ${$base.client}`, ...(!hideAuth && bearer()), ...header }
}

/** For downloads from an address that a record names. Some calls only need an address to act: they get no token. */
export function bearerFor(url: string) {
  const { origin, host, pathname, href } = new URL(url, location.href)
  const atService = (path: string) => new URL(addressOf(path), location.href)
  const isFile =
    origin === atService('').origin
      ? isPlain(pathname) && $base.documentPaths.some((path) => href.startsWith(atService(path).href))
      : $base.documentHosts.includes(host)
  return isFile ? bearer() : {}
}

const formText = (data: Data) =>
  new URLSearchParams(
    Object.entries(data ?? {}).filter(([, value]) => value !== undefined && value !== null),
  ).toString()

async function whileLoading<T>(load: boolean, call: () => Promise<T>): Promise<T> {
  if (load) loadingShown.value = true
  try {
    return await call()
  } finally {
    if (load) loadingShown.value = false
  }
}

/** Resolves to the new token, if there is one. Rejects without a response. */
let renew: (() => Promise<string | undefined>) | undefined
/** The new tokens, by those that they replace. */
const renewals = new Map<string, Promise<string | undefined>>()

/** Renews each token once, and none of a session that is over. After a failure, the next request tries again. */
function renewedToken(old: string) {
  if (renew && getRefreshToken() && old === getToken() && !renewals.has(old)) {
    const token = renew()
    renewals.set(old, token)
    const forget = () => renewals.delete(old)
    // Some services make the old token last longer instead.
    token.then((renewed) => (renewed && renewed !== old) || forget(), forget)
  }
  return renewals.get(old)
}
/** Renews the session now, and whenever it has expired: phones keep the app open for days. */
export function keepSession(action: typeof renew) {
  renew = action
  return renewedToken(getToken())
}

/**
 * The new token, if the old one may be why the service refused the request. Some paths don't say that the session has
 * expired: to a visitor, a user's own records don't exist.
 */
function renewedAfter({ status, text }: Answer, old: string, mayBeVisitor: boolean) {
  // Most answers needn't be parsed twice.
  if (!mayBeVisitor && status !== 401 && !text.includes('401')) return
  const answer = fromJson<ApiResult>(text)
  const code = Number(answer?.code)
  const isHidden = mayBeVisitor && isRefusal(answer) && !codesWithoutToast.includes(code)
  return isHidden || isExpired(status, code) ? renewedToken(old) : undefined
}

const call = <T>(method: 'GET' | 'POST', url: string, data: Data, options: CallOptions = {}) =>
  whileLoading(options.load ?? true, async () => {
    const query = method === 'GET' ? formText(data) : ''
    const type = options.urlencoded ? 'application/x-www-form-urlencoded' : 'application/json;charset=UTF-8'
    const body = method === 'GET' ? undefined : options.urlencoded ? formText(data) : JSON.stringify(data ?? {})
    const send = () =>
      request(addressOf(url) + (query && `${url.includes('?') ? '&' : '?'}${query}`), {
        method,
        headers: { 'Content-Type': type, ...headersOf(url, options) },
        body,
      })
    const [token, sentAt] = [getToken(), performance.now()]
    const mayBeVisitor = method === 'GET' && isOld(getRenewedAt())
    let answer = await send()
    // Not the renewal itself, which would wait for its own end.
    const isRenewal = url === LoginRegister.oauthToken
    if (!isRenewal && (await renewedAfter(answer, token, mayBeVisitor)) === getToken()) answer = await send()
    // Responses to GET may come from the cache, with an old date.
    if (method === 'POST') syncClock(answer.date)
    return readResponse<T>(url, answer, options, sentAt)
  })

interface Change {
  /** The page that has changed data at the service. The others load again (`onDataChange`). */
  page?: Page
  /** That page has to load again, too: the service refused the change, because it knows of one that the app hasn't seen. */
  refused: boolean
}
export const lastChange = shallowRef<Change>({ refused: false })
export const reportChange = (page?: Page, refused = false) => void (lastChange.value = { page, refused })

function post<T>(url: Path<T>, data?: Data, { reports = true, ...options }: ChangeOptions = {}) {
  const page = reports ? current() : undefined
  const answer = call<T>('POST', url, data, options)
  // Also without an answer: the service may have changed something.
  const report = (result?: ApiResult) =>
    page && Number(result?.code) !== 401 && reportChange(page, !!result && !isOK(result))
  answer.then(report, () => report())
  return answer
}

async function uploadFiles<T>(url: Path<T>, files: File[], options: UploadOptions = {}) {
  const { fields, onProgress, signal } = options
  if (!url) throw new RequestError('【request】文件上传缺失数据url')
  if (options.maxSize && !isObjectStorage(url) && files.some((file) => file.size > options.maxSize!)) {
    toast('图片过大，请重新上传')
    throw new RequestError('【request】请求开始拦截器未通过')
  }
  return whileLoading((options.load ?? true) && !isObjectStorage(url), async () => {
    let result: ApiResult<T> | undefined
    for (const file of files)
      result = readResponse<T>(
        url,
        await upload(addressOf(url), file, { headers: headersOf(url, options), fields, onProgress, signal }),
        options,
      )
    return result
  })
}

/**
 * The client for all requests to the service. Resolves with the service's response, also if that is an error (check
 * `isOK`), or with undefined after an HTTP error without message from the service. Rejects without a response; the caller
 * has to show that. After undefined or a rejection, it is unknown whether the service has processed the request.
 */
export const $http = {
  get: <T>(url: Path<T>, data?: Data, options?: CallOptions) => call<T>('GET', url, data, options),
  /** A POST that changes nothing on any page: a search that the service only takes that way, or an order to pay. */
  query: <T>(url: Path<T>, data?: Data, options?: CallOptions) => call<T>('POST', url, data, options),
  /** Changes something at the service. Lists and other pages' records load again after it. */
  post,
  /** Uploads the files one by one and returns the last response. */
  urlFileUpload: (url: Path<UploadedFile>, { files, ...options }: UploadOptions & { files: File[] }) =>
    uploadFiles(url, files, options),
  /** Opens the picker first; resolves with undefined if the user cancels. */
  urlImgUpload: async (url: Path<UploadedFile>, { count, ...options }: UploadOptions & { count?: number } = {}) =>
    uploadFiles(url, await chooseImages(count), options),
  urlVideoUpload: async (url: Path<UploadedFile>, options?: UploadOptions) =>
    uploadFiles(url, await chooseVideo(), options),
}
