import { storage } from '@/platform/storage'

export interface Purchase {
  /** Who paid: nobody else is asked to have it credited. */
  userId: string
  /** The receipt. */
  payload: string
  orderNo: string
}

const key = 'pendingPurchases'
const all = () => storage.get<Purchase[]>(key) || []

/** Purchases that were paid and neither credited nor refused: the service is asked again at the next visit. */
export const pendingPurchases = {
  of: (userId: string) => all().filter((kept) => kept.userId === userId),
  add: (purchase: Purchase) => storage.set(key, [...all(), purchase]),
  remove: ({ orderNo }: Purchase) =>
    storage.set(
      key,
      all().filter((kept) => kept.orderNo !== orderNo),
    ),
}
