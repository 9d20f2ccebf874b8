/*
 * Builds the lawyers from a seed table once, when the module loads, and serves them as pages or
 * one at a time. Each lawyer has an id from the row's position and a userId from the name, so
 * moving a row changes the first but not the second. Other modules use `lawyerOf` to tell whether
 * a user is a lawyer.
 */
import { LegalCenter, type LawyerVO } from '../../../src/api/legalCenter.ts'
import { get, one, page, Refusal, seedId, seedText, table } from '../../kit.ts'
import { regionNames } from '../common/regions.ts'

// Columns: name, face, post, region, years, fields, office, school, degree.
const lawyers = table(seedText('lawyers')).map(
  (
    [username = '', face, presentPost, region = '', years, beGoodAt, lawFirmId, school, educationName],
    i,
  ): LawyerVO => ({
    id: seedId(`lawyer ${i}`),
    userId: seedId(username),
    avatar: `/static/seed/face-${face}.jpg`,
    username,
    mobile: `1390851${String(2600 + i * 37)}`,
    presentPost,
    licenseRegionNames: regionNames(`52,${region}`, ''),
    licenseWorkingYears: Number(years),
    beGoodAt,
    licenseNo: `152012005${String(10_200_300 + i * 7_919)}`,
    lawFirmId,
    email: `lawyer${i + 1}@kestova.example`,
    licenseDetailedAddress: `观山湖区金阳南路${18 + i * 4}号`,
    professionalAchievement: `<p>办理建设工程案件${Number(years) * 12}余件，为三家施工企业担任常年法律顾问。</p><ul><li>省级优秀律师</li><li>仲裁委员会仲裁员</li></ul>`,
    school,
    educationName,
  }),
)

/**
 * Gives undefined for a user who is not a lawyer, which callers use as the test.
 */
export const lawyerOf = (userId?: string) => lawyers.find((lawyer) => lawyer.userId === userId)

get(LegalCenter.lawyer_list, ({ input }) => page(lawyers, input))
get(LegalCenter.lawyer_details, ({ input }) => {
  // The userId is tried first; the lawyer's own id is used only when that finds no one.
  const found = lawyerOf(input.userId) ?? one(lawyers, input.id, '律师不存在')
  if (!found) throw new Refusal('律师不存在')
  return found
})
