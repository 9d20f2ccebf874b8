import { Common } from '@/api/common'
import { askOnce } from '@/utils/askOnce'
import { $http, isOK } from '@/utils/request'

/** The regions below a code: "00" is the country, "52" a province. */
export const regions = askOnce((parentCode) =>
  $http.get(Common.areaCodesCitys, { another: 0, parentCode }, { load: false }),
)

const province = askOnce((parentCode) => $http.get(Common.areaCodesCitys, { parentCode }, { load: false }))
/** The cities that the app serves, with their districts. Without a code the service would answer the whole country. */
export const servedRegions = () => province('52')

/** The cities alone. */
export async function servedCities() {
  const answer = await servedRegions()
  return isOK(answer) ? { ...answer, data: answer.data.map((city) => ({ ...city, children: [] })) } : answer
}
