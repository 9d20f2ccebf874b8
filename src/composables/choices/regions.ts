import { Common } from '@/api/common'
import { askOnce } from '@/utils/askOnce'
import { $http, isOK } from '@/utils/request'

/**
 * The regions below a code: "00" is the country, "52" a province. Without a code, the cities that filters offer,
 * with their districts.
 */
export const regions = askOnce((parentCode) =>
  $http.get(Common.areaCodesCitys, parentCode ? { another: 0, parentCode } : undefined, { load: false }),
)

/** The cities that the app serves, without their districts. */
export async function servedCities() {
  const answer = await regions()
  return isOK(answer) ? { ...answer, data: answer.data.map((city) => ({ ...city, children: [] })) } : answer
}
