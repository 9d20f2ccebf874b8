import { ProjectCenter, type FileField, type ProviderVO } from '../../../src/api/projectCenter.ts'
import { own, signedIn } from '../../accounts.ts'
import { get, need, newId, page, post, records, Refusal, staffReview, where, type World } from '../../kit.ts'
import { approved, fileText, seedProviders } from '../../seeds/providers.ts'

const refused = 3
const providers = records(seedProviders)

export const approvedProviders = (world: World) => providers(world).filter(({ status }) => status === approved)
/** Everybody who has applied, approved or not. */
export const providerOf = (world: World, userId: string) =>
  providers(world).find((provider) => provider.userId === userId)

/** A provider as others see it, without phone number and identity card. */
export const profile = (provider: ProviderVO): ProviderVO => ({
  ...provider,
  userPhone: undefined,
  providerIdcard: undefined,
  privaterCardImage: undefined,
})

get(ProjectCenter.providerList, ({ world, input }) => {
  const { keyword = '', providerType = '' } = input
  // Providers only choose main categories: the first part of "1,103", or of the older form "1-1".
  const [branch] = providerType.split(/\D/)
  const found = where(approvedProviders(world), { providerGoodatId: branch }).filter(({ providerName }) =>
    providerName.includes(keyword),
  )
  return page(found, input, profile)
})

get(ProjectCenter.providerDetail, (call) => {
  const { world, input } = call
  if (!input.userId) return own(call, providers(world))[0] ?? ({} as ProviderVO)
  const provider = providerOf(world, input.userId)
  if (provider?.status !== approved) throw new Refusal('没有找到这个服务商')
  return profile(provider)
})

const files: FileField[] = ['providerImage', 'privaterVideo', 'businessLicense', 'safetyCertificate']
const fields = {
  providerType: '服务商类型',
  providerName: '名称',
  providerGoodatId: '服务项目',
  providerRegion: '地区',
}

/** Everybody has one record: a new application replaces the old one. */
post(ProjectCenter.providerSubmit, (call) => {
  const { userId, avatar } = signedIn(call)
  const all = providers(call.world)
  const sent = { ...need(call.input, fields) } as ProviderVO
  for (const field of files) if (sent[field]) sent[field] = JSON.stringify(sent[field])
  // Individuals don't upload a picture.
  sent.providerImage ??= avatar && fileText(avatar)
  const made = { ...sent, id: newId(), userId, status: 1 }
  const [old] = own(call, all)
  if (old) all.splice(all.indexOf(old), 1)
  all.unshift(made)
  staffReview(call.world, made.providerName, (reason) =>
    Object.assign(made, { status: reason ? refused : approved, reason }),
  )
})
