import { fromJson } from '@/utils/fromJson'
import { recordOf } from '@/utils/received'

/** The chosen specifications of a variant's `field`: "红色,100米"; nothing where there are none. */
export const skuText = (field?: string) => Object.values(recordOf(fromJson<object>(field)) ?? {}).join()
