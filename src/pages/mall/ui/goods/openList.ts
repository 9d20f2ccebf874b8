import { open } from '@/platform/pages'

/** The goods with a word in their name, or those of a category. */
export const openList = (query: { keyword: string } | { categoryId: string }) =>
  open('pages/mall/home/SearchGoodsList/SearchGoodsList', { data: JSON.stringify(query) })
