import { open } from '@/platform/pages'

/** Opens the search results, or the goods of a category. */
export const openList = (query: { keyword: string } | { categoryId: string }) =>
  open('pages/mall/home/SearchGoodsList/SearchGoodsList', { data: JSON.stringify(query) })
