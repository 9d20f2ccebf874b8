import { computed, proxyRefs, ref } from 'vue'
import type { SkuVO } from '@/api/mall'
import { rowsOf } from '@/utils/request'
import { matrixOf, specificationOf, totalStock, type Specification } from './specifications'

/** The user's selection in `variantRows`. */
export function useVariant<Sku extends SkuVO>(skus: () => Sku[] | undefined) {
  const matrix = computed(() => matrixOf(skus()))
  const chosen = ref<Specification>({})
  const count = ref(1)
  const sku = computed(() => matrix.value.find(chosen.value))
  /** The stock of all variants, until one is selected. */
  const stock = computed(() => Number(sku.value?.stock) || totalStock(skus()))

  /** Choosing a value again clears it. */
  function choose(name: string, value: string) {
    const { [name]: current, ...others } = chosen.value
    chosen.value = current === value ? others : { ...others, [name]: value }
    count.value = 1
  }
  /** Starts with the variant of a cart item, or with no selection. */
  function start(current?: { skuId: string; goodsSum?: number }) {
    const saved = rowsOf(skus()).find(({ id }) => id === current?.skuId)
    chosen.value = specificationOf(saved?.field)
    if (saved) count.value = current?.goodsSum || 1
  }
  return proxyRefs({ matrix, chosen, count, sku, stock, choose, start })
}
export type Variant = ReturnType<typeof useVariant>
