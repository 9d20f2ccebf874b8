// Sample data of the housing pages. They make no requests to the service.

export interface House {
  name: string
  cover: string
  /** For new houses. */
  use?: string
  place: string
  /** In m². */
  area: string
  /** In yuan per m². */
  price: number
  tags: string[]
}
export interface Figure {
  value: string
  unit?: string
  label: string
}
export type Facts = Record<string, string>
export interface Plan {
  rooms: string
  picture: string
  area: number
  /** In 10,000 yuan. */
  price: number
}
export interface Agent {
  name: string
  avatar: string
  viewings: number
  sales: number
}

export const city = '贵阳'
const address = '贵阳市观山湖区长岭北路与林城路交叉口'
const photo = (name: string) => `/static/seed/${name}.jpg`
const face = (letter: string) => photo(`face-${letter}`)

export const newHouses: House[] = [
  {
    name: '砺垣·观山云境',
    cover: photo('work-estate'),
    use: '住宅',
    place: '观山湖区',
    area: '89-143',
    price: 11800,
    tags: ['精装修', '近地铁', '70年产权'],
  },
  {
    name: '禾桢·南明里',
    cover: photo('website-1'),
    use: '住宅',
    place: '南明区',
    area: '76-118',
    price: 9600,
    tags: ['毛坯', '学校旁', '小高层'],
  },
  {
    name: '穹屿花溪院子',
    cover: photo('website-5'),
    use: '住宅',
    place: '花溪区',
    area: '105-168',
    price: 12400,
    tags: ['精装修', '低密度', '现房'],
  },
  {
    name: '垒川白云府',
    cover: photo('work-site'),
    use: '住宅',
    place: '白云区',
    area: '82-126',
    price: 7900,
    tags: ['毛坯', '近公园', '高层'],
  },
  {
    name: '黔岫双创中心',
    cover: photo('work-facade'),
    use: '商办',
    place: '云岩区',
    area: '45-260',
    price: 10300,
    tags: ['可分割', '近地铁', '40年产权'],
  },
  {
    name: '砺垣·乌当溪岸',
    cover: photo('website-6'),
    use: '住宅',
    place: '乌当区',
    area: '92-135',
    price: 7200,
    tags: ['毛坯', '临河', '小高层'],
  },
]
export const usedHouses: House[] = [
  {
    name: '观山湖公园旁三房，南北通透',
    cover: photo('website-5'),
    place: '观山湖区',
    area: '98-112',
    price: 10600,
    tags: ['精装修', '三居', '满五年'],
  },
  {
    name: '地铁口两房，拎包入住',
    cover: photo('work-estate'),
    place: '南明区',
    area: '72-80',
    price: 9100,
    tags: ['精装修', '两居', '满五年'],
  },
  {
    name: '花溪大学城小户型',
    cover: photo('website-1'),
    place: '花溪区',
    area: '45-52',
    price: 7400,
    tags: ['简装修', '一居', '满两年'],
  },
  {
    name: '老城区学校旁，带电梯',
    cover: photo('work-facade'),
    place: '云岩区',
    area: '86-90',
    price: 9800,
    tags: ['简装修', '三居', '满十年'],
  },
  {
    name: '白云区洋房一楼带院',
    cover: photo('website-6'),
    place: '白云区',
    area: '118-130',
    price: 8300,
    tags: ['毛坯', '四居', '满五年'],
  },
  {
    name: '乌当温泉旁，房东急售',
    cover: photo('work-brick'),
    place: '乌当区',
    area: '95-102',
    price: 6200,
    tags: ['精装修', '三居', '满十年'],
  },
]

const plan = (rooms: string, drawing: number, area: number, price: number): Plan => ({
  rooms,
  picture: `/static/house/plan-${drawing}.png`,
  area,
  price,
})
const plans = [
  plan('3室2厅1卫', 1, 106, 125),
  plan('2室2厅1卫', 2, 89, 105),
  plan('4室2厅2卫', 1, 143, 168),
  plan('1室1厅1卫', 2, 52, 61),
  plan('3室2厅2卫', 1, 118, 139),
]
export const tenPlans = [...plans, ...plans]

