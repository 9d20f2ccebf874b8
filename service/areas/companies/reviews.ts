// What the staff reviews: claims of companies, new companies, and people's identities.
import { CompanyCenter, type CompanyAuditVO } from '../../../src/api/companyCenter.ts'
import { $api } from '../../../src/api/global.ts'
import type { UserAuthenticationVO } from '../../../src/api/types.ts'
import { caller, sendCode, signedIn, takeCode } from '../../accounts.ts'
import { get, need, newId, post, records, Refusal, seedId, staffReview, type Call } from '../../kit.ts'
import type { Company } from '../../seeds/companies.ts'
import { companies, companyOf, listedCompanies } from './companies.ts'

type Request = Omit<CompanyAuditVO, 'id' | 'auditStatus'>
const blurred = '营业执照照片不清晰，请重新拍摄后提交'

/** The latest request for each company. */
const requests = records(
  (world) =>
    new Map<string, Request>(
      companies(world).map(({ id, auditStatus, name, legalPersonName, businessLicense }) => [
        id,
        { companyName: name, legalPersonName, businessLicense, message: auditStatus === 1 ? blurred : undefined },
      ]),
    ),
)

get(CompanyCenter.companySmsCode, ({ world, input }) => sendCode(world, input.phone))

get(CompanyCenter.applyCompanyProgress, (call): CompanyAuditVO => {
  const { id, auditStatus, userId } = companyOf(call.world, call.input.companyId)
  if (userId && userId === caller(call)?.userId) return { ...requests(call.world).get(id), id, auditStatus }
  // Others don't see a rejection: for them the company is unclaimed.
  return { id, auditStatus: auditStatus === 1 ? -1 : auditStatus }
})

/** Sends a claim to the staff; once it is approved, the caller owns the company. */
function claim(call: Call, company: Company, request: Request, name: string) {
  if (company.auditStatus === 0) throw new Refusal('该企业正在审核中')
  if (company.auditStatus === 2) throw new Refusal('该企业已被认领')
  Object.assign(company, { auditStatus: 0, userId: signedIn(call).userId })
  requests(call.world).set(company.id, request)
  staffReview(call.world, name, (message) => {
    company.auditStatus = message ? 1 : 2
    request.message = message
    if (message) return
    company.legalPersonName = request.legalPersonName
    company.businessLicense = request.businessLicense
    company.listed = true
  })
}

post(CompanyCenter.companyAuthenticate, (call) => {
  const { userId } = signedIn(call)
  const { world, input } = call
  const company = companyOf(world, input.id)
  if ('companyName' in input) {
    // Verifies a company that the user already owns.
    const { companyName, businessLicense, legalPersonIdCard, legalPersonIdCard2 } = need(input, {
      companyName: '企业名称',
      businessLicense: '营业执照',
      legalPersonIdCard: '身份证正面照',
      legalPersonIdCard2: '身份证反面照',
    })
    if (company.userId !== userId) throw new Refusal('只能认证自己的企业')
    const { legalPersonName } = company
    const request = { companyName, legalPersonName, businessLicense, legalPersonIdCard, legalPersonIdCard2 }
    claim(call, company, request, companyName)
    return { message: '企业认证提交成功！' }
  }
  const fields = { userName: '法定代表人', phone: '联系电话', smsCode: '验证码' }
  const { userName, businessLicense, phone, smsId, smsCode } = need(input, fields)
  takeCode(world, phone, smsId, smsCode)
  claim(call, company, { companyName: company.name, legalPersonName: userName, businessLicense }, userName)
})

post(CompanyCenter.companySettlein, (call) => {
  const { world, input } = call
  const fields = { name: '企业名称', companyType: '企业类型', contacts: '联系人', phone: '联系电话', smsCode: '验证码' }
  const { name, companyType, contacts, position, phone, smsId, smsCode } = need(input, fields)
  if (listedCompanies(world).some((company) => company.name === name))
    throw new Refusal('企业库中已有该企业，请直接认领')
  takeCode(world, phone, smsId, smsCode)
  const company: Company = {
    id: newId(),
    name,
    companyType,
    contacts,
    position,
    phone,
    region: '',
    auditStatus: 0,
    userId: caller(call)?.userId,
  }
  companies(world).push(company)
  staffReview(world, name, (message) => {
    company.auditStatus = message ? 1 : -1
    company.listed = !message
    requests(world).set(company.id, { companyName: name, message })
  })
})

const card = { cardPicPositive: '/static/user/sfz_zm.png', cardPicReverse: '/static/user/sfz_fm.png' }
const people = records(
  () =>
    new Map<string, UserAuthenticationVO>([
      [seedId('杨秀芬'), { ...card, state: 3, realName: '杨秀芬', cardNo: '520102198803120000' }],
      [seedId('吴小梅'), { ...card, state: 1, realName: '吴小梅', cardNo: '520113199906210000' }],
      [
        seedId('黄文涛'),
        { ...card, state: 2, realName: '黄文涛', cardNo: '520111198011050000', message: '身份证照片反光，请重新拍摄' },
      ],
    ]),
)

post($api.authenticationProgressBar, (call) => people(call.world).get(signedIn(call).userId) ?? { state: 0 })

function verifyPerson(call: Call) {
  const { userId } = signedIn(call)
  const fields = {
    realName: '姓名',
    cardNo: '身份证号',
    cardPicPositive: '身份证正面照',
    cardPicReverse: '身份证反面照',
  }
  const { realName, cardNo, cardPicPositive, cardPicReverse } = need(call.input, fields)
  const { state } = people(call.world).get(userId) ?? {}
  if (state === 1) throw new Refusal('实名认证正在审核中')
  if (state === 3) throw new Refusal('您已通过实名认证')
  const request: UserAuthenticationVO = { state: 1, realName, cardNo, cardPicPositive, cardPicReverse }
  people(call.world).set(userId, request)
  staffReview(call.world, realName, (message) => Object.assign(request, { state: message ? 2 : 3, message }))
}
post($api.authenticationApply, verifyPerson)
post($api.authenticationApplyAgain, verifyPerson)
