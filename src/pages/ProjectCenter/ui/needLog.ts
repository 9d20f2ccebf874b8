import { ProjectCenter } from '@/api/projectCenter'
import type { AgreementStatus, NeedsCheckVO, NeedsLogVO, NeedsVO } from '@/api/projectNeeds'
import type { ApiResult } from '@/api/types'
import { sendChange } from '@/composables/actions/sendChange'
import { hasFields, newestRows } from '@/composables/actions/sendNew'
import { toast } from '@/platform/dialogs'
import { useSession } from '@/store/session'
import { $http, hideErrorToast, outcomeOf, quietly, requireData } from '@/utils/request'
import { isPublisher, isWinner } from './needStates'

// The other side of a need only sees its log. So whoever takes a step also writes an entry there: right after the step or,
// if that fails, the next time they open the need. The need's own records show which steps were taken.

const agreementTexts: Record<AgreementStatus, string> = {
  1: '',
  2: '您已确认并签署了][请按招补充协议按时完成工作',
  3: '对《补充需求协议》有异议，拒绝签署。',
}
/** The entry for a new agreement, or for the provider's answer to it. */
export const agreementEntry = (need: NeedsVO, stageId: string, status: AgreementStatus = 1): NeedsLogVO => ({
  parentId: need.id,
  auserId: need.userId,
  buserId: need.bid?.userId,
  logType: 2,
  link: '《补充需求协议》',
  text: agreementTexts[status],
  stageId,
})

/** Whether a phase has been accepted or refused. */
export const isDecided = (check?: NeedsCheckVO) => [1, 2].includes(Number(check?.checkStatus))
/** The entry for it then. */
export const decisionEntry = (need: NeedsVO, check: NeedsCheckVO): NeedsLogVO => ({
  parentId: need.id,
  auserId: check.bidId,
  buserId: need.userId,
  checkId: check.id,
  ...(Number(check.checkStatus) === 1
    ? { logType: 5, text: '您已确认验收并付款', money: check.checkMoney }
    : { logType: 1, text: `已拒绝签收，${check.noCheckRemarks ?? ''}` }),
})

export const loadLog = (parentId: string) => newestRows(ProjectCenter.projectLogList, { parentId, size: 99 })
export const isSameEntry = (row: NeedsLogVO, entry: NeedsLogVO) =>
  hasFields(row, entry, ['logType', 'text', 'stageId', 'checkId'])

/** Options for `$http.post`. */
type Options = Parameters<typeof $http.post>[2]
export const writeEntry = (entry: NeedsLogVO, options: Options = quietly) =>
  sendChange(async () => (await loadLog(entry.parentId)).some((row) => isSameEntry(row, entry)))(() =>
    $http.post(ProjectCenter.projectLogAdd, entry, options),
  )

/** In no certain order, like the log. */
export const agreementsOn = (parentId: string) => newestRows(ProjectCenter.projectAgreementList, { parentId })

const isDecision = ({ logType, text }: NeedsLogVO) => Number(logType) === 5 || !!text?.includes('已拒绝签收')

/** The requests for acceptance that the log has no decision on. */
async function undecidedChecks(log: NeedsLogVO[]) {
  const undecided = log.filter(
    ({ logType, checkId, createTime }) =>
      Number(logType) === 4 &&
      // Older decisions don't name their request: then any later one counts.
      !log.some(
        (other) => isDecision(other) && (other.checkId ? other.checkId === checkId : other.createTime! >= createTime!),
      ),
  )
  const ids = new Set(undecided.map(({ checkId }) => checkId))
  return Promise.all(
    [...ids].map((id) => $http.get(ProjectCenter.projectCheckLDetails, { id }, quietly).then(requireData)),
  )
}
const missingDecisions = async (need: NeedsVO, log: NeedsLogVO[]) =>
  (await undecidedChecks(log)).filter(isDecided).map((check) => decisionEntry(need, check))

/** The requests that wait for the publisher. */
export const waitingChecks = async (parentId: string) =>
  (await undecidedChecks(await loadLog(parentId))).filter((check) => !isDecided(check))

/** The entries that the log lacks for steps of the signed-in user. */
async function missingEntries(need: NeedsVO, log: NeedsLogVO[]): Promise<NeedsLogVO[]> {
  const { userId } = useSession()
  const isOwn = isPublisher(need, userId)
  if (!isOwn && !isWinner(need, userId)) return []
  const agreements = await agreementsOn(need.id)
  if (!isOwn)
    return agreements
      .filter(({ agreementStatus }) => Number(agreementStatus) > 1)
      .map(({ id, agreementStatus }) => agreementEntry(need, id!, agreementStatus))
      .filter((answer) => !log.some((entry) => isSameEntry(entry, answer)))
  const unwritten = agreements.filter(({ id }) => !log.some(({ stageId }) => stageId === id))
  return [...unwritten.map(({ id }) => agreementEntry(need, id!)), ...(await missingDecisions(need, log))]
}

/** Steps and entries that are being sent. */
let sending: Promise<unknown> = Promise.resolve()

/** Writes the user's missing entries. Returns the log with them. */
export async function completeLog(need: NeedsVO, log: NeedsLogVO[]) {
  if (!(await missingEntries(need, log)).length) return log
  // They may be on their way.
  const completed = sending.then(async () => {
    // Reporting a refusal would load the need again, which writes them again.
    for (const entry of await missingEntries(need, await loadLog(need.id)))
      await writeEntry(entry, { ...quietly, reports: false })
    return loadLog(need.id)
  })
  sending = completed.catch(() => undefined)
  return completed
}

/**
 * Sends a step, and then its entry. Resolves to true as soon as the service has the step. Without a clear yes, `isTaken`
 * finds that out from the need's records: an earlier attempt may have arrived.
 */
export async function takeStep<T>(
  post: () => Promise<ApiResult<T> | undefined>,
  entryOf: (data: T) => NeedsLogVO,
  isTaken: () => Promise<boolean>,
) {
  const step = outcomeOf(post())
  async function log() {
    const { answer, isDone } = await step
    if (isDone) await writeEntry(entryOf(answer!.data))
  }
  sending = Promise.all([sending, log().catch(() => undefined)])
  const { isDone, error } = await step
  if (isDone) return true
  if (await isTaken().catch(() => false)) {
    if (isDone === false) toast('这一步之前已经完成，这次没有再提交')
    else hideErrorToast()
    return true
  }
  if (error) throw error
  return false
}
