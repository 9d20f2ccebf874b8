import { ref, shallowRef } from 'vue'
import type { Path } from '@/api/path'
import type { ApiResult, UploadedFile } from '@/api/types'
import { $base } from '@/config/base'
import { confirm, shownToast, toast } from '@/platform/dialogs'
import { chooseImages, chooseVideo } from '@/platform/media'
import { request, upload, type Answer } from '@/platform/network'
import { backTo, current, open, userBack, type Page } from '@/platform/pages'
import { getToken, isSignedIn } from '@/utils/authStorage'
import { syncClock } from '@/utils/chinaTime'
import { fromJson, isRefusal, RequestError } from './answers'

export * from './answers'

interface CallOptions {
  /** Shows the app-wide loading state while the call runs. */
  load?: boolean
  /** Toasts the message of a refused answer. */
  isPrompt?: boolean
  /** Sends the body form-encoded instead of as JSON. */
  urlencoded?: boolean
  /** Leaves the bearer header out although a token is stored. */
  hideAuth?: boolean
  header?: Record<string, string>
}
interface UploadOptions extends CallOptions {
  /** Largest accepted file, in bytes. */
  maxSize?: number
  /** Further form fields beside the file. */
  fields?: Record<string, string>
  onProgress?: (part: number) => void
}
type Data = object | undefined

/** For what the app sends by itself: nobody waits for it, or reads that it failed. */
export const quietly: CallOptions = { load: false, isPrompt: false }

/** For calls that failed: only a lost answer is the network's fault. */
export function tellLost(error: unknown): undefined {
  console.debug(error)
  if (!isRefusal(error)) toast('网络错误，请重试')
}

/** An error came over the way, but what was sent has arrived: nobody is left to read that it failed. */
export const unsayError = () => (shownToast.value = undefined)

/** One flag, not a count: the first call to end switches it off. */
export const loadingShown = ref(false)

const loginPage = 'pages/loginRegister/loginRegister'
export const openLogin = async (query: { type?: 'yes' } = {}) => (await backTo(loginPage)) || open(loginPage, query)

let expiredShown = false
async function sessionExpired() {
  if (expiredShown) return openLogin()
  expiredShown = true
  const token = getToken()
  const yes = await confirm({
    title: '温馨提示',
    text: isSignedIn() ? '登录失效，请重新登录！' : '请先登录',
    confirmText: '去登录',
    cancelText: '再逛会',
  })
  expiredShown = false
  // Another window has signed in meanwhile.
  if (token !== getToken()) return
  if (yes) await openLogin()
  // Another refusal has opened it below the question.
  else if (current()?.path === loginPage) await userBack()
}

/** Wallet and provider codes that come with an error status, and that their pages handle. */
const forTheCaller = [41001, 40031, 40032, 40033]
const silent = [1001, 1100]
/** Of whoever passes calls on to the service, and can't know what became of them. */
const onTheWay = [502, 503, 504]

/** Turns the service's answer into the caller's result, and tells the person what went wrong. */
function judge<T>({ status, text }: Answer, { load = true, isPrompt = true }: CallOptions): ApiResult<T> | undefined {
  const body = fromJson<Partial<ApiResult>>(text)
  const code = Number(body?.code)
  const result = body as ApiResult<T>
  if (status !== 200 && forTheCaller.includes(code)) return result
  if (status !== 200 || !body) {
    if (load || isPrompt) toast(body?.msg || '系统错误！', { ms: 2000 })
    return body?.msg && !onTheWay.includes(status) ? { ...result, code: status } : undefined
  }
  if (body.success || code === 200 || silent.includes(code)) return result
  const message = body.info || body.msg || ''
  if (code === 1004) throw new RequestError(`【request】${message}`)
  if (code === 401) void sessionExpired()
  else if (isPrompt && message) toast(message, { ms: 3000 })
  return result
}

const isObjectStorage = (url: string) => /\/oss\/(endpoint\/)?put-file/.test(url)
export const addressOf = (url: string) => `${$base.baseUrl}/${url.replace(/^\//, '')}`

function headersOf(url: string, { hideAuth, header }: CallOptions): Record<string, string> {
  if (isObjectStorage(url)) return { ...header }
  const token = hideAuth ? '' : getToken()
  return { Authorization: `Basic ${$base.client}`, ...(token && { 'Blade-Auth': `Bearer ${token}` }), ...header }
}

