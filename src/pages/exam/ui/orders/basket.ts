import { Exam, type CourseVO } from '@/api/exam'
import { withId } from '@/api/path'
import { handedOver } from '@/composables/records/handedOver'
import { useRows } from '@/composables/records/useRecord'
import { onSignIn } from '@/composables/signIn/onSignIn'
import { toast } from '@/platform/dialogs'
import { keep, onHandBack } from '@/platform/pages'
import { $http, fromJson, requireData, rowsOf } from '@/utils/request'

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

/** The courses that were handed over to a sign-up page, or that the user has selected on the page above since. */
export function useBasket() {
  const courseOf = async (id?: string) => requireData(await $http.get(withId(Exam.demandDetails, id)))
  const sent = handedOver<BasketCourse[]>((courses) =>
    Promise.all(rowsOf(courses).map((course) => courseOf(course?.id))),
  )
  let selected = keep((): BasketCourse[] | undefined => basket.rows.value)
  const basket = useRows(async () => (!selected && (await sent?.())) || { code: 200, data: selected ?? [] }, {
    reloads: false,
  })
  // Visitors' own courses look unpaid.
  onSignIn(async () => {
    const courses = await Promise.all(rowsOf(basket.rows.value).map(({ id }) => courseOf(id))).catch(() => undefined)
    // Without any, the page may still be loading what was handed over.
    if (!courses?.length) return
    selected = courses.filter(canChoose)
    if (selected.length < courses.length) toast('已报名的课程不用再付款')
    await basket.load()
  })
  onHandBack<{ data: string }>(({ data }) => {
    selected = fromText(data)
    void basket.load()
  })
  return basket
}

/** Free and paid courses need no sign-up. */
export const canChoose = ({ price, ynPay }: BasketCourse) => price > 0 && !ynPay
