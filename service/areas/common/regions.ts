import { Common } from '../../../src/api/common.ts'
import { CompanyCenter } from '../../../src/api/companyCenter.ts'
import { path } from '../../../src/api/path.ts'
import type { RegionVO } from '../../../src/api/types.ts'
import { get, seedText, table } from '../../kit.ts'

const region = (code: string, name: string): RegionVO => ({
  id: code,
  code,
  areaCode: code,
  name,
  cityName: name,
  provinceCode: code.slice(0, 2),
  cityCode: code.length > 2 ? code.slice(0, 4) : undefined,
  districtCode: code.length > 4 ? code : undefined,
})

// Columns: a region's code ("00" for the country), then its children, each with the next two digits in front.
const children = new Map(
  table(seedText('regions')).map(([parent = '', ...entries]) => {
    const prefix = parent === '00' ? '' : parent
    return [parent, entries.map((entry) => region(prefix + entry.slice(0, 2), entry.slice(2)))]
  }),
)
const below = (code: string) => children.get(code) ?? (code.length === 4 ? [region(`${code}01`, '市辖区')] : [])
const withChildren = (regions: RegionVO[]) => regions.map((region) => ({ ...region, children: below(region.code) }))

/** The names of comma-separated codes: "52,5201" gives "贵州省,贵阳市". */
export const regionNames = (codes = '', separator = ',') =>
  codes
    .split(',')
    .map((code) => below(code.slice(0, -2) || '00').find((region) => region.code === code)?.name)
    .filter(Boolean)
    .join(separator)

// Pickers send `another` to load one level at a time. Without a region, the cities that the app serves are returned.
get(Common.areaCodesCitys, ({ input: { parentCode, code = parentCode ?? '52', another } }) =>
  another === undefined ? withChildren(below(code)) : below(code),
)
get(path<RegionVO[]>('/api/projectapi/base/paramsregion/areaCodesProvinces'), () => below('00'))
get(CompanyCenter.allProvinceAndCity, () => withChildren(below('00')))
