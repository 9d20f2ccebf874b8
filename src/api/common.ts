import type { ArticleVO } from './content.ts'
import type { CourseVO } from './exam.ts'
import { path } from './path.ts'
import type { RegionVO } from './types.ts'

/** A project demand that is open for bids. */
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
  /** The link in the mall's banners; `urlType` 1 is a website. */
  url?: string
  urlType?: number
}

/** The number of search results in one part of the app. */
export interface KeywordCount {
  type: number | string
  num: number
}

/** The latest release: a native package and a resource package. */
export interface VersionRecord {
  /** Of the native package. New pages alone don't change it, or phones would be offered the same package again. */
  baseVersion?: string
  /** If set, iOS phones get no update. */
  iosAudit?: boolean
  iosUrl?: string
  androidUrl?: string
  wgtVersion?: string
  /** An https address that ends in ".wgt". */
  wgtUrl?: { value: string }[]
  /** 1: install in the background. */
  silent?: number
  /** 1: the user cannot decline. */
  force?: number
  /** 1: ask before downloading on mobile data. */
  netCheck?: number
  /** HTML. */
  content?: string
}

export const Common = {
  indexMoble: path<HomeIndexVO>('/api/api-org/index/mobile'),
  indexBanner: path<BannerVO[]>('/api/qv-api/common/banner'),
  areaCodesCitys: path<RegionVO[]>('/api/projectapi/base/paramsregion/areaCodesCitys'),
  appKeyword: path<KeywordCount[]>('/api/app-api/app/keyword'),
  version: path<VersionRecord>('/api/pemrix-open/version/last'),

  // Provided by the service but not used by the app
  testApi: path('/api/base-api/dict-biz/dictionary-tree'),
  homeApi: path('/api/kopt-base/homeconfigdictapi/typeConfig'),
  ipApi: path('/static/customercare/yourip.asp'),
  appIndexApi: path('/api/app-api/app/index'),
  resume02Detail: path('/api/api-user/resume02/detail'),
  myMessages: path('/api/kopt-base/message/my_messages'),
}
