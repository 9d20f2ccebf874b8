import { specificationOf } from './specifications'

/** The chosen specifications of a variant's `field`: "红色,100米"; nothing where there are none. */
export const skuText = (field?: string) => Object.values(specificationOf(field)).join()
