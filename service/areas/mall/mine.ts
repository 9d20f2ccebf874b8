/*
 * Gathers the figures for a member's own page in one reply: follows, footprints, appointments,
 * points, balance and orders by state. It stores nothing and computes each figure from the other
 * modules' records on request.
 */
import { Mall } from '../../../src/api/mall.ts'
import { own, signedIn } from '../../accounts.ts'
import { get } from '../../kit.ts'
import { walletOf } from '../../wallet.ts'
import { appointments } from './appointments.ts'
import { countOrders } from './orders.ts'
import { pointsOf } from './points.ts'
import { follows, footprints } from './visits.ts'

// The balance goes out in hundredths of a yuan, as the wallet holds it.
get(Mall.mineTj, (call) => {
  const { userId } = signedIn(call)
  return {
    collectNum: own(call, follows(call.world)).length,
    footprintNum: own(call, footprints(call.world)).length,
    mineScoreNum: pointsOf(call.world, userId),
    mineMoneyNum: walletOf(call.world, userId).total,
    subscribeNum: own(call, appointments(call.world)).length,
    allOrderNum: countOrders(call, 0),
    stayPayNum: countOrders(call, 1),
    staySendNum: countOrders(call, 2),
    stayHarvestNum: countOrders(call, 3),
    refundOfReturnNum: countOrders(call, 5),
  }
})
