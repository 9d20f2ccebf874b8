import { computed, proxyRefs, ref } from 'vue'
import type { SkuVO } from '@/api/mall'
import { rowsOf } from '@/utils/request'
import { matrixOf, specificationOf, type Specification } from './specifications'

/** One variant of goods and how many of it, as `variantRows` lets somebody choose them. */
export function useVariant<Sku extends SkuVO>(skus: () => Sku[] | undefined) {
  const matrix = computed(() => matrixOf(skus()))
  const chosen = ref<Specification>({})
  const count = ref(1)
  const sku = computed(() => matrix.value.find(chosen.value))
  /** Of the variant; before one is chosen, of all. */
  const stock = computed(() => sku.value?.stock || rowsOf(skus()).reduce((sum, { stock }) => sum + stock, 0))

  /** A second tap takes a value back. */
  function choose(name: string, value: string) {
    const { [name]: before, ...others } = chosen.value
    chosen.value = before === value ? others : { ...others, [name]: value }
    count.value = 1
  }
  /** Begins with nothing, or with what was chosen before. */
  function start(before?: { skuId: string; goodsSum?: number }) {
    const kept = rowsOf(skus()).find(({ id }) => id === before?.skuId)
    chosen.value = specificationOf(kept?.field)
    if (kept) count.value = before?.goodsSum || 1
  }
  return proxyRefs({ matrix, chosen, count, sku, stock, choose, start })
}
export type Variant = ReturnType<typeof useVariant>
