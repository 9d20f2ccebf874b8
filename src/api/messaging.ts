import { path } from './path.ts'

/** The user's account at the messaging service. */
export interface TIMRegisterVO {
  /** The app's id there; 0 for the local stand-in service, which delivers messages itself. */
  sdkappid: number
  userId: string
  userSig: string
  /** Customer service leaves the chat after this many idle milliseconds. */
  timeoutPeriod?: number
}

export interface RobotAnswer {
  payload?: { directives?: { payload?: { dialog?: { manualCustomerService?: boolean } } }[] }
}

/** Some responses contain the messaging service's own response in `data`. */
interface Inner<T> {
  code: number
  data?: T
  msg?: string
}

export const TIMApi = {
  initTIMData: path<TIMRegisterVO>('/api/tencent-cloud/im-user/register'),
  /** Creates the other user's chat account; `ErrorCode` 0 is success. */
  setAccountIport: path<{ ErrorCode: number }>('/api/tencent-cloud/im-user/account-import'),
  getGroupId: path<Inner<{ GroupId: string }>>('/api/tencent-cloud/im-user/create-group-byuser-withrobot'),
  msgToRobot: path<Inner<RobotAnswer>>('/api/tencent-cloud/robot-user/send-msg-to-robot'),
  deleteGroupMember: path<unknown>('/api/tencent-cloud/im-user/delete-group-member'),
}
