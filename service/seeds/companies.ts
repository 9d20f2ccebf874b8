// Companies with their certificates, registered staff and projects.
import type {
  CompanyAuditStatus,
  CompanyProjectVO,
  CompanyQualificationVO,
  CompanyTalentVO,
  CompanyVO,
} from '../../src/api/companyCenter.ts'
import { dictKeys, dictLabels, dictPath, dictTree } from '../areas/common/dictionaries.ts'
import { regionNames } from '../areas/common/regions.ts'
import { daysAgo, seedId, seedText, table, thisYear } from '../kit.ts'

/** A stored company. Labels, counts and favourites are added to each answer. */
export interface Company extends CompanyVO {
  name: string
  auditStatus: CompanyAuditStatus
  /** Province, city and district code, joined by "," */
  region: string
  /** Listed in the library. */
  listed?: boolean
}

// Columns: name, district, types, qualifications, legal person, capital in 万元, year, state of the claim, owner.
const lines = table(seedText('companies'))

// Columns: type of company, what its licence allows, what it says of itself.
const work = new Map(
  table(`
施工总承包 房屋建筑工程、市政公用工程施工；土石方工程；建筑劳务分包。 在建项目十余个，项目经理全部持证上岗。
专业承包 专业工程设计、施工及维护；建筑材料销售。 有自己的加工车间和稳定的班组，可以单项承接，也可以包工包料。
劳务分包 建筑劳务分包；脚手架作业；模板作业。 长期合作的工人三百余名，实名制管理，工资按月发放。
勘察设计 工程勘察、工程设计；工程技术咨询。 各专业齐全，施工图审查一次通过率高，设计人员驻场服务。
工程监理 工程监理；项目管理；工程技术咨询。 总监理工程师常驻现场，旁站和验收记录当天归档。
造价咨询 工程造价咨询；工程预结算编审。 结算审核累计超过两百万平方米，成果三级复核。
招标代理 工程招标代理；政府采购代理。 熟悉省内各交易中心的流程，文件编制到开标全程负责。
工程检测 建筑材料、地基基础、主体结构检测。 检测设备两百余台套，常规项目三个工作日出报告。
房地产开发 房地产开发、经营；物业管理。 开发项目均按期交付，长期征集优质施工单位。
建材供应 建筑材料生产、销售；普通货物运输。 自有运输车队，贵州全省工地送货，账期可以商量。
设备租赁 建筑机械设备租赁、安装、维修。 设备定期检验，安装、司机和维修一并提供。`).map(
    ([type, ...texts]) => [type, texts] as const,
  ),
)
const roads = '长岭北路 北京路 花果园大街 白云中路 清溪路 迎宾大道 人民中路 工业园一号路'.split(' ')
const areaCodes: Record<string, string> = {
  5202: '0858',
  5205: '0857',
  5206: '0856',
  5223: '0859',
  5226: '0855',
  5227: '0854',
}

function seedCompany(cells: string[], i: number): Company {
  const [name = '', district = '', types = '', , legal = '', capital, year, state, owner] = cells
  const city = district.slice(0, 4)
  const [businessScope, strength] = work.get(types.split(',')[0]) ?? []
  const auditStatus = Number(state) as CompanyAuditStatus
  const address = `${regionNames(`${city},${district}`, '')}${roads[i % roads.length]}${7 + ((i * 37) % 200)}号`
  return {
    id: seedId(`company ${i}`),
    name,
    logo: i % 5 || i < 10 ? `/static/seed/logo-${i % 48}.svg` : '',
    companyType: types
      .split(',')
      .map((type) => dictKeys('company_type', type))
      .join(','),
    companyIndustry: String(1 + (i % 16)),
    companyNature: i % 7 === 3 ? 1 : 2,
    companyScale: Math.min(5, 1 + Math.floor(Number(capital) / 8000)),
    legalPersonName: legal,
    contacts: legal,
    position: i % 2 ? '总经理' : '经营部经理',
    phone: `${areaCodes[city] ?? '0851'}-${8_000_001 + i}`,
    email: i % 4 ? '' : `office${i + 1}@jianzhu.example`,
    website: i % 3 ? '' : `www.jianzhu${i + 1}.example`,
    introduction: `${name}成立于${year}年，注册资本${capital}万元，主营${types.replace(',', '、')}。${strength}诚邀各方合作，欢迎来电或留言。`,
    regCapital: `${capital}万人民币`,
    establishDate: `${year}-${String(1 + (i % 12)).padStart(2, '0')}-${10 + (i % 18)}`,
    businessScope,
    businessLicense: auditStatus < 0 ? '' : '/static/user/yyzz.png',
    regLocation: i % 11 === 10 ? '' : address,
    address,
    region: `52,${city},${district}`,
    userId: auditStatus < 0 && !owner ? '' : seedId(owner || legal),
    auditStatus,
    listed: true,
  }
}
export const seedCompanies = () => lines.map(seedCompany)

