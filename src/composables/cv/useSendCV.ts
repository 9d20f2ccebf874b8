import { TalentCenter } from '@/api/talentCenter'
import { UserCenter, type Resume02VO } from '@/api/userCenter'
import { once } from '@/composables/actions/once'
import { newestRows, sendNew } from '@/composables/actions/sendNew'
import { requireLogin } from '@/composables/signIn/requireLogin'
import { confirm, toast } from '@/platform/dialogs'
import { open, usePage } from '@/platform/pages'
import { toDelivery } from '@/utils/cv/delivery'
import { $http, isOK } from '@/utils/request'

/** Who has only written about their strengths has a file without a name and phone number. */
const isComplete = (file?: Resume02VO | null): file is Resume02VO =>
  !!file?.id && !!file.username && !!file.intentionVO?.id

async function offerFile() {
  const text = '请先完善简历基本信息和求职期望!'
  if (await confirm({ title: '温馨提示', text })) await open('pages/TalentCenter/user/agResume')
}

/** "投简历": sends a copy of the user's talent file to a post. */
export function useSendCV(postId?: string) {
  const { later } = usePage()
  const send = sendNew({
    rows: () => newestRows(TalentCenter.sendLog, { status: 1 }),
    matches: (row, { postId }: { postId?: string }) => row.id === postId,
  })

  const { run, busy } = once(async () => {
    // The service expects `catch`.
    const answer = await $http.get(UserCenter.resume02Detail, { catch: true })
    const file = isOK(answer) ? answer.data : undefined
    if (!isComplete(file)) return (isOK(answer) || Number(answer?.code) === 1001) && later(0, offerFile)

    // The copy alone is no application yet: if it gets lost, nothing has been sent.
    const copy = await $http.post(UserCenter.resume02LogSave, toDelivery(file))
    if (!isOK(copy)) return
    const sent = await send({ postId }, (post) =>
      $http.post(TalentCenter.sendWantJob, { ...post, logFontPostId: copy.data }),
    )
    if (isOK(sent)) toast('简历已投递，请耐心等候回复哦~')
  })
  return { sendCV: requireLogin(run), busy }
}
