// The company library, as everybody can read it.
import { CompanyCenter, type CompanyVO } from '../../../src/api/companyCenter.ts'
import { marks, own } from '../../accounts.ts'
import { get, one, page, post, records, Refusal, where, type Call, type World } from '../../kit.ts'
import { resultsOf, seedCertificates, seedCompanies, seedStaff, type Company } from '../../seeds/companies.ts'
import { dictLabels, dictTree } from '../common/dictionaries.ts'
import { regionNames } from '../common/regions.ts'

export const companies = records(seedCompanies)
export const certificates = records(seedCertificates)
export const staff = records(seedStaff)

export const listedCompanies = (world: World) => companies(world).filter(({ listed }) => listed)
export const companyOf = (world: World, id: unknown) => one(companies(world), id, '企业不存在')

const favourites = marks()

export function shown(call: Call, company: Company): CompanyVO {
  const { id: companyId } = company
  const qualifications = where(certificates(call.world), { companyId })
  const people = where(staff(call.world), { companyId }).length
  const nature = dictTree('company_nature')[company.companyNature ?? -1]?.dictValue
  return {
    ...company,
    companyTypeValue: dictLabels('company_type', company.companyType, '/'),
    companyIndustryValue: dictLabels('company_industry', company.companyIndustry),
    companyNatureValue: nature,
    companyNatureName: nature,
    companyScaleName: dictLabels('company_scale', company.companyScale),
    regionValue: regionNames(company.region),
    collected: favourites.has(call, companyId),
    qualifications,
    qualificationCount: qualifications.length,
    companyTalentCount: people,
    talentCount: people,
  }
}

post(CompanyCenter.companyList, (call) => {
  const { companyName = '', companyTypes = [], region, qualifyIds } = call.input
  const types: string[] = companyTypes.filter(Boolean)
  const qualified = new Set(
    certificates(call.world)
      .filter(({ qualifyIds: held = '' }) => held.split(',').some((one) => `${one}/`.startsWith(`${qualifyIds}/`)))
      .map(({ companyId }) => companyId),
  )
  const found = where(listedCompanies(call.world), { region }).filter(
    ({ id, name, companyType = '' }) =>
      name.includes(companyName.trim()) &&
      (!types.length || companyType.split(',').some((type) => types.includes(type))) &&
      (!qualifyIds || qualified.has(id)),
  )
  return page(found, call.input, (company) => shown(call, company))
})

get(CompanyCenter.companyDetail, (call) => {
  const company = companyOf(call.world, call.input.id)
  // Until it is approved, only the applicant sees a company.
  if (!company.listed && !ownCompanies(call).includes(company)) throw new Refusal('企业不存在')
  return shown(call, company)
})
get(CompanyCenter.companyProjectList, ({ world, input }) => page(resultsOf(companyOf(world, input.companyId)), input))

post(CompanyCenter.collectSubmit, (call) => favourites.toggle(call, companyOf(call.world, call.input.companyId).id))

/** The companies that the caller has claimed or submitted, approved or not. */
export const ownCompanies = (call: Call) => own(call, companies(call.world))

/** A company that the caller may edit, because the staff has approved the claim. */
export function claimedCompany(call: Call, id: unknown) {
  const company = ownCompanies(call).find((company) => company.id === id && company.auditStatus === 2)
  if (!company) throw new Refusal('认领企业后即可编辑信息')
  return company
}
