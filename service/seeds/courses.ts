import { statSync } from 'node:fs'
import type { CourseVO, LiveStatus, LiveVO, MaterialKitVO } from '../../src/api/exam.ts'
import { subCategories } from '../areas/exam/categories.ts'
import { minutesAgo, seeded, seedId, seedText, table } from '../kit.ts'
import { seedQuestions } from './questions.ts'

/** A course with its sub-category. */
type Sorted<T> = T & { categoryId: string }

const documents = '/api/files/documents/'
/** The same lesson as a file and as a stream. */
const [lesson, stream] = [`${documents}lesson.mp4`, `${documents}lesson.m3u8`]
const sizeOf = (file: string) => statSync(new URL(`../files/${file}`, import.meta.url)).size

const categoryOf = (training = '', title = '') => seedId(`${training} ${title}`)

/** A course teaches the subjects of its sub-category's questions. */
const subjectsOf = (categoryId: string) => [
  ...new Set(
    subCategories
      .find(({ id }) => id === categoryId)!
      .fields.flatMap((field) => seedQuestions.get(field)!.map(({ subject }) => subject)),
  ),
]

const file = (name: string, source: string, price = 0) => ({
  name,
  url: documents + source,
  size: sizeOf(source),
  thumbnail: '/static/seed/course-hall.jpg',
  downloads: 60 + ((name.length * 37) % 900),
  price,
})

// Columns: training, paper, price and former price in fen, lessons, how many studied it, teacher, picture, name.
export const seedCourses = seeded(
  'course',
  table(seedText('courses')).map(
    (
      [training, paper, price, originalPrice, hours, studies, teacher, picture, name],
      i,
    ): Omit<Sorted<CourseVO>, 'id'> => {
      const categoryId = categoryOf(training, paper)
      return {
        categoryId,
        name,
        thumbnail: `/static/seed/course-${picture}.jpg`,
        hours: Number(hours),
        studies: Number(studies),
        teacher,
        tip: ['含答疑', '', '配套题库'][i % 3],
        price: Number(price),
        originalPrice: Number(originalPrice),
        videos: subjectsOf(categoryId).map((subject, n) => ({
          title: `第${n + 1}讲 ${subject}`,
          cover: `/static/seed/course-${['hall', 'rebar', 'brick', 'steel'][n % 4]}.jpg`,
          url: n % 2 ? stream : lesson,
          duration: 1480 + ((n * 977 + i * 331) % 2100),
        })),
        materials: seeded(`course ${i} material`, [
          file('讲义', 'winter-concrete.pdf'),
          file('随堂练习', 'labour-contract.docx', i % 2 ? 0 : 990),
        ]),
      }
    },
  ),
)

// Columns: training, paper, 0 to come 1 running 2 over, hours from now, price in fen, reserved, watched, lecturer,
// picture, tag, title.
const lives = table(`
一级建造师 建筑实务 1 -0.5 0 412 1268 顾行舟 site 公开课 高支模专项方案怎么过专家论证
一级建造师 建设工程法规 0 0.1 0 326 0 宋知桥 hall - 法规开篇：一张图看懂全书
一级建造师 建筑实务 0 52 2900 326 0 陈砺 steel 串讲 钢结构安装的测量与校正
一级建造师 项目管理 0 76 0 188 0 陈砺 towers - 网络计划图答疑
二级建造师 施工管理 0 100 1990 95 0 陈砺 brick 串讲 二建管理：成本与进度的综合题
安全工程师 建筑施工安全 1 -1 990 204 573 石敏 steel - 塔吊事故案例复盘
一级建造师 建设工程法规 2 -49 0 530 2431 宋知桥 rebar 公开课 招标投标的十个时间节点
一级建造师 建设工程经济 2 -97 990 411 1806 陈砺 towers 串讲 现金流量图与净现值
一级造价工程师 工程计价 2 -121 0 267 942 宋知桥 site - 清单计价的五个易错点
八大员 施工员 2 -145 0 388 1510 韦立群 rebar 公开课 梁柱节点钢筋怎么放
八大员 安全员 2 -193 1990 172 688 石敏 hall - 临时用电验收现场演示
二级建造师 建筑实务 2 -217 0 295 1377 顾行舟 brick - 二建实务：案例题的答题格式
安全工程师 安全生产法规 2 -265 0 143 512 石敏 towers - 安全生产法修订要点
一级建造师 建筑实务 2 -313 2900 604 2977 顾行舟 site 串讲 基坑与降水专题`)

