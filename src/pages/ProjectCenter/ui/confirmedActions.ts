import type { Path } from '@/api/path'
import { ProjectCenter } from '@/api/projectCenter'
import { once } from '@/composables/actions/once'
import { sendChange } from '@/composables/actions/sendChange'
import { newestRows } from '@/composables/actions/sendNew'
import { confirm, toast } from '@/platform/dialogs'
import { $http, isOK, quietly, requireData, rowsOf } from '@/utils/request'

interface Action<Sent> {
  url: Path<null>
  title?: string
  text: string
  successText: string
  /** Asks the service whether it has made the change. `workId` is the order or need that `sent` belongs to. */
  isDone: (sent: Sent, workId?: string) => Promise<boolean>
}

/** Changes a demand after a confirmation. `changed` is also called after an error: the demand may have changed. */
const confirmedAction =
  <Sent extends object>({ url, title, text, successText, isDone }: Action<Sent>) =>
  (workId?: string, changed?: () => unknown) => {
    let sent: Sent
    const send = sendChange(() => isDone(sent, workId))
    return once(async (change: Sent) => {
      if (!(await confirm({ title, text }))) return
      sent = change
      const answer = await send(() => $http.post(url, sent)).finally(() => void changed?.())
      if (isOK(answer)) toast(successText)
    }).run
  }

export const useProviderChoice = confirmedAction<{ engId?: string; providerId?: string }>({
  url: ProjectCenter.tenderChoose,
  title: '选择',
  text: '是否选择当前服务商',
  successText: '选择成功！',
  isDone: async ({ engId, providerId }) =>
    (await newestRows(ProjectCenter.tenderListes, { engId, size: 99 })).some(
      ({ status, engProvider }) => status === 1 && engProvider?.userId === providerId,
    ),
})

export const useCompletion = confirmedAction<{ id: string }>({
  url: ProjectCenter.engineeringFinish,
  title: '申请完成',
  text: '是否申请完成当前需求',
  successText: '已结束当前需求',
  isDone: async ({ id }) => requireData(await $http.get(ProjectCenter.engineeringRead, { id }, quietly)).status === 5,
})

export const useOrderBidChoice = confirmedAction<{ orderNo: string }>({
  url: ProjectCenter.selectBid,
  title: '只能选择一名服务商中标，且选标后不可撤销',
  text: '您确定选TA中标吗？',
  successText: '选标成功',
  isDone: async ({ orderNo }, workId) =>
    rowsOf(requireData(await $http.query(ProjectCenter.getMyDemandBidList, { orderNo: workId }, quietly))).some(
      ({ baseOrderDeliveryInfo: bid }) => bid?.state === 3 && bid.orderNo === orderNo,
    ),
})

export const useNeedBidChoice = confirmedAction<{ id: string }>({
  url: ProjectCenter.projectBidUpdate,
  text: '是否选择TA?',
  successText: '选标成功！',
  isDone: async ({ id }, workId) =>
    requireData(await $http.get(ProjectCenter.needsDetail, { id: workId }, quietly)).bid?.id === id,
})
