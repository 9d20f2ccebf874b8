import { CompanyCenter } from '@/api/companyCenter'
import { buyTypes, makeOverTypes, type MakeOverVO, type QualificationPath, type WantBuyVO } from '@/api/companyMarket'
import type { Stage } from '@/api/types'
import { open } from '@/platform/pages'
import { storage } from '@/platform/storage'
import { fromJson } from '@/utils/request'

export type MarketPost = MakeOverVO & WantBuyVO

const transferStates: Record<number, Stage> = {
  0: { name: '待转让', mark: 'good' },
  1: { name: '转让完成', mark: '' },
}

/** Posts offer a company (transfer), or look for one (buying). */
export const sides = {
  transfer: {
    name: '转让',
    states: transferStates,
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
    states: { 1: { name: '求购完成', mark: '' } } as typeof transferStates,
    modes: buyTypes,
    list: CompanyCenter.wantBuyList,
    own: CompanyCenter.wantBuyUser,
    /** The service requires these parameters, even when empty. */
    ownFilter: { companyType: '', companyIndustry: '', region: '', enterpriseQualificationKey: '' },
    save: CompanyCenter.wantBuySave,
    del: CompanyCenter.wantBuyDelete,
    details: 'pages/CompanyCenter/enterpriseTransfer/details/detailsBuying',
    form: 'pages/CompanyCenter/enterpriseTransfer/form/formBuying',
  },
} as const
export type Side = keyof typeof sides

/** The details and the form get the whole post through the storage. */
const key = 'item_data'
/** Empty if the stored post has another `id`: a chat card can name one that was never opened on this phone. */
export function storedPost(id?: string): MarketPost {
  const post: MarketPost = storage.get<MarketPost>(key) || {}
  return id && id !== post.id ? {} : post
}
export function openPost(side: Side, post: MarketPost) {
  storage.set(key, post)
  return open(sides[side].details)
}
/** Opens the form, for a new post if none is given. */
export function editPost(side: Side, post?: MarketPost) {
  if (post) storage.set(key, post)
  return open(sides[side].form, post && { id: post.id })
}

export function qualificationsOf({ enterpriseQualificationKey }: MarketPost) {
  const paths = fromJson<QualificationPath[]>(enterpriseQualificationKey)
  return Array.isArray(paths) ? paths.filter((path) => Array.isArray(path) && path.length) : []
}
export const qualificationName = (path: QualificationPath, separator = '-') =>
  path.map(({ dictValue }) => dictValue).join(separator)

/** The labels of one key, or of several separated by commas. */
export const labelsFor = (labels: Record<number, string>, keys: number | string = '') =>
  String(keys)
    .split(',')
    .flatMap((key) => labels[key as unknown as number] ?? [])
    .join('、')
export const safetyText = ({ safetyCertificate }: MarketPost) => (safetyCertificate === 1 ? '有' : '无')

/** Posts for the whole country can still hold the name of an earlier region. */
export const regionOf = ({ region, regionName, regionParams }: MarketPost) => (region ? regionName : regionParams)

export const withoutDecimals = (price?: string) => String(price || 0).replace(/\.[^.]*$/, '')

/** Names the kinds of companies that a post looks for: the first one, or all of them. */
export function buyingTitle(post: MarketPost, all?: boolean) {
  const kinds = qualificationsOf(post).map(([kind]) => kind!)
  const names = Object.values(Object.fromEntries(kinds.map(({ dictKey, dictValue }) => [dictKey, dictValue])))
  const [first = ''] = kinds[0]?.dictValue.split('资质') ?? []
  return `求购${all ? names.join('') : first}企业`
}