export const seedCertificates = () =>
  lines.flatMap(([, , , names = '', , , year], i) =>
    names.split(',').flatMap((name, n): CompanyQualificationVO[] => {
      const [top, ...below] = dictPath('EnterpriseQualification', name) ?? []
      if (!top) return []
      const issued = thisYear - 1 - ((i + n) % 4)
      return [
        {
          id: seedId(`certificate ${i} ${n}`),
          companyId: seedId(`company ${i}`),
          certType: 'qualification',
          categoryId: top.dictKey,
          categoryName: top.dictValue,
          qualifyIds: below.map(({ dictKey }) => dictKey).join('/'),
          qualifyNames: below.map(({ dictValue }) => dictValue).join('/'),
          certNo: `D252${year}${String(i * 10 + n).padStart(4, '0')}`,
          startDate: `${issued}-06-12`,
          expiryDate: `${issued + 5}-06-11`,
          issuedOrg: '贵州省住房和城乡建设厅',
          status: n ? 0 : 1,
          createTime: daysAgo(300 - i),
        },
      ]
    }),
  )

const trades = dictTree('talent_cert').flatMap(({ dictValue: certTypeName, children = [] }, certTypeKey) =>
  children.map(({ dictValue: certNames }, certKeys) => ({ certTypeName, certTypeKey, certNames, certKeys })),
)
const surnames = '周陈杨吴王李罗张龙韦黄石田安冯谢陆潘蒙谭'
const givenNames = '建华 秀英 志明 小燕 文斌 丽萍 光荣 海燕 国栋 婷婷 永强 雪梅 正刚 思源 朝阳 玉兰 开林'.split(' ')
const majors = '建筑工程 市政公用工程 机电工程 公路工程 水利水电工程'.split(' ')

export const seedStaff = () =>
  lines.flatMap(([, , , , , capital], i) =>
    Array.from({ length: 4 + Math.min(40, Math.round(Number(capital) / 400)) }, (_, n): CompanyTalentVO => {
      const issued = thisYear - (n % 3)
      return {
        id: seedId(`staff ${i} ${n}`),
        companyId: seedId(`company ${i}`),
        name: surnames[(i * 7 + n) % surnames.length]! + givenNames[(i + n * 5) % givenNames.length]!,
        ...trades[(i + n * 3) % trades.length],
        certMajor: majors[(i + n) % majors.length],
        certNo: `黔2520${issued}${String(i * 100 + n).padStart(5, '0')}`,
        issuedDate: `${issued}-01-18`,
        expiryDate: `${issued + 3}-01-17`,
        status: n ? 0 : 1,
        createTime: daysAgo(200 - n),
      }
    }),
  )

const built = table(`
白云区安置房一期 贵阳市白云区 estate 总建筑面积12.6万平方米，地上33层，剪力墙结构，获评省级文明工地。
乌江大桥引桥及接线工程 遵义市播州区 bridge 全长1.84公里，先简支后连续预应力T梁，比合同工期提前41天通车。
清镇职教城实训中心 贵阳市清镇市 hall 大跨度钢桁架屋面，主跨48米，地面拼装后整体提升。
峰林酒店外立面改造 黔西南州兴义市 facade 单元式玻璃幕墙1.9万平方米，改造期间酒店正常营业。
经开区标准厂房三期 黔南州都匀市 steel 门式刚架厂房六栋，共4.2万平方米，构件全部工厂预制。
老城区雨污分流改造 安顺市西秀区 pipes 新建管网23公里，夜间施工，当日恢复路面。
苗寨民居风貌提升 黔东南州凯里市 brick 修缮民居186户，保留青瓦、木柱和石墙的原有做法。
高铁站前广场及配套道路 毕节市七星关区 site 广场3.8万平方米，配套道路1.2公里，春运前投入使用。`)

/** A company's projects, which never change. */
export function resultsOf({ id, name, companyType = '' }: Company): CompanyProjectVO[] {
  const i = lines.findIndex(([seeded]) => seeded === name)
  const role = dictLabels('company_type', companyType.split(',')[0])
  return Array.from({ length: i < 0 ? 0 : (i + 4) % 6 }, (_, n) => {
    const [projectName, projectMergerName, photo, text] = built[(i + n) % built.length]!
    const picture = `/static/seed/work-${photo}.jpg`
    const finished = thisYear - 1 - n
    return {
      id: `${id}${n}`,
      projectName,
      projectMergerName,
      startDate: `${finished - 1}-03-18`,
      completeDate: `${finished}-11-30`,
      picture,
      projectContent: `<p>${text}</p><p><img src="${picture}" alt="${projectName}"></p><p>本公司承担该项目的<strong>${role}</strong>工作，质量验收一次合格。</p>`,
    }
  })
}
