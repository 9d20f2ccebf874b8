import { Mall, type LookcarSaveVO, type MeasureSaveVO } from '@/api/mall'
import { hasFields, newestRows, sendNew } from '@/composables/actions/sendNew'
import { $http, quietly, requireData } from '@/utils/request'
import { formatDate } from '@/utils/tool'

type Booked = Partial<LookcarSaveVO & MeasureSaveVO>
const typed = ['contactsName', 'contactsMobile', 'skuValue', 'modelJson']

/** Books an appointment of this type (see `AppointmentVO`). The list doesn't name the goods. */
export const sendAppointment = (type: 1 | 2) =>
  sendNew({
    rows: () => newestRows(Mall.appointmentList),
    async matches({ id, appointmentType, appointmentTime }, { appointmentTime: time, lookeCarTime, ...sent }: Booked) {
      if (appointmentType !== type || formatDate(appointmentTime) !== formatDate(time ?? lookeCarTime)) return false
      const details = type === 1 ? Mall.measureOrderDetails : Mall.lookcarDetails
      const booked = requireData(await $http.get(details, { id }, quietly))
      return (booked.detailVO?.id ?? sent.goodsId) === sent.goodsId && hasFields(booked, sent, typed)
    },
  })