const clock = (time: string) => time.slice(11, 16)

export const seedLives = () =>
  seeded(
    'live',
    lives.map(
      ([training, paper, status, hours, price, reserve, watch, anchor = '', picture, simpleTitle, title = '']): Omit<
        Sorted<LiveVO>,
        'id'
      > => {
        const at = (more: number) => minutesAgo(-60 * (Number(hours) + more))
        const startTime = at(0)
        return {
          categoryId: categoryOf(training, paper),
          title,
          simpleTitle,
          cover: `/static/seed/course-${picture}.jpg`,
          anchor,
          price: Number(price),
          liveStatus: Number(status) as LiveStatus,
          reserve: Number(reserve),
          watch: Number(watch),
          startTime,
          timeSlot: `${clock(startTime)}-${clock(at(1.5))}`,
          playUrl: stream,
        }
      },
    ),
  )

const kit = (training: string, paper: string, name: string, ...materials: ReturnType<typeof file>[]) => ({
  categoryId: categoryOf(training, paper),
  name,
  thumbnail: materials.length > 2 ? '/static/seed/course-towers.jpg' : undefined,
  materials,
})
const [handout, tables, forms, notes] = [
  'winter-concrete.pdf',
  'bill-of-quantities.xlsx',
  'labour-contract.docx',
  'safety-notes.txt',
]

export const seedKits = seeded('kit', [
  kit(
    '一级建造师',
    '建筑实务',
    '建筑实务案例突破资料包',
    file('案例背景分类讲义', handout, 1990),
    file('网络计划计算表.xlsx', tables, 990),
    file('采分点清单', notes),
  ),
  kit(
    '一级建造师',
    '建设工程法规',
    '法规数字考点一页纸',
    file('法规数字考点', handout),
    file('易混条文对照', forms, 490),
  ),
  kit('一级建造师', '建设工程经济', '工程经济公式手册', file('公式手册', handout, 990), file('复利系数表', tables)),
  kit('一级建造师', '项目管理', '网络计划专题资料', file('六个时间参数', handout, 690), file('练习与答案', forms, 690)),
  kit('二级建造师', '建筑实务', '二建实务速记资料', file('质量验收速记', handout), file('安全管理速记', notes)),
  kit('二级建造师', '施工管理', '施工管理图表集', file('施工管理图表', tables, 590)),
  kit(
    '一级造价工程师',
    '工程计价',
    '清单计价实操表格',
    file('综合单价分析表', tables, 1290),
    file('结算送审清单', forms, 590),
  ),
  kit('一级造价工程师', '技术与计量', '工程量计算规则对照', file('计算规则对照', handout, 890)),
  kit('安全工程师', '建筑施工安全', '危大工程资料包', file('专项方案目录', forms), file('专家论证表', forms, 390)),
  kit('安全工程师', '安全生产法规', '安全法规汇编', file('安全法规汇编', handout)),
  kit(
    '八大员',
    '资料员',
    '竣工资料全套目录',
    file('检验批目录', tables),
    file('归档清单', forms, 290),
    file('移交书', forms),
  ),
  kit('八大员', '安全员', '班前教育与交底', file('班前教育记录', forms), file('安全交底要点', notes)),
]).map((kit) => ({
  ...kit,
  materials: seeded(`${kit.name} material`, kit.materials),
})) satisfies Sorted<MaterialKitVO>[]
