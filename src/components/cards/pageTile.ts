/** A button that opens a page. */
export interface PageTile {
  name: string
  page: PagePath
  icon?: string
  /** Shown instead of the icon. */
  figure?: number | string
  badge?: number
}
