// The goods of the mall.
import type { CategoryNodeVO, GoodsNature, GoodsVO, SkuVO } from '../../src/api/mall.ts'
import { daysAgo, seedId, seedText } from '../kit.ts'
import { consultants, reportOf } from './machines.ts'

export interface Goods extends GoodsVO {
  price: number
  salesSum: number
  collectSum: number
  skus: SkuVO[]
  /** From the top of the category tree. */
  categoryIds: string[]
  /** Discontinued: still in old orders and lists, but without a page. */
  off?: boolean
}

/** What the goods of one category share, and a line for each. */
interface Family {
  titles: string[]
  picture?: string
  scene?: string
  text: string
  /** Variants with their values; "100米*1.95" costs 1.95 times as much. */
  attributes: [name: string, ...values: string[]][]
  specs: { label: string; value: string }[]
  goods: string[][]
}

const labelled = ([label = '', ...value]: string[]) => ({ label, value: value.join(' ') })

/** A line without a mark starts a category: its path in the tree, its picture, and a photo of the goods in use. */
function families(): Family[] {
  const all: Family[] = []
  for (const line of seedText('goods').split('\n')) {
    const [mark = '', ...cells] = line.split(' ')
    const family = all.at(-1)!
    if (mark === '!') family.text = cells.join(' ')
    else if (mark === '+') family.attributes.push(cells as Family['attributes'][number])
    else if (mark === '=') family.specs.push(labelled(cells))
    else if (mark === '-') family.goods.push(cells)
    else
      all.push({
        titles: mark.split('/'),
        picture: cells[0],
        scene: cells[1],
        text: '',
        attributes: [],
        specs: [],
        goods: [],
      })
  }
  return all
}

const address = (picture?: string) => (picture ? `/static/seed/${picture}` : undefined)
const idOf = (titles: string[]) => seedId(`category ${titles.join('/')}`)
const idsOf = (titles: string[]) => titles.map((_, i) => idOf(titles.slice(0, i + 1)))

const tree = (below: Family[], depth = 0): CategoryNodeVO[] =>
  [...new Set(below.map(({ titles }) => titles[depth]!))].map((title) => {
    const inIt = below.filter(({ titles }) => titles[depth] === title)
    const { titles, picture } = inIt[0]!
    const id = idOf(titles.slice(0, depth + 1))
    return depth === titles.length - 1
      ? { id, title, image: address(picture) }
      : { id, title, children: tree(inIt, depth + 1) }
  })
export const seedTree = tree(families())

/** The menu on the mall's home page: categories of the first and second level. */
export const seedMenu = [
  '主体材料/水泥砂石',
  '主体材料/砖瓦砌块',
  '主体材料/模板木方',
  '水电材料/管材管件',
  '水电材料/电线电缆',
  '装饰材料/涂料防水',
  '门窗幕墙',
  '五金工具',
  '劳保用品',
  '工程机械',
].map((place, i) => ({
  id: idOf(place.split('/')),
  name: place.split('/').at(-1)!,
  image: `/static/seed/mall-${i + 1}.png`,
}))

/** All combinations of the values. Some don't exist or are sold out. */
function skusOf({ attributes }: Family, price: number, image: string | undefined, name: string): SkuVO[] {
  let rows: { values: [name: string, value: string][]; price: number }[] = [{ values: [], price }]
  for (const [attribute, ...values] of attributes)
    rows = rows.flatMap((row) =>
      values.map((text) => {
        const [value = '', factor = 1] = text.split('*')
        return { values: [...row.values, [attribute, value]], price: row.price * Number(factor) }
      }),
    )
  return rows
    .map(({ values, price }, i) => ({
      id: seedId(`${name} sku ${i}`),
      field: JSON.stringify(Object.fromEntries(values)),
      price: Math.round(price / 10) * 10,
      stock: i % 7 === 5 ? 0 : i % 7 === 3 ? 3 : 40 + ((i * 67) % 400),
      image,
    }))
    .filter((_, i) => i % 13 !== 8)
}

/** Longitude, latitude and address of warehouses and machines. */
const markets: NonNullable<GoodsVO['coordinate']>[] = [
  [106.6302, 26.6477, '贵州省贵阳市观山湖区长岭北路建材市场 A 区 12 号'],
  [106.9271, 27.7255, '贵州省遵义市红花岗区南宫山建材城 6 栋'],
  [105.9476, 26.2455, '贵州省安顺市西秀区黔中大道钢材物流园'],
]
const yards: typeof markets = [
  [106.6231, 26.6783, '贵州省贵阳市白云区麦架镇机械市场 3 号场地'],
  [106.7459, 26.5698, '贵州省贵阳市南明区龙洞堡二手机械交易中心'],
  [106.4697, 26.5514, '贵州省贵阳市清镇市百花大道停机场'],
  [107.0369, 27.7093, '贵州省遵义市新蒲新区机械展场'],
  [105.2927, 27.3021, '贵州省毕节市七星关区碧阳大道停机场'],
]

