// The company market: companies for sale, and companies that buyers look for.
import { CompanyCenter } from '../../../src/api/companyCenter.ts'
import type { MakeOverVO, WantBuyVO } from '../../../src/api/companyMarket.ts'
import type { Path } from '../../../src/api/path.ts'
import type { PageVO } from '../../../src/api/types.ts'
import { own, personOf, signedIn } from '../../accounts.ts'
import { daysAgo, get, need, page, post, records, Refusal, remove, save, seedId, table, type World } from '../../kit.ts'
import { dictPath } from '../common/dictionaries.ts'
import { regionNames } from '../common/regions.ts'

type Own<T> = T & { userId: string }

// Columns: who, company, nature, qualifications, district, safety licence, tax type, modes, 万元, registered, notes.
const offered = `
罗建国 贵州砚北建筑工程有限公司 3 建筑工程二级,市政公用工程二级 520115 1 3 1 180 2013-05-20 资质齐全，无债务无诉讼，人员可以协助配备。
罗建国 贵阳桁山装饰工程有限公司 3 建筑装修装饰工程二级 520102 1 2 1,2 0 2016-08-11 已完成全部变更手续。
周德明 遵义岚塬建设有限公司 3 建筑工程三级 520302 1 3 1 38 2019-03-06 三级总包，安许在有效期内，可立即过户。
杨秀芬 贵州澄柱建筑设计有限公司 6 建筑行业乙级 520103 2 3 1,3 120.5 2010-10-18 设计乙级，注册人员随公司一并转让。
吴小梅 毕节筠石市政工程有限公司 3 市政公用工程三级,施工劳务 520502 1 2 1 46 2018-06-22 业绩两项，可以先看资料再谈。
龙志强 铜仁穗垣钢结构有限公司 3 钢结构工程二级 520602 1 3 1 88 2014-12-01 带厂房租约，设备另计。
黄文涛 贵州霁屿工程监理有限公司 5 房屋建筑工程乙级,市政公用工程乙级 520111 2 3 1,2 150 2009-04-15 监理双乙，在监项目三个，可一并承接。
周德明 安顺禄岩地基工程有限公司 3 地基基础工程二级 520402 1 3 1 95 2015-09-09 公司在营，账目清楚。
杨秀芬 黔南筱砼建材有限公司 3 预拌混凝土 522701 1 3 3 0 2017-02-28 寻求合作经营，搅拌站手续齐全。
吴小梅 凯里岫木古建工程有限公司 9 古建筑工程二级 522601 1 2 1 210 2012-07-07 古建二级，近三年业绩五项。
龙志强 六盘水朔石矿建有限公司 2 矿山工程二级 520201 1 4 2,3 680 2004-11-30 国有参股企业，欢迎兼并重组。
黄文涛 贵州映川消防工程有限公司 3 消防设施工程一级,建筑机电安装工程二级 520113 1 3 1 260 2011-01-12 消防一级，价格可以商量。`
// Columns: who, nature, qualifications, district or "-", safety licence, years, tax type, modes, 万元, notes.
const sought = `
罗建国 3 公路工程二级 520302 1 3 3 1 300 求购公路二级总包，要求无在建、无诉讼。
罗建国 0 电子与智能化工程二级 - 2 4 1 1,2 0 已找到合适的企业。
周德明 3 施工劳务 5201 1 1 2 1 12 劳务公司即可，手续干净，能尽快过户。
杨秀芬 3 风景园林工程乙级 - 2 4 1 1,3 90 风景园林设计乙级，全国都可以，能迁入贵州。
吴小梅 3 市政公用工程二级,建筑工程二级 5203 1 2 3 1 160 房建、市政双二级，有业绩的优先。
龙志强 3 古建筑工程一级 - 1 3 3 2,3 500 古建一级，可以合作也可以并购。
黄文涛 5 公路工程甲级 5201 2 3 3 1 220 公路监理甲级，人员需在册。
周德明 3 模板脚手架 5205 1 4 2 1 20 架业公司，不分等级。
杨秀芬 6 岩土工程乙级 5227 2 2 3 1 75 勘察乙级，设备可以折价。
吴小梅 3 - 5206 2 4 1 1 5 只要贵州本地的建筑公司，有无资质均可。`

const qualifications = (names = '') =>
  JSON.stringify(
    names
      .split(',')
      .map((name) =>
        dictPath('EnterpriseQualification', name)?.map(({ dictKey, dictValue }) => ({ dictKey, dictValue })),
      )
      .filter(Boolean),
  )

