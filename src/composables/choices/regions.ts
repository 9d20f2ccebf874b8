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
/** All provinces with their cities. */
export const wholeCountry = () => tree()
/** The cities of the province that the app serves, with their districts. */
export const servedRegions = () => tree('52')

/** The same cities, without districts. */
export async function servedCities() {
  const answer = await servedRegions()
  return isOK(answer) ? { ...answer, data: answer.data.map((city) => ({ ...city, children: [] })) } : answer
}
