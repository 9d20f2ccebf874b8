import { Mall } from '@/api/mall'
import type { ApiResult } from '@/api/types'
import { known, sendNew } from '@/composables/actions/sendNewOld'
import { rowsOf } from '@/utils/received'
import { $http } from '@/utils/request'
import { formatDate } from '@/utils/tool'

/** Books a visit of a type (see `AppointmentVO`) at a time, once: where no answer came, the user's appointments tell. */
export function sendAppointment() {
  let asked: { type: number; time?: string }
  const send = sendNew(async (since) => {
    const newest = known(await $http.get(Mall.appointmentList, { current: 1, size: 10 }, { load: false }))
    return rowsOf(newest).some(
      ({ appointmentType, appointmentTime, createTime }) =>
        appointmentType === asked.type && createTime >= since && formatDate(appointmentTime) === formatDate(asked.time),
    )
  })
  return (type: number, time: string | undefined, call: () => Promise<ApiResult<null> | undefined>) => {
    asked = { type, time }
    return send(call)
  }
}
