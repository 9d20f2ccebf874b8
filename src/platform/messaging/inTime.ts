/** A weak signal leaves calls without an end: after a while they count as lost. */
export const inTime = <T>(call: Promise<T>, ms = 10_000) =>
  Promise.race([call, new Promise<never>((_, reject) => setTimeout(reject, ms, new Error('no connection')))])
