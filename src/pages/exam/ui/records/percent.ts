/** A rate from 0 to 1 in whole per cent; none is 0. */
export const percent = (rate?: number | string | null) => (Number(rate ?? 0) * 100).toFixed(0)
