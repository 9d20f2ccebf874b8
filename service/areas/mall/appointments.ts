/*
 * Books and lists two kinds of appointment, measuring and viewing, which share one list per world.
 * Both save routes check their own required fields and hand the rest to `book`, which adds the
 * user and the product. Listing, removal and details narrow the list with `own` first. A row keeps
 * just the product's id, and `detail` fetches the product when asked.
 */
import { Mall, type AppointmentDetailVO, type AppointmentVO } from '../../../src/api/mall.ts'
import { own, signedIn } from '../../accounts.ts'
import { get, need, newId, now, one, page, post, records, Refusal, remove, type Call } from '../../kit.ts'
import { measureForms, seedAppointments } from '../../seeds/buyers.ts'
import { goodsOf } from './shelf.ts'

/**
 * The product and its salesman are left out because `detail` looks them up for each reply.
 */
export interface Appointment extends Omit<AppointmentDetailVO, 'detailVO' | 'salas'> {
  userId: string
  goodsId: string
}
const [measuring, viewing] = [1, 2]
export const appointments = records((): Appointment[] => seedAppointments())

get(Mall.measureDetail, ({ input }) => {
  const fields = measureForms.get(input.id)
  if (!fields) throw new Refusal('测量表单不存在')
  return fields
})

/**
 * `filled` is spread last so that it can replace the default type: `measureSave` passes its own,
 * while `lookcarSave` relies on viewing.
 */
function book(call: Call, filled: Partial<Appointment>) {
  const { userId, name: userName } = signedIn(call)
  const { id: goodsId } = goodsOf(call.world, call.input.goodsId)
  const kept = { id: newId(), userId, userName, goodsId, createTime: now(), appointmentType: viewing, ...filled }
  appointments(call.world).unshift(kept)
}

post(Mall.measureSave, (call) => {
  const { appointmentTime, modelJson } = need(call.input, { goodsId: '商品', appointmentTime: '测量时间' })
  book(call, { appointmentType: measuring, appointmentTime, modelJson })
})
post(Mall.lookcarSave, (call) => {
  const { contactsName, contactsMobile, lookeCarTime, skuValue } = need(call.input, {
    goodsId: '商品',
    contactsName: '称呼',
    contactsMobile: '联系电话',
  })
  // The viewing time is stored twice, because list rows show `appointmentTime` for both kinds.
  book(call, { appointmentTime: lookeCarTime, contactsName, contactsMobile, lookeCarTime, skuValue })
})

const row = ({ id, appointmentType, createTime, appointmentTime, userName }: Appointment): AppointmentVO => ({
  id,
  appointmentType,
  createTime,
  appointmentTime,
  userName,
})
get(Mall.appointmentList, (call) => page(own(call, appointments(call.world)), call.input, row))

/** The app sends the whole rows, not their ids. */
post(Mall.appointmentRemove, (call) =>
  remove(
    appointments(call.world),
    [call.body].flat().map(({ id }: AppointmentVO) => id),
    own(call, appointments(call.world)),
  ),
)

/**
 * Serves both detail routes, whatever the type of the appointment. `goodsId` is taken out of the
 * reply, and the full product stands in its place.
 */
function detail(call: Call): AppointmentDetailVO {
  const { goodsId, ...appointment } = one(own(call, appointments(call.world)), call.input.id, '预约不存在')
  const detailVO = goodsOf(call.world, goodsId)
  return { ...appointment, detailVO, salas: detailVO.salasMan }
}
get(Mall.measureOrderDetails, detail)
get(Mall.lookcarDetails, detail)
