import { Common } from '@/api/common'
import { $http, isOK } from '@/utils/request'
import { askOnce } from '@/utils/request/askOnce'

/** The regions below a code: "00" is the country, "52" a province. */
export const regions = askOnce((parentCode) =>
  $http.get(Common.areaCodesCitys, { another: 0, parentCode }, { load: false }),
)

const tree = askOnce((parentCode) =>
  $http.get(Common.areaCodesCitys, parentCode ? { parentCode } : undefined, { load: false }),
)
/** The whole country: its provinces with their cities. */
export const wholeCountry = () => tree()
/** The cities that the app serves, with their districts. */
export const servedRegions = () => tree('52')

/** The cities alone. */
export async function servedCities() {
  const answer = await servedRegions()
  return isOK(answer) ? { ...answer, data: answer.data.map((city) => ({ ...city, children: [] })) } : answer
}
