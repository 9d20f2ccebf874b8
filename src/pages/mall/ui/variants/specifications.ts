import type { SkuVO } from '@/api/mall'
import { fromJson, recordOf, rowsOf } from '@/utils/request'

/** For example { 颜色: '红' }. */
export type Specification = Record<string, string>

/** Reads the `field` of a variant. */
export const specificationOf = (field?: string | null): Specification => recordOf(fromJson<Specification>(field)) ?? {}

/** The service may send amounts as text. */
export const totalStock = (skus?: SkuVO[]) => rowsOf(skus).reduce((sum, { stock }) => sum + (Number(stock) || 0), 0)

/** Finds variants of an item by their specifications. */
export function matrixOf<Sku extends SkuVO>(skus?: Sku[]) {
  const variants = rowsOf(skus).map((sku) => ({ sku, values: specificationOf(sku.field) }))
  const groups = new Map<string, Set<string>>()
  for (const { values } of variants)
    for (const [name, value] of Object.entries(values))
      groups.set(name, (groups.get(name) ?? new Set<string>()).add(value))
  const names = [...groups.keys()]
  const isComplete = (chosen: Specification) => names.every((name) => name in chosen)

  /** Undefined until a value is chosen for every specification. */
  const find = (chosen: Specification) =>
    isComplete(chosen)
      ? variants.find(({ values }) => names.every((name) => values[name] === chosen[name]))?.sku
      : undefined

  /** Only the last choice is limited: it must lead to a variant in stock. */
  function canChoose(chosen: Specification, name: string, value: string) {
    const next = { ...chosen, [name]: value }
    return !isComplete(next) || (find(next)?.stock ?? 0) > 0
  }
  return { groups: names.map((name) => ({ name, values: [...groups.get(name)!] })), find, canChoose }
}
