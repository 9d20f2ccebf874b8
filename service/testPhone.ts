import { randomUUID } from 'node:crypto'
import { LoginRegister } from '../src/api/loginRegister.ts'
import type { Path } from '../src/api/path.ts'
import type { ApiResult } from '../src/api/types.ts'
import { digest, firstAccount } from './accounts.ts'
import { app } from './standIn.ts'

/** For tests: a phone with its own fresh records, signed out until `signIn()`. */
export function testPhone() {
  const headers = new Headers({ 'x-world': randomUUID(), authorization: `Basic ${btoa('kestova-app:phone')}` })

  async function request(path: string, init: RequestInit = {}) {
    const request = new Request(new URL(path, 'http://service'), init)
    for (const [name, value] of headers) request.headers.set(name, value)
    return app.request(request)
  }
  const call = async <T>(path: Path<T>, init?: RequestInit): Promise<ApiResult<T>> => (await request(path, init)).json()

  const phone = {
    headers,
    request,
    useToken: (token = '') => headers.set('blade-auth', `Bearer ${token}`),
    get: <T>(path: Path<T>, query = {}) => call<T>(`${path}?${new URLSearchParams(query)}`),
    /** Sends plain objects as JSON, and forms as they are. */
    post: <T>(path: Path<T>, body: object = {}) =>
      body instanceof URLSearchParams || body instanceof FormData
        ? call(path, { method: 'POST', body })
        : call(path, { method: 'POST', body: JSON.stringify(body), headers: { 'content-type': 'application/json' } }),
    async signIn(username = firstAccount.phone, typed = firstAccount.password) {
      const form = new URLSearchParams({ username, password: digest(typed) })
      const { data } = await phone.post(LoginRegister.oauthToken, form)
      phone.useToken(data.access_token)
      return data
    },
  }
  return phone
}
