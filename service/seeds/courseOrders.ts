import type { CourseGoods, EduOrderStatus, EduOrderVO } from '../../src/api/exam.ts'
import { daysAgo, seedId } from '../kit.ts'
import { seedCourses, seedKits, seedLives } from './courses.ts'

export interface Order extends EduOrderVO {
  userId: string
  kind: CourseGoods
  realPrice: number
  /** Ids of the ordered goods. */
  goods: string[]
  /** The wallet's number for its payment. */
  bill?: string
}

const statuses: EduOrderStatus[] = [2, 0, 1, 2, 1]

/** The first account's orders, newest first. */
export function seedOrders(): Order[] {
  const made = (kind: CourseGoods, goods: { id: string; price: number }[], title: string, i: number): Order => ({
    id: seedId(`${kind} order ${i}`),
    orderNo: seedId(`${kind} order number ${i}`),
    userId: seedId('罗建国'),
    kind,
    goods: goods.map(({ id }) => id),
    createTime: daysAgo(i * 6 + 1, '20:14:00'),
    orderStatus: statuses[i % statuses.length]!,
    realPrice: goods.reduce((sum, { price }) => sum + price, 0),
    title,
    detail: JSON.stringify(kind === 'live' ? goods[0] : goods),
  })
  const priced = <T extends { price: number }>(goods: T[]) => goods.filter(({ price }) => price)
  // The newest courses are not bought yet.
  const courses = priced(seedCourses).slice(8)
  return [
    ...courses.map((course, i) => made('course', [course], course.name!, i)),
    ...priced(seedLives()).map((live, i) => made('live', [live], live.title, i)),
    ...seedKits.flatMap(({ name, materials }, i) =>
      priced(materials)[0] ? [made('material', priced(materials), name, i)] : [],
    ),
  ]
}