export const agents: Agent[] = [
  { name: '罗桂英', avatar: face('c'), viewings: 326, sales: 41 },
  { name: '周明', avatar: face('e'), viewings: 218, sales: 27 },
  { name: '石小满', avatar: face('f'), viewings: 164, sales: 19 },
  { name: '韦建平', avatar: face('b'), viewings: 402, sales: 58 },
]

export type Block =
  | { is: 'top'; picture: string; tabs: string[]; play?: boolean }
  | { is: 'heading'; title: string; link?: string }
  | { is: 'tags'; stage?: string; tags: string[] }
  | { is: 'figures'; figures: Figure[] }
  | { is: 'facts'; facts: Facts }
  | { is: 'place'; text: string }
  | { is: 'offer'; text: string; action: string }
  | { is: 'plans' }
  | { is: 'around'; start: string }
  | { is: 'overview'; picture: string; tabs: string[] }
  | { is: 'agents'; questions?: string[] }
  | { is: 'houses'; houses: House[] }
  | { is: 'reading'; items: { name: string; icon: string; content: string }[]; action: string }

const questions = ['现在买房有优惠吗？', '当前施工情况如何？', '周边有学校吗？', '就医方便吗？']
const advisers: Block[] = [
  { is: 'heading', title: '顾问讲房', link: '更多顾问' },
  { is: 'agents', questions },
]
const around: Block[] = [
  { is: 'heading', title: '配套设施' },
  { is: 'around', start: '长岭北路与林城路交叉口' },
]

export const newHouse: Block[] = [
  { is: 'top', picture: photo('work-estate'), tabs: ['视频看房', '效果图'], play: true },
  { is: 'heading', title: '砺垣·观山云境', link: '基本信息' },
  { is: 'tags', stage: '在售', tags: ['住宅', '新房', '近地铁', '精装修'] },
  {
    is: 'figures',
    figures: [
      { value: '11800', unit: '元/m²', label: '参考均价' },
      { value: '105-168', unit: '万/套', label: '参考总价' },
      { value: '89-143', unit: 'm²', label: '2/3/4居' },
    ],
  },
  { is: 'facts', facts: { 开盘: '2026.04.18', 交房: '2027.12.30', 产权: '70年', 绿化: '35%' } },
  { is: 'place', text: address },
  { is: 'heading', title: '主推户型', link: '全部户型' },
  { is: 'plans' },
  ...around,
  { is: 'heading', title: '楼栋总览' },
  { is: 'overview', picture: photo('website-1'), tabs: ['楼栋', '沙盘'] },
  { is: 'facts', facts: { 规划楼栋: '12', 规划户数: '1386户', 占地面积: '52000m²', 建筑面积: '156000m²' } },
  ...advisers,
  { is: 'heading', title: '为您推荐', link: '查看更多' },
  { is: 'houses', houses: newHouses.slice(1, 4) },
]

export const usedHouse: Block[] = [
  { is: 'top', picture: photo('website-5'), tabs: ['实景图', '户型图'] },
  { is: 'heading', title: '观山湖公园旁三房，南北通透' },
  { is: 'tags', tags: ['精装修', '满五年', '三居'] },
  {
    is: 'figures',
    figures: [
      { value: '112', unit: '万', label: '售价' },
      { value: '3室2厅1卫', label: '户型' },
      { value: '106', unit: 'm²', label: '建筑面积' },
    ],
  },
  { is: 'offer', text: '咨询顾问预约看房', action: '立即看房' },
  {
    is: 'facts',
    facts: {
      单价: '10600元/m²',
      类型: '普通住宅',
      楼层: '中楼层(共32层)',
      电梯: '有',
      套内: '88m²',
      年代: '2016年',
      朝向: '南北',
      装修: '精装修',
      小区: '观山云境',
    },
  },
  ...around,
  { is: 'heading', title: '经纪人服务', link: '更多顾问' },
  { is: 'agents' },
  { is: 'heading', title: '为您推荐', link: '查看更多' },
  { is: 'houses', houses: usedHouses.slice(1, 4) },
]

