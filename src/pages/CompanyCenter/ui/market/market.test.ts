import { expect, test } from 'vitest'
import { makeOverTypes, natures, runYears } from '@/api/companyMarket'
import { labelsFor, qualificationsOf, regionOf, withoutDecimals, buyingTitle } from './market'

test.each([
  [natures, 0, '其他'],
  [natures, '', ''],
  [natures, undefined, ''],
  [runYears, '1', '一年至三年'],
  [makeOverTypes, '1,3', '全股转让、业务合作'],
  [makeOverTypes, '2,9', '兼并重组'],
])('of %j the keys %j read %j', (labels, keys, text) => expect(labelsFor(labels, keys)).toBe(text))

test.each([
  ['120.50', '120'],
  ['0.00', '0'],
  ['50', '50'],
  ['', '0'],
  [undefined, '0'],
])('the price %j is shown as %j', (price, text) => expect(withoutDecimals(price)).toBe(text))

test.each([
  [{ region: '52,5201', regionName: '贵州省、贵阳市', regionParams: '' }, '贵州省、贵阳市'],
  [{ region: '', regionName: '贵州省、贵阳市', regionParams: '全国' }, '全国'],
])('a post with %j is for %s', (post, place) => expect(regionOf(post)).toBe(place))

const path = (...names: string[]) => names.map((name) => ({ dictKey: name.slice(0, 1), dictValue: name.slice(1) }))

test.each([
  [[path('2施工资质', '3公路')], '求购施工企业', '求购施工资质企业'],
  [[path('2施工资质', '3公路'), path('2施工资质', '4桥梁')], '求购施工企业', '求购施工资质企业'],
  [[path('x设计'), path('9监理'), path('2施工')], '求购设计企业', '求购施工监理设计企业'],
  [[], '求购企业', '求购企业'],
])('a post for %j has the title %s, and %s in the list of its owner', (paths, title, ownTitle) => {
  const post = { enterpriseQualificationKey: JSON.stringify(paths) }
  expect([buyingTitle(post), buyingTitle(post, true)]).toEqual([title, ownTitle])
})

test.each([undefined, '', '[{"dictKey"', '{}', '[null,[]]'])('the text %j contains no qualifications', (text) =>
  expect(qualificationsOf({ enterpriseQualificationKey: text })).toEqual([]),
)
