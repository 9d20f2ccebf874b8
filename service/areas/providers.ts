import { readFileSync } from 'node:fs'
import { ProjectCenter, type FileField, type ProviderType, type ProviderVO } from '../../src/api/projectCenter.ts'
import { signedIn } from '../accounts.ts'
import { get, need, newId, page, post, records, Refusal, seedId, staffReview, type World } from '../kit.ts'
import { dictKeys } from './dictionaries.ts'
import { regionNames } from './regions.ts'

const approved = 2
const refused = 3

/** What providers of a branch have done, for the seeds. */
const results: Record<string, string> = {
  咨询代办: '三年内办成资质新办与升级六十余项，动态核查一次通过。',
  招聘代理: '为四十多个项目找到项目经理、总工和班组，平均七天到岗。',
  资料代理: '竣工资料移交城建档案馆三十一卷，没有退回重做的。',
  造价咨询: '住宅、学校和医院结算审核共一百二十万平方米。',
  工程设计: '完成公建与旧楼改造二十七项，施工图一次通过审查。',
  工程财务: '常年服务建筑企业二十二家，完成项目清算与审计十五项。',
  工程现场服务: '桥梁、厂房和住宅工地四十余处，按约进场，成果当天交底。',
  工程培训: '办班三十六期，培训工人与管理人员三千余人次。',
}
const file = (link: string) => JSON.stringify({ link, originalName: link.split('/').at(-1) })

function seedProvider(line: string, i: number): ProviderVO {
  const [type, providerName = '', goodat = '', city, privaterPerson, providerBrief] = line.split(' ')
  const branches = goodat.split(',')
  const providerRegionCode = `52,${city}`
  return {
    id: seedId(`provider ${i}`),
    userId: seedId(providerName),
    status: approved,
    providerType: Number(type) as ProviderType,
    providerName,
    userPhone: `138001381${String(i).padStart(2, '0')}`,
    providerGoodatId: branches.map((branch) => dictKeys('eng_clazz', branch)).join(','),
    providerGoodat: `${goodat},`,
    providerRegionCode,
    providerRegion: regionNames(providerRegionCode, '-'),
    privaterPerson,
    providerBrief,
    privaterIntroduce: `<p>${branches.map((branch) => results[branch]).join('</p><p>')}</p>`,
    ...(type !== '1' && { providerImage: file(`/static/seed/logo-${i}.svg`) }),
    ...(type === '3' && { businessLicense: file('/static/user/yyzz.png') }),
    ...(i % 4 === 1 && { privaterVideo: file('/api/files/documents/tower-crane.mp4') }),
  }
}

const providers = records(() =>
  readFileSync(new URL('providers.txt', import.meta.url), 'utf8')
    .trim()
    .split('\n')
    .map(seedProvider),
)

export const approvedProviders = (world: World) => providers(world).filter(({ status }) => status === approved)
export const providerOf = (world: World, userId: string) =>
  approvedProviders(world).find((provider) => provider.userId === userId)

/** What others may see of a provider: phone and identity card stay here. */
export const profile = (provider: ProviderVO): ProviderVO => ({
  ...provider,
  userPhone: undefined,
  providerIdcard: undefined,
  privaterCardImage: undefined,
})

get(ProjectCenter.providerList, ({ world, input }) => {
  const { keyword = '', providerType = '' } = input
  // Providers name whole branches: of "1,103", or the older form "1-1", the first part counts.
  const [branch] = providerType.split(/\D/)
  const found = approvedProviders(world).filter(
    ({ providerName, providerGoodatId = '' }) =>
      providerName.includes(keyword) && (!branch || providerGoodatId.split(',').includes(branch)),
  )
  return page(found.map(profile), input)
})

get(ProjectCenter.providerDetail, (call) => {
  const { world, input } = call
  if (!input.userId) {
    const { userId } = signedIn(call)
    return providers(world).find((provider) => provider.userId === userId) ?? ({} as ProviderVO)
  }
  const provider = providerOf(world, input.userId)
  if (!provider) throw new Refusal('没有找到这个服务商')
  return profile(provider)
})

const files: FileField[] = ['providerImage', 'privaterVideo', 'businessLicense', 'safetyCertificate']
const fields = {
  providerType: '服务商类型',
  providerName: '名称',
  providerGoodatId: '服务项目',
  providerRegion: '地区',
}

/** One record a person: a later application replaces it. */
post(ProjectCenter.providerSubmit, (call) => {
  const { userId } = signedIn(call)
  const all = providers(call.world)
  const sent = { ...need(call.input, fields) } as ProviderVO
  for (const field of files) if (sent[field]) sent[field] = JSON.stringify(sent[field])
  const own = { ...sent, id: newId(), userId, status: 1 }
  const old = all.findIndex((provider) => provider.userId === userId)
  all.splice(Math.max(old, 0), old < 0 ? 0 : 1, own)
  staffReview(own.providerName, (reason) => Object.assign(own, { status: reason ? refused : approved, reason }))
  return null
})
