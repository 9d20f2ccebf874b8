import { $api } from '@/api/global'
import { TIMApi } from '@/api/messaging'
import { $base } from '@/config/base'
import { toast } from '@/platform/dialogs'
import { current, open } from '@/platform/pages'
import { getUserInfo } from '@/utils/authStorage'
import { $http, isOK } from '@/utils/request'
import { ensureChat } from './initializeTIM'
import { getTokenStorage, updateTokenStorage } from './TIMTokenStorage'

const chatPage = 'pages/TalentCenter/message/TIM/TUI-Chat/chat'

/** Further taps do nothing until the chat is open. */
function guarded<Sent extends unknown[]>(jump: (...sent: Sent) => Promise<unknown>) {
  let jumping = false
  return async (...sent: Sent) => {
    if (jumping) return
    jumping = true
    await current()?.later(1500, () => jump(...sent).catch((error) => console.debug('chat', error)))
    jumping = false
  }
}

/** Opens the chat with another person; with `card` its input offers the goods card that was handed over. */
export const jumpTIM = guarded((userID: string, card?: unknown) =>
  open(chatPage, { conversationID: `C2C${userID}`, cardSh: card ? true : undefined }),
)

/** Opens a chat with customer service: `alias` names the robot that answers first. */
export const jumpTIMCallCenter = guarded(async (alias: string, storeId: string) => {
  await ensureChat()
  const userId = getTokenStorage()?.userInfo.userID
  if (!userId) throw new Error('no messaging session')
  const answer = await $http.post(TIMApi.getGroupId, { userId, alias, storeId })
  const groupId = answer?.data?.code === 200 && answer.data.data?.GroupId
  if (!groupId) throw new Error('no group')
  updateTokenStorage({ alias, groupId })
  await open(chatPage, { conversationID: `GROUP${groupId}` })
})

/** "立即沟通": writes to a person, who gets an account at the messaging service first. */
export async function chatWith(userID?: string) {
  const own = getUserInfo()
  const page = current()
  if (userID && own && own.userId === userID) return toast('不能和自己聊天')
  const answer = userID ? await $http.post(TIMApi.setAccountIport, { userID }) : undefined
  // Who has left the page meanwhile stays where they are.
  if (current() !== page) return
  if (userID && answer?.data?.ErrorCode === 0) await jumpTIM(userID)
  else if (!userID || isOK(answer)) toast('暂时不能和对方聊天')
}

/** For pages that load and save files by themselves. @public */
export const routeMap = {
  userCenter: { $http: $base.baseUrl, $uploadImg: $base.baseUrl + $api.putFile },
  jumpTIM,
  jumpTIMCallCenter,
}
