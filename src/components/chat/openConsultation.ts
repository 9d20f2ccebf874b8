import { Consulting } from '@/api/consulting'
import { current, open } from '@/platform/pages'
import { $http, isOK } from '@/utils/request'

/** Opens a new chat with a lawyer, or with a consultant for a category of legal questions. No page does the latter. */
export async function openConsultation(
  room: 'pages/legalCenter/components/chatRoom/index' | 'pages/CompanyCenter/advisory/index',
  about: { lawyerId: string } | { classifyId: string },
) {
  const page = current()
  const answer = await $http.post(Consulting.newRoom, about)
  if (!isOK(answer)) return
  const { id, title, roomStatus, lawyered } = answer.data
  await page?.later(0, () => open(room, { id, title, roomStatus, lawyered }))
}
