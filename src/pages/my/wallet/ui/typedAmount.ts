/** Cleans the input of the amount field: digits, one point, two decimals, and at least "0". */
export function typedAmount(text: string): string {
  if (!text || text.startsWith('.')) return '0'
  const [whole = '', ...rest] = text
    .replace(/[^\d.]/g, '')
    .replace(/^0+(?=\d)/, '')
    .split('.')
  const decimals = rest.join('').slice(0, 2)
  return rest.length ? `${whole || '0'}.${decimals}` : whole || '0'
}

/** Converts yuan to fen without rounding errors. */
export function fenOf(amount: string): number {
  const [whole = '0', decimals = ''] = amount.split('.')
  return Number(whole) * 100 + Number(decimals.padEnd(2, '0'))
}
