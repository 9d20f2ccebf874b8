import { specificationOf } from './specifications'

/** The values in a variant's `field`, such as "红色,100米". */
export const skuText = (field?: string) => Object.values(specificationOf(field)).join()
