import { expect, test, vi } from 'vitest'
import { askOnce } from './askOnce'

test('asks once for each code; who asks meanwhile shares the answer', async () => {
  const ask = vi.fn<(code: string) => Promise<{ code: number; data: string[] }>>(async (code) => ({
    code: 200,
    data: [code],
  }))
  const regions = askOnce(ask)
  expect(await Promise.all([regions('52'), regions('52'), regions()])).toMatchObject([
    { data: ['52'] },
    { data: ['52'] },
    { data: [''] },
  ])
  await regions('52')
  expect(ask).toHaveBeenCalledTimes(2)
})

test.each([
  ['lost', async () => Promise.reject(new Error('lost'))],
  ['refused', async () => ({ code: 400, data: [] })],
  ['broken', async () => undefined],
])('a %s answer is asked for again at once, and the good one kept', async (_, fail) => {
  const ask = vi.fn<() => Promise<{ code: number; data: string[] } | undefined>>(fail)
  const regions = askOnce(ask)
  const again = () => regions('52').catch(() => undefined)
  const retry = again().then(() => {
    ask.mockResolvedValue({ code: 200, data: ['贵阳市'] })
    return again()
  })
  await again()
  expect(await retry).toMatchObject({ data: ['贵阳市'] })
  await again()
  expect(ask).toHaveBeenCalledTimes(2)
})
