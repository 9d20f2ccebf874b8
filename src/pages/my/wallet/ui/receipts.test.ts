import { expect, test, vi } from 'vitest'
import { finishPurchase } from '@/platform/payment/purchase'
import { $http } from '@/utils/request'
import { creditReceipt, finishOthers, keepReceipt, receipts } from './receipts'

vi.mock('@/platform/payment/purchase', () => ({ finishPurchase: vi.fn<() => void>() }))

test('Apple keeps a purchase until the service has credited it, for its first order', async () => {
  const bought = { transaction: '7', productIdentifier: '30', receipt: 'receipt 7' }
  const post = vi.spyOn($http, 'post').mockRejectedValueOnce(new Error('no answer'))
  expect(await creditReceipt(keepReceipt('1', bought))).toBeUndefined()
  expect(finishPurchase).not.toHaveBeenCalled()
  post.mockResolvedValueOnce({ code: 200, data: undefined })
  expect(await creditReceipt(keepReceipt('2', bought))).toBe(true)
  expect(post.mock.lastCall?.[1]).toEqual({ payload: 'receipt 7', orderNo: '1' })
  expect(finishPurchase).toHaveBeenCalledWith('7')
  expect(receipts.own()).toEqual([])
})

test('the receipt of the next purchase names no earlier one of another amount', async () => {
  for (const id of ['8', '9'])
    keepReceipt(id, { transaction: id, productIdentifier: `amount ${id}`, receipt: 'receipt' })
  vi.mocked(finishPurchase).mockClear()
  await finishOthers('amount 9')
  expect(vi.mocked(finishPurchase).mock.calls).toEqual([['8']])
})
