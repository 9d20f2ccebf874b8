import { asAddress } from '@/platform/pages'

/**
 * The pages that a card may open, with what it may tell them. Anybody can send a card: here are those that show what
 * everybody may see, and do nothing by themselves.
 */
const cardPages = {
  'pages/mall/home/GoodsDetails/GoodsDetails': ['id', 'goodsNature'],
  'pages/mall/my/myIntegral/IntegralGoodsDetails/IntegralGoodsDetails': ['id'],
  'pages/exam/course/demand/details': ['id'],
  'pages/exam/course/live/details': ['id'],
  'pages/TechnologyCenter/fileDetail': ['contentId'],
  'pages/TalentCenter/position/positionDetile': ['id'],
  'pages/TalentCenter/recruit/recruitDetile': ['orderNo'],
  'pages/ProjectCenter/projectDetails/index': ['orderNo'],
  'pages/CompanyCenter/enterpriseLibrary/details/enterpriseDetails': ['id'],
  'pages/webPage/webView': ['url'],
} satisfies { [Path in keyof PageQueries]?: (keyof PageQueries[Path])[] }
const fieldsOf = new Map<string, string[]>(Object.entries(cardPages))

/** Empty for an address that no card may open. */
export function cardPage(url: string): PagePath | '' {
  const [path = '', query] = url.replace(/^[#/]+/, '').split(/\?(.*)/s)
  const fields = fieldsOf.get(path)
  const told = [...new URLSearchParams(query)].filter(([name]) => fields?.includes(name))
  return fields ? asAddress(`${path}?${new URLSearchParams(told)}`) : ''
}
