/** Converts a rate from 0 to 1 to whole per cent. */
export const percent = (rate?: number | string | null) => (Number(rate ?? 0) * 100).toFixed(0)