/** A district's or city's code with those above it. */
const region = (code = '') =>
  [2, 4, 6]
    .filter((length) => length <= code.length)
    .map((length) => code.slice(0, length))
    .join(',')

const price = (typed: unknown) => {
  const amount = Number(typed || 0)
  if (!(amount >= 0)) throw new Refusal('金额应为数字')
  return amount.toFixed(2)
}

/** The fields that both kinds of posts share. */
const seedPost = (world: World, kind: string, i: number, who = '') => ({
  id: seedId(`${kind} ${i}`),
  userId: seedId(who),
  contacts: who,
  contactsMobile: personOf(world, seedId(who))?.phone,
  status: i % 6 === 1 ? 1 : 0,
  createTime: daysAgo(i * 2, '10:24:00'),
})

const offers = records((world) =>
  table(offered).map(
    (
      [who, companyName, nature, names, district, safety, tax, modes, amount, registerTime, notes],
      i,
    ): Own<MakeOverVO> => ({
      ...seedPost(world, 'offer', i, who),
      companyName,
      companyNature: Number(nature),
      enterpriseQualificationKey: qualifications(names),
      safetyCertificate: Number(safety),
      region: region(district),
      regionName: regionNames(region(district)),
      registerTime,
      payTaxesType: Number(tax),
      makeOverTypeKey: modes,
      expectMoney: price(amount),
      explainText: notes,
    }),
  ),
)

const wishes = records((world) =>
  table(sought).map(([who, nature, names, place = '', safety, years, tax, modes, amount, notes], i): Own<WantBuyVO> => {
    const codes = region(place)
    return {
      ...seedPost(world, 'wish', i, who),
      companyNature: Number(nature),
      enterpriseQualificationKey: qualifications(names),
      safetyCertificate: Number(safety),
      region: codes,
      regionAddress: codes || '全国',
      regionParams: codes ? '' : '全国',
      regionName: regionNames(codes, '、'),
      runYearKey: Number(years),
      payTaxesType: Number(tax),
      buyType: modes,
      expectMoney: price(amount),
      explainText: notes,
    }
  }),
)

interface Paths<T> {
  list: Path<PageVO<T>>
  own: Path<PageVO<T>>
  save: Path<null>
  del: Path<null>
}

/** The paths for offers or for requests: everybody reads them, and users manage their own. */
function side<T extends MakeOverVO | WantBuyVO>(
  posts: (world: World) => Own<T>[],
  paths: Paths<T>,
  needed: Record<string, string>,
  separator: string,
) {
  get(paths.list, ({ world, input }) => {
    const { region: code, enterpriseQualificationKey: key } = input
    const found = posts(world).filter(
      ({ region, enterpriseQualificationKey = '' }) =>
        (!code || !region || region.split(',').includes(code)) &&
        (!key || enterpriseQualificationKey.includes(`"dictKey":"${key}"`)),
    )
    // Buyers and sellers only get in touch through the market's own contact.
    return page(found, input, (post) => ({ ...post, contacts: undefined, contactsMobile: undefined }))
  })

  get(paths.own, (call) => page(own(call, posts(call.world)), call.input))

  post(paths.save, (call) => {
    const { userId } = signedIn(call)
    const { region, expectMoney } = need(call.input, needed)
    const made = { regionName: regionNames(region, separator), expectMoney: price(expectMoney) }
    save(posts(call.world), { ...call.input, ...made }, { userId } as Partial<Own<T>>)
  })

  post(paths.del, (call) => {
    const unfinished = own(call, posts(call.world)).filter(({ status }) => status !== 1)
    remove(posts(call.world), call.body, unfinished)
  })
}

side<MakeOverVO>(
  offers,
  {
    list: CompanyCenter.makeOverList,
    own: CompanyCenter.makeOverUser,
    save: CompanyCenter.makeOverSave,
    del: CompanyCenter.makeOverDelete,
  },
  { companyName: '企业名称', region: '注册地区', contacts: '联系人姓名', contactsMobile: '联系手机' },
  ',',
)
side<WantBuyVO>(
  wishes,
  {
    list: CompanyCenter.wantBuyList,
    own: CompanyCenter.wantBuyUser,
    save: CompanyCenter.wantBuySave,
    del: CompanyCenter.wantBuyDelete,
  },
  { regionAddress: '求购地区' },
  '、',
)
