// Requirements for company licences and certificates, and website templates.
import { CompanyCenter, type LicenceClass } from '../../../src/api/companyCenter.ts'
import { path } from '../../../src/api/path.ts'
import type { DictTreeVO } from '../../../src/api/types.ts'
import { get, page, Refusal } from '../../kit.ts'
import { dictPaths, dictTree } from '../common/dictionaries.ts'

const classOf = ({ dictKey: id, dictValue: name, children = [] }: DictTreeVO): LicenceClass => ({
  id,
  name,
  children: children.map(classOf),
})

const classes = dictTree('EnterpriseQualification')
const grouped = (top: DictTreeVO) => top.children?.some(({ children }) => children?.length)

get(CompanyCenter.classificationPartList, () => ({
  multistageList: classes.filter(grouped).map(classOf),
  // A class without groups is a single tile with the id of its first grade.
  oneList: classes
    .filter((top) => !grouped(top))
    .map(({ dictValue: name, children }) => ({
      id: children![0]!.dictKey,
      name,
      icon: '/static/CompanyCenter/cer-icon.png',
    })),
}))

const list = (title: string, items: string[]) =>
  `<h3>${title}</h3><ol>${items.map((item) => `<li>${item}</li>`).join('')}</ol>`

/** The services on the licence tab, by tile number. */
const services: Record<string, string> = {
  1:
    list('办理条件', ['公司名称已核准', '有固定的注册地址', '股东、法定代表人身份信息真实有效']) +
    list('所需材料', ['公司登记申请书', '公司章程', '股东及法定代表人身份证明', '注册地址使用证明']) +
    '<p>材料齐全的，一般三个工作日内领取营业执照。</p>',
  3:
    list('办理条件', [
      '已取得建筑业企业资质',
      '建立安全生产责任制和各项规章制度',
      '主要负责人、项目负责人和专职安全员考核合格',
      '为从业人员缴纳工伤保险',
    ]) +
    list('所需材料', [
      '安全生产许可证申请表',
      '营业执照与资质证书',
      '安全管理人员证书',
      '特种作业人员证书',
      '应急救援预案',
    ]) +
    '<p>许可证有效期三年，期满前三个月申请延期。</p>',
  4:
    list('三项体系', ['质量管理体系', '环境管理体系', '职业健康安全管理体系']) +
    list('办理流程', ['建立文件并运行三个月', '内部审核与管理评审', '认证机构现场审核', '整改后发证']) +
    '<p>证书有效期三年，每年接受一次监督审核。</p>',
  5:
    list('申报条件', ['成立满两年', '近两年合同履约率达到百分之百', '无行政处罚和失信记录']) +
    list('所需材料', ['申报表', '合同台账', '信用报告', '主要合同及履约证明']),
  6:
    list('可以办理', ['企业基本户与农民工工资专户', '投标保函、履约保函、预付款保函', '流动资金贷款']) +
    list('所需材料', ['营业执照', '法定代表人身份证', '公章、财务章', '近两年财务报表']),
}

const grades: Record<string, [assets: string, people: string, results: string]> = {
  特级: ['3.6亿元以上', '注册建造师50人以上', '近五年承担过大型工程总承包两项以上'],
  一级: ['1亿元以上', '注册建造师12人以上', '近五年承担过四类工程中的两类'],
  二级: ['4000万元以上', '注册建造师9人以上', '近五年承担过中型工程两项'],
  三级: ['800万元以上', '注册建造师5人以上', '不考核业绩'],
  甲级: ['300万元以上', '各专业注册人员齐全', '近三年完成中型以上项目三项'],
  乙级: ['100万元以上', '主要专业注册人员齐全', '不考核业绩'],
}
const row = (tag: 'th' | 'td', cells: string[]) =>
  `<tr>${cells.map((cell) => `<${tag}>${cell}</${tag}>`).join('')}</tr>`

/** The requirements of a qualification, with a table of its grades if it has any. */
function standard(id: string) {
  const found = dictPaths('EnterpriseQualification').find((path) => path.at(-1)?.dictKey === id)
  if (!found) throw new Refusal('没有这类证照')
  const path = grades[found.at(-1)!.dictValue] ? found.slice(0, -1) : found
  const graded = (path.at(-1)!.children ?? []).filter(({ dictValue }) => grades[dictValue])
  const rows = graded.map(({ dictValue }) => row('td', [dictValue, ...grades[dictValue]!]))
  return (
    `<p><strong>${path.map(({ dictValue }) => dictValue).join(' · ')}</strong></p>` +
    (rows.length
      ? `<table>${row('th', ['等级', '净资产', '人员', '业绩'])}${rows.join('')}</table>`
      : '<p>不分等级。净资产200万元以上，有固定的办公场所和持证的技术负责人。</p>') +
    list('所需材料', ['资质申请表', '营业执照', '注册人员证书与社保证明', '近三年财务报表', '业绩证明材料']) +
    '<p>受理后二十个工作日内审查完毕并公示，证书有效期五年。</p>'
  )
}

get(path<{ content: string }>(`${CompanyCenter.classificationDetails}/:id`), ({ request }) => {
  const id = request.param('id') ?? ''
  return { content: Object.hasOwn(services, id) ? services[id] : standard(id) }
})

const templates = Array.from({ length: 6 }, (_, i) => ({ num: i + 1, covers: `/static/seed/website-${i + 1}.jpg` }))
get(CompanyCenter.template_list, ({ input }) => page(templates, input))
