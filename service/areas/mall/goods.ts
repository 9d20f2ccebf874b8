/*
 * Answers the shop's browsing requests, from the home page and search to the product page with its
 * reviews. Lists start from `goodsOnSale` and go out through `listed`, whereas requests for one
 * product use `goodsOf`. Opening a product page also leaves a footprint, so that read changes
 * stored data.
 */
import { Mall, type GoodsVO } from '../../../src/api/mall.ts'
import { get, page, Refusal } from '../../kit.ts'
import { seedMenu, seedTree, type Goods } from '../../seeds/goods.ts'
import { questionsOn } from './questions.ts'
import { buyLogsOf, commentsOn, goodsOf, goodsOnSale, listed } from './shelf.ts'
import { isFollowed, leaveFootprint } from './visits.ts'

get(Mall.categoryTree, () => seedTree)

/** Sorts by a field in descending order, or with `up` in ascending order. */
const by =
  (field: 'price' | 'salesSum', up = false) =>
  (a: Goods, b: Goods) =>
    (up ? 1 : -1) * (a[field] - b[field])

get(Mall.goodsHome, ({ world }) => {
  // Sorted once for both shelves: the first eight sell best, and the last four, with the lowest
  // sales, fill the list of new goods.
  const best = goodsOnSale(world).toSorted(by('salesSum'))
  return { categoryVOS: seedMenu, salesSumVOS: best.slice(0, 8).map(listed), newsGoodsVOS: best.slice(-4).map(listed) }
})

/** On the page of a product, others of its category come first. */
get(Mall.recommendList, ({ world, input }) => {
  const beside = input.goodsId ? goodsOnSale(world).find(({ id }) => id === input.goodsId) : undefined
  // Counts shared categories: a product in two of the categories of `beside` scores 2 and precedes
  // one scoring 1. Without `beside` all score 0, and the stable sort keeps the existing order.
  const near = ({ categoryIds }: Goods) => categoryIds.filter((id) => beside?.categoryIds.includes(id)).length
  const rows = goodsOnSale(world)
    .filter((goods) => goods !== beside && goods.collectSum > 50)
    .toSorted((a, b) => near(b) - near(a))
  return page(rows, input, listed)
})

const isIn = (categoryId?: string) => (goods: Goods) => !categoryId || goods.categoryIds.includes(categoryId)

get(Mall.goodsList, ({ world, input }) => {
  const { keyword = '', categoryId, ascs, descs } = input
  // Every word has to match, in any order.
  const words = keyword.toLowerCase().split(/\s+/)
  // An empty keyword splits into one empty word, which every name contains, so nothing is filtered
  // out.
  const rows = goodsOnSale(world)
    .filter(isIn(categoryId))
    .filter(({ brand, name }) => words.every((word: string) => `${brand}${name}`.toLowerCase().includes(word)))
  // `descs` decides the direction, and `sales_sum` in it selects sales; anything else sorts by
  // price. Sorting in place is fine because `filter` has made a new array.
  if (ascs || descs) rows.sort(by(descs === 'sales_sum' ? 'salesSum' : 'price', !descs))
  return page(rows, input, listed)
})

/** Machines, which can be viewed at their location. */
get(Mall.lbsList, ({ world, input }) =>
  goodsOnSale(world)
    .filter(({ goodsNature }) => goodsNature)
    .filter(isIn(input.categoryId))
    .map(listed),
)

get(Mall.goodsDetails, (call): GoodsVO => {
  const goods = goodsOf(call.world, call.input.id)
  // Comes before `leaveFootprint`, so goods that are off sale leave no trace in the history.
  if (goods.off) throw new Refusal('商品已下架')
  leaveFootprint(call, goods)
  // The full lists are needed for the two totals, though the page shows just two entries of each.
  const [comments, questions] = [commentsOn(call.world, goods), questionsOn(call.world, goods.id)]
  return {
    ...goods,
    ynCollect: isFollowed(call, goods.id),
    buyLogList: buyLogsOf(call.world, goods).slice(0, 3),
    commentList: comments.slice(0, 2),
    commentNum: comments.length,
    faqList: questions.slice(0, 2),
    faqNum: questions.length,
  }
})

get(Mall.goodsBuyLog, ({ world, input }) => page(buyLogsOf(world, goodsOf(world, input.goodsId)), input))
get(Mall.commentList, ({ world, input }) => page(commentsOn(world, goodsOf(world, input.goodsId)), input))