export const planPictures = ['work-estate', 'website-5', 'website-6'].map(photo)
export const housePlan: Block[] = [
  { is: 'heading', title: '3室2厅1卫' },
  { is: 'tags', stage: '在售', tags: ['中户型'] },
  {
    is: 'figures',
    figures: [
      { value: '11800', unit: '元/m²', label: '均价' },
      { value: '106', unit: 'm²', label: '面积' },
      { value: '南北', label: '朝向' },
    ],
  },
  { is: 'facts', facts: { 用途: '住宅', 楼层类型: '高层' } },
  { is: 'place', text: address },
  { is: 'offer', text: '首付38万 月供4625元', action: '咨询优惠' },
  { is: 'heading', title: '户型解读' },
  {
    is: 'reading',
    action: '咨询户型详情',
    items: [
      {
        name: '通风采光',
        icon: '/static/house/icon1.png',
        content:
          '客厅和主卧朝南，厨房与卫生间朝北，开窗就有穿堂风。南向面宽10.8米，冬至日客厅满窗日照超过三小时，白天不用开灯。',
      },
      {
        name: '空间布局',
        icon: '/static/house/icon2.png',
        content:
          '动静分开，客厅、餐厅和厨房连成一线，三间卧室都在里侧。走道不到四平方米，没有浪费的角落，承重墙都在外圈，以后还能改。',
      },
      {
        name: '房屋功能',
        icon: '/static/house/icon3.png',
        content:
          '入户有鞋柜和挂衣的位置，厨房放得下双开门冰箱，卫生间干湿分离，阳台留了洗衣机的水电，北边小卧室适合做书房。',
      },
    ],
  },
  ...advisers,
  { is: 'heading', title: '相似户型推荐' },
  { is: 'plans' },
]

export interface InfoRow {
  key: string
  value: string
  type?: 'link'
}
interface InfoSection {
  title: string
  tagList?: string[]
  data?: InfoRow[]
  /** Several groups of rows. */
  list?: { data: InfoRow[] }[]
}
const rows = (facts: Facts): InfoRow[] => Object.entries(facts).map(([key, value]) => ({ key, value }))
const permit = (number: string, day: string, buildings: string) => ({
  data: rows({ 预售证号: number, 发证时间: day, 绑定楼栋: buildings }),
})
export const dataMap: InfoSection[] = [
  {
    title: '基础信息',
    tagList: ['近地铁', '精装修', '车位充足', '品牌物业'],
    data: rows({
      楼盘别名: '云境一期',
      房产用户: '住宅',
      装修标准: '精装修',
      产权: '70年',
      品牌: '砺垣地产',
      楼盘地址: '贵阳市-观山湖区-长岭北路',
    }),
  },
  {
    title: '销售信息',
    data: [
      { key: '售卖状态', value: '在售' },
      { key: '在售户型', value: '16种户型', type: 'link' },
      ...rows({
        参考均价: '11800元/m²',
        参考总价: '105-168万/套',
        开盘时间: '2026.04.18',
        交房时间: '2027.12.30',
        售楼地址: '贵阳市-观山湖区-长岭北路8号',
      }),
    ],
  },
  {
    title: '建筑规划',
    data: rows({
      建筑类型: '高层/小高层',
      楼栋类型: '板楼/塔楼',
      占地面积: '52000m²',
      建筑面积: '156000m²',
      绿化率: '35%',
      容积率: '高层3.0 小高层2.2',
      规划楼栋: '12栋',
      规划户数: '1386户',
      工程进度: '主体施工中，2027年10月竣工',
      开发商: '贵阳砺垣置业有限公司',
    }),
  },
  {
    title: '物业信息',
    data: rows({
      物业费: '高层2.3元/m²·月',
      物业公司: '砺垣物业服务有限公司',
      车位数: '1520个',
      供电: '民电',
      供水: '民水',
    }),
  },
  {
    title: '预售许可证',
    list: [
      permit('筑房预字第2026036号', '2026.04.10', '1/2/3/5'),
      permit('筑房预字第2026078号', '2026.08.21', '6/7/8/9'),
    ],
  },
]
