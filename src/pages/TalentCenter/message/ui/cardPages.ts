import { asAddress } from '@/platform/pages'

/**
 * The pages that a card may open, with the allowed parameters. Anybody can send a card, so these pages only show public
 * content, and opening them changes nothing.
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

/** Returns the empty text when a card may not open the address. */
export function cardPage(url: string): PagePath | '' {
  const [path = '', query] = url.replace(/^[#/]+/, '').split(/\?(.*)/s)
  const fields = fieldsOf.get(path)
  const allowed = [...new URLSearchParams(query)].filter(([name]) => fields?.includes(name))
  return fields ? asAddress(`${path}?${new URLSearchParams(allowed)}`) : ''
}
