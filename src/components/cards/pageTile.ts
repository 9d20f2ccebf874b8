/** A way to a page, under its icon or its count. */
export interface PageTile {
  name: string
  page: PagePath
  icon?: string
  figure?: number | string
  badge?: number
}
