import { formatValue, type Sheet } from 'hucre'

export interface SheetCell {
  text: string
  isNumber: boolean
  colspan: number
  rowspan: number
}

const isFilled = (value: unknown) => value !== null && value !== undefined && value !== ''

/** The rows as they are read: values in their format, a merged area as one cell, nothing beyond the last value. */
export function sheetCells({ rows, cells, merges = [] }: Pick<Sheet, 'rows' | 'cells' | 'merges'>): SheetCell[][] {
  const height = rows.findLastIndex((row) => row.some(isFilled)) + 1
  const width = rows.reduce((width, row) => Math.max(width, row.findLastIndex(isFilled) + 1), 0)

  const merged = new Map<string, { colspan: number; rowspan: number } | 'covered'>()
  for (const { startRow, startCol, endRow, endCol } of merges) {
    const [bottom, right] = [Math.min(endRow + 1, height), Math.min(endCol + 1, width)]
    for (let row = startRow; row < bottom; row++)
      for (let col = startCol; col < right; col++) merged.set(`${row},${col}`, 'covered')
    merged.set(`${startRow},${startCol}`, { colspan: right - startCol, rowspan: bottom - startRow })
  }

  return rows.slice(0, height).map((values, row) =>
    Array.from({ length: width }, (_, col) => col).flatMap((col) => {
      const key = `${row},${col}`
      const span = merged.get(key)
      if (span === 'covered') return []
      const value = values[col]
      const isDate = value instanceof Date
      const format = cells?.get(key)?.style?.numFmt ?? (isDate ? 'yyyy-mm-dd' : 'General')
      const text = isFilled(value) ? formatValue(value, format) : ''
      return { text, isNumber: typeof value === 'number' || isDate, colspan: 1, rowspan: 1, ...span }
    }),
  )
}