/** For what is fetched outside the client: the token goes to the service and to the document hosts of the settings. */
export function bearerFor(url: string): Record<string, string> {
  const { origin, host } = new URL(url, location.href)
  const own = new URL($base.baseUrl || '/', location.href).origin === origin
  return getToken() && (own || $base.documentHosts.includes(host)) ? { 'Blade-Auth': `Bearer ${getToken()}` } : {}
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

let renewal: Promise<boolean> | undefined
/** While the session is renewed, the first page asks with the old token already: what that is refused goes again. */
export function retryAfterRefresh<T>(job: Promise<T>) {
  renewal = job.then(
    () => true,
    () => false,
  )
  void renewal.then(() => (renewal = undefined))
  return job
}
const isExpired = ({ text }: Answer) => Number(fromJson<Partial<ApiResult>>(text)?.code) === 401

const call = <T>(method: 'GET' | 'POST', url: string, data: Data, options: CallOptions = {}) =>
  whileLoading(options.load ?? true, async () => {
    const query = method === 'GET' ? formText(data) : ''
    const type = options.urlencoded ? 'application/x-www-form-urlencoded' : 'application/json;charset=UTF-8'
    const body = method === 'GET' ? undefined : options.urlencoded ? formText(data) : JSON.stringify(data ?? {})
    const ask = () =>
      request(addressOf(url) + (query && `${url.includes('?') ? '&' : '?'}${query}`), {
        method,
        headers: { 'Content-Type': type, ...headersOf(url, options) },
        body,
      })
    const renewed = renewal
    const answer = await ask()
    // What was only read may be an older answer that the phone kept.
    if (method === 'POST') syncClock(answer.date)
    return judge<T>(renewed && isExpired(answer) && (await renewed) ? await ask() : answer, options)
  })

/** The page that sent something last: what others show may have changed by it. */
export const lastChange = shallowRef<{ page?: Page }>({})
export const reportChange = (page: Page) => void (lastChange.value = { page })

/** What was answered with rows was only asked for. A lost answer may have changed something all the same. */
function post<T>(url: Path<T>, data?: Data, options?: CallOptions) {
  const page = getToken() && options?.load !== false ? current() : undefined
  const answer = call<T>('POST', url, data, options)
  const tell = (came?: ApiResult<unknown>) =>
    page && !Array.isArray(came?.data) && !Object(came?.data).records && reportChange(page)
  answer.then(tell, () => tell())
  return answer
}

async function send<T>(url: Path<T>, files: File[], options: UploadOptions = {}) {
  const { fields, onProgress } = options
  if (!url) throw new RequestError('【request】文件上传缺失数据url')
  if (options.maxSize && !isObjectStorage(url) && files.some((file) => file.size > options.maxSize!)) {
    toast('图片过大，请重新上传')
    throw new RequestError('【request】请求开始拦截器未通过')
  }
  return whileLoading((options.load ?? true) && !isObjectStorage(url), async () => {
    let result: ApiResult<T> | undefined
    for (const file of files)
      result = judge<T>(
        await upload(addressOf(url), file, { headers: headersOf(url, options), fields, onProgress }),
        options,
      )
    return result
  })
}

/**
 * The one way to the service. A call resolves with its answer, or with nothing after an HTTP error without the service's
 * own words, of which the person was told; it rejects when no answer came, and the caller says what that means there.
 * After both nobody knows whether the service acted.
 */
export const $http = {
  get: <T>(url: Path<T>, data?: Data, options?: CallOptions) => call<T>('GET', url, data, options),
  post,
  /** Uploads each file; the last answer is the result. */
  urlFileUpload: (url: Path<UploadedFile>, { files, ...options }: UploadOptions & { files: File[] }) =>
    send(url, files, options),
  /** Lets the user choose first; no choice ends it without a result. */
  urlImgUpload: async (url: Path<UploadedFile>, { count, ...options }: UploadOptions & { count?: number } = {}) =>
    send(url, await chooseImages(count), options),
  urlVideoUpload: async (url: Path<UploadedFile>, options?: UploadOptions) => send(url, await chooseVideo(), options),
}
