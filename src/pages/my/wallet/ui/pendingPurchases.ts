import { storage } from '@/platform/storage'

export interface Purchase {
  /** The receipt. */
  payload: string
  orderNo: string
}

const key = 'pendingPurchases'
const all = (): Purchase[] => storage.get<Purchase[]>(key) || []

/** Purchases that were paid and not yet credited: asked for again until the service accepts them. */
export const pendingPurchases = {
  all,
  add: (purchase: Purchase) => storage.set(key, [...all(), purchase]),
  remove: ({ orderNo }: Purchase) =>
    storage.set(
      key,
      all().filter((kept) => kept.orderNo !== orderNo),
    ),
}
