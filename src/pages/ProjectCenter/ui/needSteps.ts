import { computed, ref } from 'vue'
import { ProjectCenter } from '@/api/projectCenter'
import type { AgreementStatus, NeedsAgreementVO, NeedsCheckVO, NeedsLogVO } from '@/api/projectNeeds'
import {
  askToResend,
  beginAttempt,
  findResult,
  hasFields,
  mayStillArrive,
  newestRows,
  type Attempt,
  type Listing,
} from '@/composables/actions/sendNew'
import { toast } from '@/platform/dialogs'
import { storage } from '@/platform/storage'
import { useSession } from '@/store/session'
import { $http, isOK, outcomeOf, quietly, requireData, unsayError } from '@/utils/request'

// A step that takes a need further is told in the need's log, too: without its entry the other side can't go on. Both are
// remembered until they are there, whatever becomes of the page.

interface Sent {
  agreement: Omit<NeedsAgreementVO, 'id'>
  answer: { id: string; agreementStatus: AgreementStatus }
  request: Omit<NeedsCheckVO, 'id'>
  decision: { id: string; checkStatus: number; noCheckRemarks?: string }
}
type Step = keyof Sent

/** What the steps make or change. */
type Made = Partial<NeedsAgreementVO & NeedsCheckVO>

const listings: { [step in Step]: Listing<Sent[step], Made> } = {
  agreement: {
    rows: ({ parentId }) => newestRows(ProjectCenter.projectAgreementList, { parentId }),
    is: (row, { introduce, payWay }) => hasFields(row, { introduce, payWay }),
  },
  answer: {
    rows: async ({ id }) => [requireData(await $http.get(ProjectCenter.projectAgreementDetails, { id }, quietly))],
    is: (row, { agreementStatus }) => hasFields(row, { agreementStatus }),
    key: ({ agreementStatus }) => agreementStatus,
  },
  // Nobody can open a request that is not in the log: it may go again.
  request: { rows: async () => [], is: () => false },
  decision: {
    rows: async ({ id }) => [requireData(await $http.get(ProjectCenter.projectCheckLDetails, { id }, quietly))],
    is: (row, { checkStatus }) => hasFields(row, { checkStatus }),
    key: ({ checkStatus }) => checkStatus ?? 0,
  },
}
const paths = {
  agreement: ProjectCenter.projectAgreement,
  answer: ProjectCenter.projectAgreementStatus,
  request: ProjectCenter.projectCheck,
  decision: ProjectCenter.projectCheckStatus,
}
/** The field in which an entry names what the step made. */
const names: { [step in Step]?: 'stageId' | 'checkId' } = { agreement: 'stageId', request: 'checkId' }

const entries: Listing<NeedsLogVO, NeedsLogVO> = {
  rows: ({ parentId }) => newestRows(ProjectCenter.projectLogList, { parentId, size: 99 }),
  is: (row, { logType, text, stageId, checkId }) => hasFields(row, { logType, text, stageId, checkId }),
  key: ({ createTime, logType, text }) => [createTime, logType, text].join(),
}

/** At most one for each need and person: the next begins when it has ended. */
interface OpenStep extends Attempt<Sent[Step]> {
  userId?: string
  step: Step
  entry: NeedsLogVO
  /** Set once the step went through: its entry is to be written. */
  log?: Attempt<NeedsLogVO>
}
const key = 'needSteps'
const isOf = (needId: string) => {
  const { userId } = useSession()
  return (open: OpenStep) => open.userId === userId && open.entry.parentId === needId
}
const allOpen = () => storage.get<OpenStep[]>(key) || []
const openStep = (needId: string) => allOpen().find(isOf(needId))
/** Counts the changes, for what is drawn. */
const changes = ref(0)

/** Remembers the step in place of what was open; without one it has ended. */
function remember(needId: string, step?: OpenStep) {
  const isOwn = isOf(needId)
  storage.set(key, [...allOpen().filter((open) => !isOwn(open)), ...(step ? [step] : [])])
  changes.value++
}

/**
 * Brings what was left open to its end. True if the step went through, and its entry is there. Where nobody knows the step
 * may go again: without an entry the other side sees nothing of the first one.
 */
async function finish(needId: string) {
  const open = openStep(needId)
  if (!open) return false
  if (!open.log) {
    const { found } = await findResult(listings[open.step] as Listing<object, Made>, open)
    if (!found) return false
    wentThrough(open, found.id)
  }
  return writeEntry(open)
}
function wentThrough(open: OpenStep, id?: string) {
  const name = names[open.step]
  open.log = { sent: { ...open.entry, ...(name && { [name]: id }) } }
  remember(open.entry.parentId, open)
}
async function writeEntry(open: OpenStep) {
  const { parentId } = open.entry
  const { sent, before } = open.log!
  const isThere = before && (await findResult(entries, open.log!)).found
  if (!isThere) {
    open.log = before ? open.log : await beginAttempt(entries, sent)
    remember(parentId, open)
    if (!isOK(await $http.post(ProjectCenter.projectLogAdd, sent))) return false
  }
  remember(parentId)
  return true
}

/** A step is under way: its page may have been left. */
let taking = false
/** For pages that show the need: what a form could not end is ended here. */
export const finishStep = async (needId: string) => {
  if (taking) return
  finishing ??= finish(needId)
    .catch(() => false)
    .finally(() => (finishing = undefined))
  await finishing
}
let finishing: Promise<boolean> | undefined

/**
 * Takes the need `needId` a step further. Where only the entry failed, it is `unlogged`, and the next try sends nothing
 * else. After a try that did not end, `look` shows how things stand.
 */
export function useNeedStep<Name extends Step>(needId: string, step: Name, look?: () => unknown) {
  const unlogged = computed(() => changes.value >= 0 && openStep(needId)?.step === step && !!openStep(needId)?.log)

  /** True once the step and its entry are there; also those of an earlier try, of which the person is told. */
  async function takeStep(sent: Sent[Name], entry: Omit<NeedsLogVO, 'parentId'>) {
    const earlier = openStep(needId)
    const isStep = earlier?.step === step
    const isSame = isStep && JSON.stringify(earlier.sent) === JSON.stringify(sent)
    if ((await finish(needId)) && isStep) {
      if (!isSame && !earlier.log) toast('刚才那次提交已经成功，这次没有再提交')
      return true
    }
    if (openStep(needId)?.log) return false
    if (isStep && step !== 'request' && mayStillArrive(earlier.lostAt) && !(await askToResend())) return false

    const listing = listings[step] as Listing<Sent[Name], Made>
    const begun = isSame ? earlier : { ...(await beginAttempt(listing, sent)), step }
    const open: OpenStep = { ...begun, userId: useSession().userId, entry: { ...entry, parentId: needId } }
    remember(needId, open)
    const { answer, error, isUnheard } = await outcomeOf($http.post<{ id: string } | null>(paths[step], sent))
    if (isOK(answer)) wentThrough(open, answer.data?.id)
    else remember(needId, isUnheard ? { ...open, lostAt: Date.now() } : undefined)
    const isDone = await finish(needId)
    if (isDone) unsayError()
    else if (error) throw error
    return isDone
  }
  const take: typeof takeStep = async (...sent) => {
    let isDone = false
    await finishing
    taking = true
    try {
      return (isDone = await takeStep(...sent))
    } finally {
      taking = false
      if (!isDone) void look?.()
    }
  }
  return { take, unlogged }
}
