import { Common } from '@/api/common'
import { $http, isOK } from '@/utils/request'
import { requestOnce } from '@/utils/request/requestOnce'

/** The direct children of a region: "00" is the country, "52" a province. */
export const regions = requestOnce((parentCode) =>
  $http.get(Common.areaCodesCitys, { another: 0, parentCode }, { load: false }),
)

const tree = requestOnce((parentCode) =>
  $http.get(Common.areaCodesCitys, parentCode ? { parentCode } : undefined, { load: false }),
)
async function withoutDistricts(parentCode?: string) {
  const answer = await tree(parentCode)
  return isOK(answer) ? { ...answer, data: answer.data.map((city) => ({ ...city, children: [] })) } : answer
}

/** The cities of the province that the app serves, with their districts. */
export const servedRegions = () => tree('52')
export const servedCities = () => withoutDistricts('52')
/** The cities that the service returns without a region. Companies, wishes and part-time work have no district. */
export const offeredCities = () => withoutDistricts()
