import type { CourseVO } from '@/api/exam'
import { fromJson, rowsOf } from '@/utils/request'

/** What the sign-up pages hand to each other of a course. */
export type BasketCourse = Pick<
  CourseVO,
  'id' | 'name' | 'hours' | 'teacher' | 'originalPrice' | 'price' | 'thumbnail' | 'ynPay'
>

export const toText = (courses: BasketCourse[]) =>
  JSON.stringify(
    courses.map(({ id, name, hours, teacher, originalPrice, price, thumbnail }) => ({
      id,
      name,
      hours,
      teacher,
      originalPrice,
      price,
      thumbnail,
    })),
  )
export const fromText = (text?: string) => rowsOf(fromJson<BasketCourse[]>(text))

/** Of free courses and of those that are paid there is nothing to choose. */
export const canChoose = ({ price, ynPay }: BasketCourse) => price > 0 && !ynPay
