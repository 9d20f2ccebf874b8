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

/** Ignores further taps until the chat page is open. */
function ignoreTaps<Sent extends unknown[]>(jump: (...sent: Sent) => Promise<unknown>) {
  let jumping = false
  return async (...sent: Sent) => {
    if (jumping) return
    jumping = true
    await current()?.later(1500, () => jump(...sent).catch((error) => console.debug('chat', error)))
    jumping = false
  }
}

/** Opens the chat with another user. `card`: offers to send the goods card in `useHandOver().TIMCard`. */
export const jumpTIM = ignoreTaps((userID: string, card?: unknown) =>
  open(chatPage, { conversationID: `C2C${userID}`, cardSh: card ? true : undefined }),
)

/** Opens a customer service chat. `alias` is the bot that answers first. */
export const jumpTIMCallCenter = ignoreTaps(async (alias: string, storeId: string) => {
  await ensureChat()
  const userId = getTokenStorage()?.userInfo.userID
  if (!userId) throw new Error('no messaging session')
  const answer = await $http.query(TIMApi.getGroupId, { userId, alias, storeId })
  const groupId = answer?.data?.code === 200 && answer.data.data?.GroupId
  if (!groupId) throw new Error('no group')
  updateTokenStorage({ alias, groupId })
  await open(chatPage, { conversationID: `GROUP${groupId}` })
})

/** "立即沟通": opens the chat with a user, after creating the chat account they may still lack. */
export async function chatWith(userID?: string) {
  const own = getUserInfo()
  const page = current()
  if (userID && own && own.userId === userID) return toast('不能和自己聊天')
  const answer = userID ? await $http.query(TIMApi.setAccountIport, { userID }) : undefined
  // The user has left the page meanwhile.
  if (!(await page?.stays())) return
  if (userID && answer?.data?.ErrorCode === 0) await jumpTIM(userID)
  else if (!userID || isOK(answer)) toast('暂时不能和对方聊天')
}

/** @public */
export const routeMap = {
  userCenter: { $http: $base.baseUrl, $uploadImg: $base.baseUrl + $api.putFile },
  jumpTIM,
  jumpTIMCallCenter,
}
