/*
 * Defines the trainings and their papers and serves what the exam home page shows: the category
 * tree, banners, entries and the calendar. The `papers` table is the source of the tree, and ids
 * are derived from names with `seedId`, so equal names lead to equal ids wherever they are
 * written. `isAskedFor` lets lists filter by a paper or a whole training. Apart from the group
 * registration, which checks a code, the routes only return fixed data or dates relative to today.
 */
import { Exam, type EduCategoryVO, type EduEntryVO, type ExamCalendarVO } from '../../../src/api/exam.ts'
import { takeCode } from '../../accounts.ts'
import { daysAgo, get, need, post, seedId, table } from '../../kit.ts'

// Columns: training, paper, the fields that its questions come from.
const papers = table(`
一级建造师 建设工程法规 法规
一级建造师 建设工程经济 经济
一级建造师 项目管理 管理
一级建造师 建筑实务 实务
二级建造师 法规及相关知识 法规
二级建造师 施工管理 管理
二级建造师 建筑实务 实务
一级造价工程师 造价管理 经济,计价
一级造价工程师 工程计价 计价,法规
一级造价工程师 技术与计量 实务
安全工程师 安全生产法规 安全,法规
安全工程师 建筑施工安全 安全,实务
八大员 施工员 实务,管理
八大员 质量员 实务
八大员 安全员 安全,实务
八大员 资料员 管理,法规`)

/** The papers of an exam, each with its training. */
export const subCategories = papers.map(([training = '', title = '', fields = '']) => ({
  id: seedId(`${training} ${title}`),
  title,
  training,
  trainingId: seedId(training),
  fields: fields.split(','),
}))

/**
 * Trainings keep the order in which the table first names them. The calendar depends on that
 * order.
 */
const trainings = [...new Set(papers.map(([training = '']) => training))].map((title): EduCategoryVO => ({
  id: seedId(title),
  title,
  children: subCategories.filter(({ training }) => training === title).map(({ id, title }) => ({ id, title })),
}))
get(Exam.category, () => trainings)

/** Whether the comma-separated ids include the sub-category or its training. Without ids everything matches. */
export const isAskedFor = (categoryId: string, asked = '') => {
  const ids = String(asked).split(',')
  // A training stands for all its papers: its id matches each of them, while the id of a paper
  // matches that paper alone. A `categoryId` that is not in the table has no training and matches
  // only if it is asked for itself.
  const training = subCategories.find(({ id }) => id === categoryId)?.trainingId
  return !asked || ids.includes(categoryId) || ids.includes(training ?? '')
}

const banners: EduEntryVO[] = [
  { name: '题库练习', image: '/static/seed/banner-course.jpg', visitType: 'exam' },
  {
    image: '/static/seed/banner-crew.jpg',
    name: '冬期施工备考讲义',
    visitType: 'file',
    files: '/api/files/documents/winter-concrete.pdf',
  },
  { name: '企团报名', image: '/static/seed/banner-site.jpg', visitType: 'group_enter' },
]
get(Exam.banner, () => banners)
get(Exam.courseBanner, () => banners.map(({ name, image }) => ({ name, image })))

/**
 * `title` must be spelled as in the `papers` table, since the id is made from it. The label may
 * differ, as with the shortened name of the cost engineers below.
 */
const training = (name: string, title = name): EduEntryVO => ({
  name,
  visitType: 'category',
  eduCategoryId: seedId(title),
})
const entries: EduEntryVO[] = [
  training('一级建造师'),
  training('二级建造师'),
  training('造价工程师', '一级造价工程师'),
  training('安全工程师'),
  training('八大员'),
  { name: '全部分类', visitType: 'all' },
  { name: '单位报名', visitType: 'group_enter' },
  { name: '考培资讯', visitType: 'exam_news' },
]
// The icon follows the position, from 1 to 8, so moving an entry gives it another picture.
get(Exam.mainType, () => entries.map((entry, i) => ({ ...entry, icon: `/static/seed/training-${i + 1}.png` })))

/**
 * The hours of the first and the second paper on an exam day.
 */
const sittings = [
  ['09:00', '11:00'],
  ['14:00', '17:00'],
]
/** The exams of each training are some weeks apart; the last training has no date yet. */
get(Exam.calendarExam, ({ input }): ExamCalendarVO | null => {
  const at = trainings.findIndex(({ id }) => id === input.categoryId)
  const { children = [] } = trainings[at] ?? {}
  // An unknown id gives -1 and gets null like the last training; the line above therefore needs
  // its default.
  if (at < 0 || at === trainings.length - 1) return null
  // The first training sits in 86 days, the second in 121, the third in 156. `daysAgo` takes the
  // negative number to reach a future day.
  const day = 86 + at * 35
  return {
    time: daysAgo(-day, '09:00:00'),
    calendars: [0, 1].map((later) => ({
      date: daysAgo(-day - later).slice(0, 10),
      items: children.slice(later * 2, later * 2 + 2).map(({ title }, i) => {
        // The slice holds two papers at most, which matches the two sittings. Four papers fill
        // both days; a training with three has one on the second day.
        const [startTime = '', endTime = ''] = sittings[i]!
        return { name: title, startTime, endTime }
      }),
    })),
  }
})

post(Exam.enterGroup, (call) => {
  // `takeCode` needs the phone, the id of the message and the code together. Nothing about the
  // company is stored here.
  const { phone, smsId, code } = need(call.input, { companyName: '公司名称', phone: '联系电话', code: '验证码' })
  takeCode(call.world, phone, smsId, code)
})
