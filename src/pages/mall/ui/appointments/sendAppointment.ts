import { Mall, type LookcarSaveVO, type MeasureSaveVO } from '@/api/mall'
import { newestRows, sendNew } from '@/composables/actions/sendNew'
import { formatDate } from '@/utils/tool'

type Booked = Partial<Pick<MeasureSaveVO, 'appointmentTime'> & Pick<LookcarSaveVO, 'lookeCarTime'>>

/** Books a visit of a type (see `AppointmentVO`), once: of its own the list of appointments tells the time. */
export const sendAppointment = (type: number) =>
  sendNew({
    rows: () => newestRows(Mall.appointmentList),
    matches: ({ appointmentType, appointmentTime }, { appointmentTime: time, lookeCarTime }: Booked) =>
      appointmentType === type && formatDate(appointmentTime) === formatDate(time ?? lookeCarTime),
  })
