import { formatValue, type Sheet } from 'hucre'

export interface SheetCell {
  text: string
  isNumber: boolean
  colspan: number
  rowspan: number
}

const isFilled = (value: unknown) => value !== null && value !== undefined && value !== ''

/** The table's cells with formatted values, without empty rows and columns at the end. Merged cells are one cell. */
export function sheetCells({ rows, cells, merges = [] }: Pick<Sheet, 'rows' | 'cells' | 'merges'>): SheetCell[][] {
  const height = rows.findLastIndex((row) => row.some(isFilled)) + 1
  const width = rows.reduce((width, row) => Math.max(width, row.findLastIndex(isFilled) + 1), 0)

  const merged = new Map(merges.map((area) => [`${area.startRow},${area.startCol}`, area]))
  /** By column: the last row that a merged area covers. */
  const covered = Array<number>(width).fill(-1)

  return rows.slice(0, height).map((values, row) =>
    Array.from({ length: width }, (_, col) => col).flatMap((col) => {
      if (covered[col]! >= row) return []
      const key = `${row},${col}`
      const { endRow = row, endCol = col } = merged.get(key) ?? {}
      covered.fill(endRow, col, endCol + 1)
      const value = values[col]
      const isDate = value instanceof Date
      const format = cells?.get(key)?.style?.numFmt ?? (isDate ? 'yyyy-mm-dd' : 'General')
      const text = isFilled(value) ? formatValue(value, format) : ''
      return {
        text,
        isNumber: typeof value === 'number' || isDate,
        colspan: Math.min(endCol + 1, width) - col,
        rowspan: Math.min(endRow + 1, height) - row,
      }
    }),
  )
}
