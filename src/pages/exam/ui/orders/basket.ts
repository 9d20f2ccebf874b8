import type { CourseVO } from '@/api/exam'
import { fromJson, rowsOf } from '@/utils/request'

/** What the sign-up pages pass to each other. */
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

/** Free and paid courses need no sign-up. */
export const canChoose = ({ price, ynPay }: BasketCourse) => price > 0 && !ynPay