const promises: Record<string, string> = {
  门窗幕墙: '五年质保,上门安装,破损包赔',
  工程机械: '到场试机,手续齐全,可办分期',
}

export function seedGoods(): Goods[] {
  let machines = 0
  return families().flatMap((family, at) =>
    family.goods.map(([brand = '', fen, sold, followers, ...words], i): Goods => {
      const name = words.join(' ')
      const [root = '', group] = family.titles
      const isMachine = root === '工程机械'
      const goodsNature: GoodsNature = !isMachine ? 0 : group === '二手机' ? 2 : 1
      const thumbnail = address(family.picture)
      const scene = address(family.scene)
      const goods: Goods = {
        id: seedId(`goods ${brand}${name}`),
        goodsNature,
        name,
        brand,
        thumbnail,
        gallery: [thumbnail, scene].filter(Boolean).join(),
        price: Number(fen),
        salesSum: Number(sold),
        collectSum: Number(followers),
        categoryIds: idsOf(family.titles),
        skus: skusOf(family, Number(fen), thumbnail, brand + name),
        specs: family.specs,
        detail: `<p>${family.text || `${brand}${name}，现货供应，支持开票。`}</p>${scene ? `<p><img src="${scene}"></p>` : ''}`,
        afterSale: promises[root] ?? '七天无理由,正品保障,破损包赔',
        coordinate: markets[(at + i) % markets.length],
        ynMeasure: root === '门窗幕墙' ? 1 : 0,
        measureId: root === '门窗幕墙' ? seedId(`measure ${family.titles[1]}`) : undefined,
      }
      if (!isMachine) return goods
      const number = machines++
      return {
        ...goods,
        skus: goods.skus.map((sku) => ({ ...sku, stock: Math.min(sku.stock, goodsNature === 2 ? 1 : 6) })),
        // One machine has no location yet, another no seller.
        coordinate: number === 6 ? undefined : yards[number % yards.length],
        salasMan: number === 7 ? undefined : consultants[number % consultants.length],
        seeTime: '周一至周六 09:00-17:30',
        eventReportData: goodsNature === 2 ? reportOf(number) : undefined,
      }
    }),
  )
}

/** Discontinued, but in an old order. */
export const goneGoods: Goods = {
  id: seedId('goods gone'),
  goodsNature: 0,
  name: '老款塑料安全帽 一字型',
  brand: '山盾',
  thumbnail: address('goods-helmet.jpg'),
  price: 990,
  salesSum: 640,
  collectSum: 8,
  skus: [{ id: seedId('goods gone sku'), field: '{"颜色":"黄色"}', price: 990, stock: 0 }],
  categoryIds: idsOf(['劳保用品', '头部防护', '安全帽']),
  off: true,
}

const buyers = ['周**', '陈**', '罗**', '石**', '', '韦**', '潘**', '吴**', '龙**']
const faces = ['a', 'd', 'e', 'b', '', 'c', '', 'f']
const opinions: [stars: number, text: string, pictures: number][] = [
  [5, '到货快，司机帮着卸了车，数量一件不差。', 2],
  [5, '第三次回购，质量稳定，送检一次过。', 0],
  [4, '东西不错，路上破了两件，客服当天就补发了。', 1],
  [5, '', 0],
  [3, '价格还行，比约定的晚到一天，耽误了半天工。', 0],
  [5, '工地上用了两个月，没有毛病。比本地市场便宜，还带票。', 3],
  [4, '和样品一致，工人一看说明就会装。', 0],
  [2, '发错了规格，换货花了四天。', 1],
  [5, '老板实在，多送了几件备用。', 0],
]
const scenes = ['site', 'hall', 'steel', 'brick']

const bought = ({ skus }: Goods, i: number) => skus[(i * 5) % skus.length]!.field
const time = (i: number) => `${String(8 + (i % 12)).padStart(2, '0')}:${10 + ((i * 13) % 50)}:00`

export const seedComments = (goods: Goods) =>
  Array.from({ length: Math.min(26, Math.ceil(goods.salesSum / 400)) }, (_, i) => {
    const [commentStart, commentText, pictures] = opinions[(i + goods.collectSum) % opinions.length]!
    const face = faces[i % faces.length]
    return {
      avatar: face && `/static/seed/face-${face}.jpg`,
      userName: buyers[i % buyers.length],
      commentStart,
      commentText,
      field: bought(goods, i),
      image: scenes
        .slice(0, pictures)
        .map((scene) => `/static/seed/work-${scene}.jpg`)
        .join(),
      createTime: daysAgo(i * 3 + 2, time(i)),
    }
  })

export const seedBuyLogs = (goods: Goods) =>
  Array.from({ length: Math.min(25, goods.salesSum) }, (_, i) => ({
    name: buyers[(i * 4) % buyers.length] || '匿名用户',
    buyTime: daysAgo(i * 2 + 1, time(i)),
    sku: bought(goods, i + 1),
  }))
