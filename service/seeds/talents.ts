// The talent files of most accounts and of other job seekers.
import {
  jobStatuses,
  workWays,
  type FileBase,
  type FileLists,
  type Resume02CertVO,
  type Resume02EducationExperienceVO,
  type Resume02JobIntentionVO,
  type Resume02ProAchievementVO,
  type Resume02WorkExperienceVO,
} from '../../src/api/userCenter.ts'
import { personOf } from '../accounts.ts'
import { dictKeys } from '../areas/common/dictionaries.ts'
import { regionNames } from '../areas/common/regions.ts'
import { daysAgo, seedId, seedText, table, thisYear, type World } from '../kit.ts'

/** A stored file. It may have entries before its basic information. */
export interface TalentFile extends FileBase, FileLists {
  userId: string
  intentionVO?: Resume02JobIntentionVO
}
export const emptyFile = (userId: string): TalentFile => ({
  userId,
  workExperienceVOS: [],
  experienceVOS: [],
  proAchievementVOS: [],
  certVOS: [],
})

// Columns: name, sex, face, age, years at work, city, education, job status, kind of work, wanted posts, wanted pay.
const lines = table(seedText('talents'))
const companies = table(seedText('companies')).map(([name]) => name)

// Columns: post, the one before it, industries, department, certificates, major, what it does, an honour, strengths.
const trades = new Map(
  table(`
项目经理 施工员 房屋建筑,市政工程 工程部 一级建造师,B类证 土木工程 负责项目的进度、质量、安全和成本，带领二十余人的项目部，协调分包与监理。 获评省级文明工地，工期提前41天。 带过三个总包项目，最大的4.2万平方米；会看图、会算量，也能和业主谈。
技术负责人 施工员 房屋建筑,水利水电 技术部 一级建造师 土木工程 编制施工组织设计和专项方案，组织图纸会审和技术交底。 深基坑方案一次通过专家论证。 二十年现场技术管理，深基坑、高支模方案都独立编过。
施工员 测量员 房屋建筑,市政工程 工程部 施工员证 建筑工程技术 现场放线、交底与验收，每天安排班组并记录施工日志。 - 熟悉主体和装饰各道工序，肯跑现场。
安全员 资料员 房屋建筑 安全部 C类证,安全员证 安全工程 每日巡查，整改单当天闭合；组织班前教育和应急演练。 连续1200天无重伤事故。 能说服班组按规矩做事，台账齐全。
资料员 - 房屋建筑,公路桥梁 工程部 资料员证 工程管理 与现场同步收集整理工程资料，报验、组卷、移交档案馆。 竣工资料一次移交通过。 熟悉贵州省统一用表，会用资料软件和CAD。
测量员 - 公路桥梁,市政工程 测量队 施工员证 工程测量技术 控制网复测、施工放样、沉降观测，成果当天交底。 - 全站仪、水准仪、RTK和无人机都能单独操作。
造价工程师 土建预算员 工程咨询,房屋建筑 造价部 一级造价工程师 工程造价 编制招标控制价，审核结算，负责与施工方核对工程量。 三年审减金额累计8600万元。 十二年土建造价，结算审核看得细，广联达熟练。
土建预算员 资料员 工程咨询 成本部 二级造价工程师 工程造价 计算土建工程量，编制进度款申请和变更签证。 - 算量快，钢筋翻样也会。
建筑设计师 - 工程咨询,房地产 建筑所 一级注册建筑师 建筑学 公共建筑从方案到施工图，驻场配合施工。 民居改造项目获省优秀设计二等奖。 公建与既有建筑改造做得多，画得细，也听得进意见。
结构工程师 - 工程咨询,钢结构 结构所 一级结构工程师 土木工程 混凝土与钢结构计算、出图，参加地基验槽和主体验收。 优化大跨屋盖，用钢量减少11%。 YJK、MIDAS熟练，能到现场解决问题。
BIM工程师 - 工程咨询,机电安装 BIM中心 二级建造师 建筑环境与能源应用 建模、管线综合、碰撞检查，输出施工深化图。 综合管廊模型获省BIM大赛二等奖。 Revit、Navisworks熟练，会写插件。
总监理工程师 专业监理工程师 房屋建筑,工程咨询 监理部 监理工程师,一级造价工程师 土木工程 主持监理部工作，审批方案，组织验收，签发工程款支付证书。 监理的项目两次获得黄果树杯。 二十年监理，验收从不走过场，也给工地讲安全课。
专业监理工程师 施工员 市政工程,公路桥梁 监理部 监理工程师 道路桥梁工程技术 旁站关键工序，平行检验，审核报验资料。 - 桥梁和管网都监理过，资料当天归档。
钢筋工 - 房屋建筑 钢筋班 焊工证 - 下料、绑扎、机械连接，能看结构图自己翻样。 班组比武第一名。 带八个人的班组，手艺好，不拖工期。
木工 - 房屋建筑 木工班 - - 木模与铝模的安装和拆除，做过异形构件。 - 模板平整，拆得干净，工具自带。
架子工 - 房屋建筑,装饰装修 架子班 架子工证 - 落地架、悬挑架和爬架的搭设与拆除。 - 高处作业二十年没出过事。
水电工 - 机电安装 水电班 电工证 - 住宅和厂房的给排水、强弱电预埋与安装。 - 会看图，会调试，持证上岗。
焊工 - 钢结构 钢构班 焊工证 - 钢柱、钢梁现场焊接，探伤一次合格率99%。 桁架整体提升项目焊接主力。 立焊、仰焊都行，有压力管道经验。
塔吊司机 信号工 房屋建筑 机械班 塔吊司机证,信号司索工证 - 平臂和动臂塔吊操作，每班检查、填写运转记录。 五年无违章操作。 吊得稳，夜班也能上，和信号工配合默契。
信号工 - 房屋建筑 机械班 信号司索工证 - 指挥吊装，检查吊索具。 - 手势规范，嗓门大。
防水工 - 房屋建筑,房地产 防水班 - - 屋面、地下室和卫生间防水，包闭水试验。 - 做过的地下室没有渗漏返修。`).map(
    ([post = '', ...texts]) => [post, texts] as const,
  ),
)

