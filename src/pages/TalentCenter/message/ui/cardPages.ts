import { asAddress } from '@/platform/pages'

/**
 * The pages that a card may open, with the allowed parameters. Anybody can send a card, so these pages only show public
 * content, and opening them changes nothing.
 */
const cardPages = {
  'pages/ArchitectureSchool/partTimePractice/details/partTimeDetails': ['id'],
  'pages/ArchitectureSchool/partTimePractice/details/partTimeTalentsDetails': ['id'],
  'pages/ArchitectureSchool/partTimePractice/details/practiceDetails': ['id'],
  'pages/ArchitectureSchool/partTimePractice/details/practiceTalentsDetails': ['id'],
  'pages/ArchitectureSchool/publicClass/details/publicClassDetails': ['id'],
  'pages/BankingCenter/contain/details': ['id', 'index'],
  'pages/BankingCenter/insurance/details': ['id'],
  'pages/BankingCenter/loan/details': ['id'],
  'pages/CompanyCenter/enterpriseLibrary/details/enterpriseDetails': ['id'],
  'pages/CompanyCenter/enterpriseManag/details/activityDetails': ['id'],
  'pages/CompanyCenter/enterpriseTransfer/details/detailsBuying': ['id'],
  'pages/CompanyCenter/enterpriseTransfer/details/detailsTransfer': ['id'],
  'pages/exam/course/demand/details': ['id'],
  'pages/exam/course/live/details': ['id'],
  'pages/exam/library/index': [],
  'pages/financialCenter/financialEncyclopedia/encyclopediaImageText': ['id'],
  'pages/financialCenter/financialEncyclopedia/encyclopediaVideo': ['id'],
  'pages/financialCenter/serviceItems/details/servicelDetails': ['id', 'classifyId', 'classifyType'],
  'pages/financialCenter/softwareTools/softwareToolsDetail': ['id'],
  'pages/InformationCentre/details/details': ['id'],
  'pages/legalCenter/financialEncyclopedia/encyclopediaImageText': ['id'],
  'pages/legalCenter/financialEncyclopedia/encyclopediaVideo': ['id'],
  'pages/legalCenter/financialTemplate/financialTemplateDetail': ['id'],
  'pages/legalCenter/lawyer/newsDetails': ['id'],
  'pages/legalCenter/legalConsulting/details': ['id'],
  'pages/mall/home/GoodsDetails/GoodsDetails': ['id', 'goodsNature'],
  'pages/mall/my/myIntegral/IntegralGoodsDetails/IntegralGoodsDetails': ['id'],
  'pages/ProjectCenter/info/detail': ['id'],
  'pages/ProjectCenter/projectDetails/index': ['orderNo'],
  'pages/ProjectCenter/serviceProvider/otherServiceProviderDetails': ['userId'],
  'pages/TalentCenter/position/companyDetile': ['company_id'],
  'pages/TalentCenter/position/positionDetile': ['id'],
  'pages/TalentCenter/recruit/recruitDetile': ['orderNo'],
  'pages/TalentCenter/workShow/detail': ['id'],
  'pages/TechnologyCenter/fileDetail': ['contentId'],
  'pages/webPage/webView': ['url'],
  'pages/WorkplaceShow/details/index': ['id'],
  'pages/WorkplaceShow/videoPlay/shortVideo': ['id'],
} satisfies {
  [Path in PagePath]?: Path extends keyof PageQueries ? (keyof PageQueries[Path])[] : []
}
const fieldsOf = new Map<string, string[]>(Object.entries(cardPages))

/** Returns the empty text when a card may not open the address. */
export function cardPage(url: string): PagePath | '' {
  const [path = '', query] = url.replace(/^[#/]+/, '').split(/\?(.*)/s)
  const fields = fieldsOf.get(path)
  const allowed = [...new URLSearchParams(query)].filter(([name]) => fields?.includes(name))
  return fields ? asAddress(`${path}?${new URLSearchParams(allowed)}`) : ''
}
