/*
 * Serves video courses and live lessons: lists, detail pages, orders and reservations. Every
 * course or lesson leaves through `shown` or `shownLive`, except the `recommended` ones, which
 * carry no videos or materials; these two blank the addresses that the caller has not paid for.
 * Purchases are kept by `orders.ts`, where `order` creates them and `bought` looks them up by id.
 * Courses are constant, whereas live lessons are kept per world because reservations change their
 * counter.
 */
import { Exam, type CourseVO, type EduFloorVO, type LiveVO } from '../../../src/api/exam.ts'
import { path } from '../../../src/api/path.ts'
import { marks, signedIn } from '../../accounts.ts'
import { get, need, one, page, post, records, Refusal, type Call, type Sent } from '../../kit.ts'
import { seedCourses, seedLives } from '../../seeds/courses.ts'
import { isAskedFor, subCategories } from './categories.ts'
import { bought, order } from './orders.ts'

type Course = (typeof seedCourses)[number]

/** The first lesson of a priced course is free, the others need a purchase. */
function shown(call: Call, course: Course): CourseVO {
  const ynPay = bought(call, course.id)
  // Opens the videos only. Materials have prices of their own, so a priced material stays closed
  // in a free course until there is a purchase.
  const open = ynPay || !course.price
  return {
    ...course,
    ynPay,
    videos: course.videos?.map((video, i) => (open || !i ? video : { ...video, url: '' })),
    materials: course.materials?.map((material) => ({
      ...material,
      ynPay,
      url: ynPay || !material.price ? material.url : '',
    })),
  }
}
/** A course in a list, without the fields of its own page. */
const listed = (call: Call) => (course: Course) => ({ ...shown(call, course), videos: undefined, materials: undefined })

/**
 * Courses and live lessons keep their names in different fields, hence the `name` callback. Both
 * conditions must hold; a missing category or keyword does not restrict the list.
 */
const found = <T extends { categoryId: string }>(rows: T[], name: (row: T) => string, input: Record<string, Sent>) =>
  rows.filter((row) => isAskedFor(row.categoryId, input.categoryId) && name(row).includes(input.keyword ?? ''))

post(Exam.demandList, (call) =>
  page(
    found(seedCourses, ({ name = '' }) => name, call.input),
    call.input,
    listed(call),
  ),
)
get(Exam.courseCourse, (call) => {
  signedIn(call)
  return page(
    seedCourses.filter(({ id }) => bought(call, id)),
    call.input,
    listed(call),
  )
})
// The id is part of the path here, and the pattern admits digits only.
get(path<CourseVO>(`${Exam.demandDetails}:id{\\d+}`), (call) =>
  shown(call, one(seedCourses, call.request.param('id'), '课程不存在')),
)

/** Courses for home pages. */
export const recommended = seedCourses
  .slice(0, 6)
  .map((course) => ({ ...course, videos: undefined, materials: undefined }))

const trainings = [...new Set(subCategories.map(({ training }) => training))]
// Pages through the trainings, not the courses: each row is one training with its first three
// courses. A training without courses still gets a row.
post(Exam.mainDemandList, (call) =>
  page(trainings, call.input, (name): EduFloorVO => {
    const { trainingId } = subCategories.find(({ training }) => training === name)!
    const courses = seedCourses.filter(({ categoryId }) => isAskedFor(categoryId, trainingId))
    return { name, courses: courses.slice(0, 3).map(listed(call)) }
  }),
)

post(Exam.demandUnified, (call) => {
  const ids = String(need(call.input, { ids: '课程' }).ids).split(',')
  // All ids are looked up before the order is made, so one unknown id refuses the whole request
  // and leaves no partial order.
  const courses = ids.map((id) => one(seedCourses, id, '课程不存在'))
  return order(call, 'course', courses, courses.map(({ name }) => name).join(' / '))
})

const lives = records(seedLives)
const reserved = marks()

type Live = ReturnType<typeof seedLives>[number]

/** Only buyers get the stream of a priced lesson. */
const shownLive =
  (call: Call) =>
  (live: Live): LiveVO => {
    const ynPay = bought(call, live.id)
    // Even buyers get no address while `liveStatus` is 0, before the lesson starts.
    const open = live.liveStatus && (ynPay || !live.price)
    return { ...live, ynPay, ynReserve: reserved.has(call, live.id), playUrl: open ? live.playUrl : '' }
  }

post(Exam.liveList, (call) =>
  page(
    found(lives(call.world), ({ title }) => title, call.input),
    call.input,
    shownLive(call),
  ),
)
get(Exam.courseLive, (call) => {
  signedIn(call)
  // A lesson that was both bought and reserved appears once.
  const own = lives(call.world).filter(({ id }) => bought(call, id) || reserved.has(call, id))
  return page(own, call.input, shownLive(call))
})

const liveOf = (call: Call, id: unknown) => one(lives(call.world), id, '直播不存在')
get(path<LiveVO>(`${Exam.liveDetails}:id{\\d+}`), (call) => shownLive(call)(liveOf(call, call.request.param('id'))))
get(path<null>(`${Exam.reserve}:id{\\d+}`), (call) => {
  signedIn(call)
  const live = liveOf(call, call.request.param('id'))
  if (live.liveStatus) throw new Refusal('直播已经开始，不用预约')
  if (live.price && !bought(call, live.id)) throw new Refusal('请先购买这场直播')
  // Has to come before the mark is added, or the counter would never rise. Reserving again leaves
  // both as they are.
  if (!reserved.has(call, live.id)) live.reserve++
  reserved.add(call, live.id)
})
post(Exam.liveUnified, (call) => {
  const live = liveOf(call, call.input.id)
  // The lesson is passed twice: in the list of what is bought, and as the extra record for the
  // order.
  return order(call, 'live', [live], live.title, live)
})
