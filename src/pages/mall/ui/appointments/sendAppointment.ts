import { Mall, type LookcarSaveVO, type MeasureSaveVO } from '@/api/mall'
import { newestRows, sendNew } from '@/composables/actions/sendNew'
import { formatDate } from '@/utils/tool'

type Booked = Partial<Pick<MeasureSaveVO, 'appointmentTime'> & Pick<LookcarSaveVO, 'lookeCarTime'>>

/** Books an appointment of this type (see `AppointmentVO`). When no answer arrived, it is recognised by its time. */
export const sendAppointment = (type: number) =>
  sendNew({
    rows: () => newestRows(Mall.appointmentList),
    matches: ({ appointmentType, appointmentTime }, { appointmentTime: time, lookeCarTime }: Booked) =>
      appointmentType === type && formatDate(appointmentTime) === formatDate(time ?? lookeCarTime),
  })