// Columns: project, district, what it was.
const projects = table(`
白云区安置房一期 520113 总建筑面积12.6万平方米，地上33层，剪力墙结构。
乌江大桥引桥及接线工程 520304 全长1.84公里，先简支后连续预应力T梁。
清镇职教城实训中心 520181 大跨度钢桁架屋面，主跨48米，地面拼装后整体提升。
峰林酒店外立面改造 522301 单元式玻璃幕墙1.9万平方米，改造期间酒店正常营业。
经开区标准厂房三期 522701 门式刚架厂房六栋，共4.2万平方米。
老城区雨污分流改造 520402 新建管网23公里，夜间施工，当日恢复路面。
苗寨民居风貌提升 522601 修缮民居186户，保留青瓦、木柱和石墙的原有做法。
高铁站前广场及配套道路 520502 广场3.8万平方米，配套道路1.2公里，春运前投入使用。`)

const schools: Record<string, string> = {
  初中及以下: '砺山初级中学',
  高中: '禾桢高级中学',
  中专: '清镇建筑工程学校',
  大专: '黔岫建设职业技术学院',
  本科: '黔中理工学院',
  硕士: '黔中理工学院',
}
const paper = '/static/user/yyzz.png'

const keysOf = (code: string, labels: string) => labels.split(',').map((label) => dictKeys(code, label))
const month = (year: number, i: number) => `${year}-${String(1 + (i % 12)).padStart(2, '0')}`

/** Successive jobs of up to eight years, newest first. */
function jobs(post: string, years: number, i: number, first?: string): Resume02WorkExperienceVO[] {
  const count = Math.ceil(years / 8)
  const begin = (n: number) => month(thisYear - Math.round((years * (n + 1)) / count), i)
  return Array.from({ length: count }, (_, n) => {
    const [before = ''] = trades.get(post)!
    const held = n && trades.has(before) ? before : post
    const [, , dept, , , workContent, honor] = trades.get(held)!
    return {
      id: seedId(`talent ${i} work ${n}`),
      companyName: n || !first ? companies[(i * 7 + n * 5) % companies.length] : first,
      dept,
      takeOffice: dictKeys('jobs_class', held),
      takeOfficeName: held,
      startTime: begin(n),
      endTime: n ? begin(n - 1) : daysAgo(40).slice(0, 7),
      workContent,
      honor,
    }
  })
}

