import { CompanyCenter } from '@/api/companyCenter'
import { buyTypes, makeOverTypes, type MakeOverVO, type QualificationPath, type WantBuyVO } from '@/api/companyMarket'
import type { Stage } from '@/api/types'
import { open } from '@/platform/pages'
import { storage } from '@/platform/storage'
import { fromJson } from '@/utils/request'

/** A post of either side. */
export type MarketPost = MakeOverVO & WantBuyVO

/** How a post stands. */
const states: Record<number, Stage> = {
  0: { name: '待转让', mark: 'good' },
  1: { name: '转让完成', mark: '' },
}

/** The two sides of the market: companies offered, and companies sought. */
export const sides = {
  transfer: {
    name: '转让',
    states,
    modes: makeOverTypes,
    list: CompanyCenter.makeOverList,
    own: CompanyCenter.makeOverUser,
    ownFilter: {},
    save: CompanyCenter.makeOverSave,
    del: CompanyCenter.makeOverDelete,
    details: 'pages/CompanyCenter/enterpriseTransfer/details/detailsTransfer',
    form: 'pages/CompanyCenter/enterpriseTransfer/form/formTransfer',
  },
  buying: {
    name: '求购',
    states: {} as typeof states,
    modes: buyTypes,
    list: CompanyCenter.wantBuyList,
    own: CompanyCenter.wantBuyUser,
    /** The service wants these named, though nothing is filtered. */
    ownFilter: { companyType: '', companyIndustry: '', region: '', enterpriseQualificationKey: '' },
    save: CompanyCenter.wantBuySave,
    del: CompanyCenter.wantBuyDelete,
    details: 'pages/CompanyCenter/enterpriseTransfer/details/detailsBuying',
    form: 'pages/CompanyCenter/enterpriseTransfer/form/formBuying',
  },
} as const
export type Side = keyof typeof sides

/** A post crosses to the next page whole. */
const key = 'item_data'
export const keptPost = () => (storage.get<MarketPost>(key) || {}) as MarketPost
export function openPost(side: Side, post: MarketPost) {
  storage.set(key, post)
  return open(sides[side].details)
}
/** Without a post: a new one. */
export function editPost(side: Side, post?: MarketPost) {
  if (post) storage.set(key, post)
  return open(sides[side].form, post && { id: post.id })
}

/** The qualifications that a post names; none where its text cannot be read. */
export function pathsOf({ enterpriseQualificationKey }: MarketPost) {
  const paths = fromJson<QualificationPath[]>(enterpriseQualificationKey)
  return Array.isArray(paths) ? paths.filter((path) => Array.isArray(path) && path.length) : []
}
export const pathName = (path: QualificationPath, separator = '-') =>
  path.map(({ dictValue }) => dictValue).join(separator)

/** The labels of one key, or of several joined by "," */
export const labelsOf = (labels: Record<number, string>, keys: number | string = '') =>
  String(keys)
    .split(',')
    .flatMap((key) => labels[key as unknown as number] ?? [])
    .join('、')
export const safetyText = ({ safetyCertificate }: MarketPost) => (safetyCertificate === 1 ? '有' : '无')

/** A wish for the whole country may still carry the name of the place that it was for before. */
export const placeOf = ({ region, regionName, regionParams }: MarketPost) => (region ? regionName : regionParams)

/** The market tells prices without what stands behind the point, "0" for none. */
export const wholePrice = (price?: string) => (price || '0').replace(/\.[^.]*$/, '')

/** What a wish is for: in the market its first kind of company, in its owner's list every kind. */
export function wishTitle(post: MarketPost, own?: boolean) {
  const tops = pathsOf(post).map(([top]) => top!)
  const every = Object.values(Object.fromEntries(tops.map(({ dictKey, dictValue }) => [dictKey, dictValue])))
  const [first = ''] = tops[0]?.dictValue.split('资质') ?? []
  return `求购${own ? every.join('') : first}企业`
}
