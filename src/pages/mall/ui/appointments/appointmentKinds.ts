/** Type 1 is for measuring, all others are for viewing a machine. */
export const kindOf = (appointmentType?: number | string) =>
  Number(appointmentType) === 1
    ? { name: '预约测量', icon: '/static/my_appoint_1.png', isMeasuring: true }
    : { name: '预约看车', icon: '/static/my_appoint_2.png', isMeasuring: false }
