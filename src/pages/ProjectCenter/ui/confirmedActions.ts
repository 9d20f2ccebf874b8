import type { Path } from '@/api/path'
import { ProjectCenter } from '@/api/projectCenter'
import { once } from '@/composables/actions/once'
import { confirm, toast } from '@/platform/dialogs'
import { below } from '@/platform/pages'
import { $http, isOK } from '@/utils/request'

interface Action {
  url: Path<null>
  title?: string
  text: string
  successText: string
}

interface List {
  reload(): Promise<unknown>
}

/** Changes a demand after a confirmation, and reloads its list and that of the previous page. */
const confirmedAction =
  <Sent extends object>({ url, title, text, successText }: Action) =>
  (list: List) =>
    once(async (sent: Sent) => {
      // The user may return to that page before the answer.
      const previousPage = below<{ refresh(): Promise<void> }>()
      if (!(await confirm({ title, text }))) return
      // Reloads after an error, too: the demand may have changed.
      const answer = await $http.post(url, sent).finally(() => {
        void previousPage?.refresh?.()
        void list.reload()
      })
      if (isOK(answer)) toast(successText)
    }).run

export const useProviderChoice = confirmedAction<{ engId?: string; providerId?: string }>({
  url: ProjectCenter.tenderChoose,
  title: '选择',
  text: '是否选择当前服务商',
  successText: '选择成功！',
})

export const useCompletion = confirmedAction<{ id: string }>({
  url: ProjectCenter.engineeringFinish,
  title: '申请完成',
  text: '是否申请完成当前需求',
  successText: '已结束当前需求',
})

export const useOrderBidChoice = confirmedAction<{ orderNo: string }>({
  url: ProjectCenter.selectBid,
  title: '只能选择一名服务商中标，且选标后不可撤销',
  text: '您确定选TA中标吗？',
  successText: '选标成功',
})

export const useNeedBidChoice = confirmedAction<{ id: string }>({
  url: ProjectCenter.projectBidUpdate,
  text: '是否选择TA?',
  successText: '选标成功！',
})