const built = (post: string, years: number, i: number): Resume02ProAchievementVO[] =>
  Array.from({ length: Math.min(3, Math.ceil(years / 5)) }, (_, n) => {
    const [proName, district = '', proDescribe] = projects[(i + n * 3) % projects.length]!
    const region = [district.slice(0, 2), district.slice(0, 4), district].join(',')
    const end = thisYear - 1 - n * 2
    return {
      id: seedId(`talent ${i} project ${n}`),
      proName,
      region,
      regionName: regionNames(region, '-'),
      role: post,
      startTime: `${end - 1}-03-18`,
      endTime: `${end}-11-30`,
      proDescribe,
    }
  })

function school(level: string, major: string, years: number, i: number): Resume02EducationExperienceVO {
  const end = thisYear - years
  return {
    id: seedId(`talent ${i} school`),
    schoolName: schools[level],
    major: major || '普通科',
    educationLevel: dictKeys('education', level),
    educationLevelName: level,
    startTime: `${end - 3}-09-01`,
    endTime: `${end}-06-30`,
    schoolExperience: major && i % 2 === 0 ? '测量协会会长，两次获得校级奖学金。' : '',
    img: i % 3 ? '' : paper,
    eduCert: level === '本科' && i % 3 === 0 ? `${paper},/static/user/sfz_zm.png` : '',
  }
}

const certificates = (names: string, years: number, i: number): Resume02CertVO[] =>
  (names ? names.split(',') : []).map((certTypeName, n) => ({
    id: seedId(`talent ${i} certificate ${n}`),
    certType: dictKeys('talent_cert', certTypeName),
    certTypeName,
    issueDate: `${thisYear - Math.ceil(years / 3) - n}-06-12`,
    certExpire: dictKeys('cert_expire', n ? '一至三年' : '长期有效'),
    certExpireName: n ? '一至三年' : '长期有效',
    certNo: `黔2520${String(1000 + i * 7 + n)}`,
    certMajor: certTypeName.includes('建造师') ? '建筑工程' : '',
    annex: n ? '' : paper,
  }))

function wish(posts: string, pay: string, city: string, i: number): Resume02JobIntentionVO {
  const [, industries = ''] = trades.get(posts.split(',')[0]!)!
  const cities = city === '5201' ? city : `5201,${city}`
  return {
    id: seedId(`talent ${i} wish`),
    expectPost: keysOf('jobs_class', posts)
      .map((keys) => keys?.split(',')[1])
      .join(','),
    expectPostName: posts,
    expectIndustry: keysOf('company_industry', industries).join(','),
    expectIndustryName: industries,
    expectSalary: dictKeys('salary', pay),
    expectSalaryName: pay,
    expectRegion: cities,
    expectRegionName: regionNames(cities),
  }
}

export const seedTalents = (world: World) =>
  lines.map(([username = '', sex, face, age, years, city = '', level = '', status, way, posts, pay = ''], i) => {
    const userId = seedId(username)
    const person = personOf(world, userId)
    const region = `52,${city}`
    const base: TalentFile = {
      ...emptyFile(userId),
      id: seedId(`talent ${i}`),
      username,
      img: `/static/seed/face-${face}.jpg`,
      sex: Number(sex),
      birthday: `${thisYear - Number(age)}-${month(0, i).slice(-2)}-15`,
      region,
      regionName: regionNames(region, '-'),
      phone: person?.phone ?? `138001382${String(i).padStart(2, '0')}`,
    }
    if (!posts) return base

    const [post = ''] = posts.split(',')
    const [, , , names = '', major = '', , , goodAtText] = trades.get(post)!
    const workAge = Number(years)
    return {
      ...base,
      highestEducationLevel: dictKeys('education', level),
      highestEducationLevelName: level,
      workAge: Math.min(19, workAge),
      jobStatus: Number(status),
      jobStatusName: jobStatuses[Number(status)],
      workWay: Number(way),
      workWayName: workWays[Number(way)],
      qq: i % 3 ? '' : String(284_610_000 + i * 977),
      email: i % 2 ? '' : `talent${i + 1}@kestova.example`,
      goodAtText,
      video: post === '塔吊司机' ? '/api/files/documents/tower-crane.mp4' : '',
      workExperienceVOS: jobs(post, workAge, i, person?.workCompany),
      experienceVOS: [school(level, major, workAge, i)],
      proAchievementVOS: built(post, workAge, i),
      certVOS: certificates(names, workAge, i),
      intentionVO: wish(posts, pay, city, i),
    }
  })
