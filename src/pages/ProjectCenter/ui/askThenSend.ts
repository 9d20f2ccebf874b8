import type { Path } from '@/api/path'
import { ProjectCenter } from '@/api/projectCenter'
import { once } from '@/composables/actions/once'
import { confirm, toast } from '@/platform/dialogs'
import { below } from '@/platform/pages'
import { $http, isOK } from '@/utils/request'

interface Step {
  url: Path<null>
  title?: string
  text: string
  done: string
}

interface List {
  reload(): Promise<unknown>
}

/** A step that changes a demand for good: asked first, then sent, then seen in the list, and in that of the page below. */
const askThenSend =
  <Sent extends object>({ url, title, text, done }: Step) =>
  (list: List) =>
    once(async (sent: Sent) => {
      // The person may be back there before the answer.
      const under = below<{ refresh(): Promise<void> }>()
      if (!(await confirm({ title, text }))) return
      // Refused or lost, it may have been done before: the lists say how things stand.
      const answer = await $http.post(url, sent).finally(() => {
        void under?.refresh?.()
        void list.reload()
      })
      if (isOK(answer)) toast(done)
    }).run

export const chooseStep = askThenSend<{ engId?: string; providerId?: string }>({
  url: ProjectCenter.tenderChoose,
  title: '选择',
  text: '是否选择当前服务商',
  done: '选择成功！',
})

export const finishStep = askThenSend<{ id: string }>({
  url: ProjectCenter.engineeringFinish,
  title: '申请完成',
  text: '是否申请完成当前需求',
  done: '已结束当前需求',
})

export const selectStep = askThenSend<{ orderNo: string }>({
  url: ProjectCenter.selectBid,
  title: '只能选择一名服务商中标，且选标后不可撤销',
  text: '您确定选TA中标吗？',
  done: '选标成功',
})

export const chooseBidStep = askThenSend<{ id: string }>({
  url: ProjectCenter.projectBidUpdate,
  text: '是否选择TA?',
  done: '选标成功！',
})
