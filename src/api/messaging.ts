import { path } from './path.ts'

/** Who the caller is at the messaging service. */
export interface TIMRegisterVO {
  /** The application's id there; 0 at the stand-in service, which passes messages on itself. */
  sdkappid: number
  userId: string
  userSig: string
  /** Milliseconds of silence after which a person of customer service leaves. */
  timeoutPeriod?: number
}

export interface RobotAnswer {
  payload?: { directives?: { payload?: { dialog?: { manualCustomerService?: boolean } } }[] }
}

/** Some answers carry another envelope inside. */
interface Inner<T> {
  code: number
  data?: T
  msg?: string
}

export const TIMApi = {
  initTIMData: path<TIMRegisterVO>('/api/tencent-cloud/im-user/register'),
  /** `ErrorCode` 0: the other person can be written to. */
  setAccountIport: path<{ ErrorCode: number }>('/api/tencent-cloud/im-user/account-import'),
  getGroupId: path<Inner<{ GroupId: string }>>('/api/tencent-cloud/im-user/create-group-byuser-withrobot'),
  msgToRobot: path<Inner<RobotAnswer>>('/api/tencent-cloud/robot-user/send-msg-to-robot'),
  deleteGroupMember: path<unknown>('/api/tencent-cloud/im-user/delete-group-member'),
}
