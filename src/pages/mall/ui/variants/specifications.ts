import type { SkuVO } from '@/api/mall'
import { fromJson, recordOf, rowsOf } from '@/utils/request'

/** Values by the names of their specifications. */
export type Specification = Record<string, string>

/** What a variant's `field` says, or as much of one as somebody has chosen. */
export const specificationOf = (field?: string | null): Specification => recordOf(fromJson<Specification>(field)) ?? {}

/** The variants of goods, by what there is to choose. */
export function matrixOf<Sku extends SkuVO>(skus?: Sku[]) {
  const variants = rowsOf(skus).map((sku) => ({ sku, values: specificationOf(sku.field) }))
  const groups = new Map<string, Set<string>>()
  for (const { values } of variants)
    for (const [name, value] of Object.entries(values))
      groups.set(name, (groups.get(name) ?? new Set<string>()).add(value))
  const names = [...groups.keys()]
  const isWhole = (chosen: Specification) => names.every((name) => name in chosen)

  /** The variant that is chosen once every specification has its value. */
  const find = (chosen: Specification) =>
    isWhole(chosen)
      ? variants.find(({ values }) => names.every((name) => values[name] === chosen[name]))?.sku
      : undefined

  /** While something else is open every value can be chosen; the last one must lead to goods that are there. */
  function canChoose(chosen: Specification, name: string, value: string) {
    const next = { ...chosen, [name]: value }
    return !isWhole(next) || (find(next)?.stock ?? 0) > 0
  }
  return { groups: names.map((name) => ({ name, values: [...groups.get(name)!] })), find, canChoose }
}
