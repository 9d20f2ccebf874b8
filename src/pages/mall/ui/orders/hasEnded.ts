import { leStatus } from '@/api/mallOrders'
import { ordersOf } from '@/composables/wallet/paymentKinds'

/** Whether the orders of a checkout were paid or cancelled, according to the user's list of orders. */
export const hasEnded = (checkout: Parameters<typeof ordersOf>[0]) =>
  ordersOf(checkout).then(
    (orders) => orders.every((order) => leStatus(order) !== 'WAIT_PAY'),
    () => false,
  )
