/** A weak signal leaves calls without an end: after ten seconds they count as lost. */
export const inTime = <T>(call: Promise<T>) =>
  Promise.race([call, new Promise<never>((_, reject) => setTimeout(reject, 10_000, new Error('no connection')))])
