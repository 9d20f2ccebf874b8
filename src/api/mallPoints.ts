/**
 * Builds a table of labelled values through chained `add` calls, then reads it to find labels and
 * to pick the sign of a points change.
 */
interface Entry<Value> {
  label: string
  value: Value
}

/** Values with labels, in insertion order. `Object.entries` returns only these. */
export class Enum {
  /**
   * Changes and returns the same object, typed with the new key, so `IntegralBusType.BUY.value`
   * compiles after the chain.
   */
  add<Key extends string, Value extends number | string>(key: Key, label: string, value: Value) {
    return Object.assign(this, { [key]: { label, value } } as { [key in Key]: Entry<Value> })
  }
  getLabelByValue(value?: unknown) {
    const entries = Object.values(this as object as Record<string, Entry<unknown>>)
    return entries.find((entry) => entry.value === value)?.label ?? ''
  }
}

/** Why points were added or deducted. */
export const IntegralBusType = new Enum()
  .add('PAST_DUE', '过期积分', 0)
  .add('BUY', '消费积分', 1)
  .add('EXCHANGE', '积分兑换', 2)
  .add('BARTER', '退货换货', 3)
  .add('SYS_GIVE', '系统赠送', 4)
  .add('SYS_DEDUCTION', '系统扣减', 5)

const gains: unknown[] = [IntegralBusType.BUY.value, IntegralBusType.SYS_GIVE.value]
/**
 * Membership is strict, so unknown types count as deductions.
 */
export const signOf = (busType?: unknown) => (gains.includes(busType) ? '+' : '-')
