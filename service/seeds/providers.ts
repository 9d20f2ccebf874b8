import type { ProviderType, ProviderVO } from '../../src/api/projectCenter.ts'
import { personOf } from '../accounts.ts'
import { dictKeys } from '../areas/common/dictionaries.ts'
import { regionNames } from '../areas/common/regions.ts'
import { companies } from '../areas/companies/companies.ts'
import { seedId, seedText, table, type World } from '../kit.ts'

export const approved = 2

/** A single file, as stored in a provider's record. */
export const fileText = (link: string) => JSON.stringify({ link, originalName: link.split('/').at(-1) })

// Columns: a branch, a picture of its work, and what providers of it have done.
const work = new Map(
  table(`
咨询代办 estate 三年内办成资质新办与升级六十余项，动态核查一次通过。
招聘代理 brick 为四十多个项目找到项目经理、总工和班组，平均七天到岗。
资料代理 pipes 竣工资料移交城建档案馆三十一卷，没有退回重做的。
造价咨询 steel 住宅、学校和医院结算审核共一百二十万平方米。
工程设计 facade 完成公建与旧楼改造二十七项，施工图一次通过审查。
工程财务 hall 常年服务建筑企业二十二家，完成项目清算与审计十五项。
工程现场服务 bridge 桥梁、厂房和住宅工地四十余处，按约进场，成果当天交底。
工程培训 site 办班三十六期，培训工人与管理人员三千余人次。`).map(([branch = '', photo, done]) => [
    branch,
    { photo: `/static/seed/work-${photo}.jpg`, done },
  ]),
)

// Columns: type, name, branches, city, how many people, what it says of itself.
const lines = table(seedText('providers'))

export const seedProviders = (world: World) =>
  lines.map(([type, providerName = '', goodat = '', city, privaterPerson, providerBrief], i): ProviderVO => {
    const branches = goodat.split(',')
    const providerRegionCode = `52,${city}`
    const userId = seedId(providerName)
    const company = companies(world).find(({ name }) => name === providerName)
    const ownPicture = personOf(world, userId)?.avatar ?? company?.logo
    const picture = type === '1' ? work.get(branches[0]!)?.photo : `/static/seed/logo-${8 + i}.svg`
    return {
      id: seedId(`provider ${i}`),
      userId,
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
      privaterIntroduce: `<p>${branches.map((branch) => work.get(branch)?.done).join('</p><p>')}</p>`,
      providerImage: fileText(ownPicture ?? picture ?? ''),
      ...(type === '3' && { businessLicense: fileText('/static/user/yyzz.png') }),
      ...(i % 4 === 1 && { privaterVideo: fileText('/api/files/documents/tower-crane.mp4') }),
    }
  })
