import type { ArticleVO } from './content.ts'
import type { CourseVO } from './exam.ts'
import { path } from './path.ts'
import type { RegionVO } from './types.ts'

/** A project demand that still takes tenders. */
export interface OpenDemand {
  id: string
  introduce: string
  /** In yuan. */
  budgetMoney: number
  bidEndTime: string
}

export interface HomeIndexVO {
  courses?: CourseVO[]
  unbid?: OpenDemand[]
  bided?: OpenDemand[]
  projectNews?: OpenDemand[]
  news?: ArticleVO[]
}

export interface BannerVO {
  id: string
  img: string
  linkType?: number
  link?: string
  /** The mall's banners name their target so; type 1 is a web address. */
  url?: string
  urlType?: number
}

/** How many matches a feature centre has for a searched word. */
export interface KeywordCount {
  type: number | string
  num: number
}

/** The newest release: a native package and, inside it, a resource package. */
export interface VersionRecord {
  baseVersion?: string
  /** While it is set, phones running iOS are offered nothing. */
  iosAudit?: boolean
  iosUrl?: string
  androidUrl?: string
  wgtVersion?: string
  wgtUrl?: { value: string }[]
  /** 1: installed in the background. */
  silent?: number
  /** 1: cannot be declined. */
  force?: number
  /** 1: asks before it downloads outside WiFi. */
  netCheck?: number
  /** Markup. */
  content?: string
}

export const Common = {
  indexMoble: path<HomeIndexVO>('/api/api-org/index/mobile'),
  indexBanner: path<BannerVO[]>('/api/qv-api/common/banner'),
  areaCodesCitys: path<RegionVO[]>('/api/projectapi/base/paramsregion/areaCodesCitys'),
  appKeyword: path<KeywordCount[]>('/api/app-api/app/keyword'),
  version: path<VersionRecord>('/api/pemrix-open/version/last'),

  // Offered by the service, and not in use
  testApi: path('/api/base-api/dict-biz/dictionary-tree'),
  homeApi: path('/api/kopt-base/homeconfigdictapi/typeConfig'),
  ipApi: path('/static/customercare/yourip.asp'),
  appIndexApi: path('/api/app-api/app/index'),
  resume02Detail: path('/api/api-user/resume02/detail'),
  myMessages: path('/api/kopt-base/message/my_messages'),
}
