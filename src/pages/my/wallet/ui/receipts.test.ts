import { expect, test, vi } from 'vitest'
import { finishPurchase } from '@/platform/payment/purchase'
import { $http } from '@/utils/request'
import { creditReceipt, keepReceipt, receipts } from './receipts'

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
