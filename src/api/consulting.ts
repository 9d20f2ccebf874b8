import { path } from './path.ts'
import type { PageVO, RoomMessageVO } from './types.ts'

/** 1 open, 2 ended, 3 forwarded to somebody else */
export type RoomStatus = 1 | 2 | 3

/** A chat between a user and a lawyer or consultant. */
export interface ConsultRoomVO {
  id: string
  /** The other side's name. */
  title: string
  avatar?: string
  roomStatus: RoomStatus
  /** Whether the signed-in user is the lawyer. */
  lawyered?: boolean
  noReadNum?: number
  /** Of the last message, like the next two fields. */
  contentType?: RoomMessageVO['contentType']
  lastMag?: string
  createTime?: string
  presentPost?: string
  licenseRegionNames?: string
  beGoodAt?: string
  mobile?: string
  /** The lawyer's. */
  userId?: string
}

export const Consulting = {
  newRoom: path<ConsultRoomVO>('/api/legal/online/room/save'),
  rooms: path<PageVO<ConsultRoomVO>>('/api/legal/online/room/list'),
  messages: path<PageVO<RoomMessageVO>>('/api/legal/online/consulting/list'),
  send: path<RoomMessageVO>('/api/legal/online/consulting/save'),
}
