/** For calls that may never end on a weak signal. */
export const withTimeout = <T>(call: Promise<T>, ms = 10_000) =>
  Promise.race([call, new Promise<never>((_, reject) => setTimeout(reject, ms, new Error('no connection')))])
