import type { Address } from '@/platform/pages'

/** A way to a page, under its icon or its count. */
export interface PageTile {
  name: string
  page: Address
  icon?: string
  figure?: number | string
  badge?: number
}
