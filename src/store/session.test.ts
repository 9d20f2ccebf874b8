import { expect, test, vi } from 'vitest'
import { getRefreshToken, setRefreshToken } from '@/utils/authStorage'
import { useSession } from './session'

test('a renewed session keeps its refresh token unless the service sends a new one', async () => {
  setRefreshToken('old')
  for (const [sent, kept] of [
    [{}, 'old'],
    [{ refresh_token: 'new' }, 'new'],
  ] as const) {
    vi.stubGlobal('fetch', async () => Response.json({ code: 200, data: { access_token: 'a', ...sent } }))
    expect(await useSession().refreshToken()).toBe('a')
    expect(getRefreshToken()).toBe(kept)
  }
})
