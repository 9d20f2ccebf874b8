import type { ConsultRoomVO } from '@/api/consulting'
import { open } from '@/platform/pages'

export const openRoom = ({ id, title, roomStatus, lawyered }: ConsultRoomVO) =>
  open('pages/legalCenter/components/chatRoom/index', { id, title, roomStatus, lawyered })
