import { computed, ref } from 'vue'
import { ProjectCenter } from '@/api/projectCenter'
import type { NeedsLogVO } from '@/api/projectNeeds'
import { askToResend, beginAttempt, findResult, mayStillArrive, type Attempt } from '@/composables/actions/sendNew'
import { toast } from '@/platform/dialogs'
import { current } from '@/platform/pages'
import { storage } from '@/platform/storage'
import { useSession } from '@/store/session'
import { $http, hideErrorToast, isOK, outcomeOf } from '@/utils/request'
import { entries, kinds, type Sent, type Step, type StepKind } from './needStepKinds'

// Each step of a need also needs an entry in the need's log, because the other side only sees the log. A step is stored
// until the service has both, even if the user leaves the page.

/** One at a time for each need and user. */
interface PendingStep extends Attempt<Sent[Step]> {
  userId?: string
  step: Step
  entry: NeedsLogVO
  /** Set when the service has the step, and only the log entry is missing. */
  log?: Attempt<NeedsLogVO>
}
const key = 'needSteps'
const isOf = (needId: string) => {
  const { userId } = useSession()
  return (pending: PendingStep) => pending.userId === userId && pending.entry.parentId === needId
}
const allPending = () => storage.get<PendingStep[]>(key) || []
const pendingStep = (needId: string) => allPending().find(isOf(needId))
/** Storage isn't reactive: `unlogged` depends on this counter instead. */
const changes = ref(0)

/** Replaces the pending step of a need; without `step`, removes it. */
function save(needId: string, step?: PendingStep) {
  const isOwn = isOf(needId)
  storage.set(key, [...allPending().filter((pending) => !isOwn(pending)), ...(step ? [step] : [])])
  changes.value++
}

/** Returns true if the service has the pending step, and now its log entry, too. */
async function finish(needId: string) {
  const pending = pendingStep(needId)
  if (!pending) return false
  if (!pending.log) {
    const { found } = await findResult(kinds[pending.step] as StepKind<object>, pending)
    if (!found) return false
    startLog(pending, found.id)
  }
  return writeLog(pending)
}
function startLog(pending: PendingStep, id?: string) {
  const { idField } = kinds[pending.step]
  pending.log = { sent: { ...pending.entry, ...(idField && { [idField]: id }) } }
  save(pending.entry.parentId, pending)
}
async function writeLog(pending: PendingStep) {
  const { parentId } = pending.entry
  const { sent, before } = pending.log!
  const isThere = before && (await findResult(entries, pending.log!)).found
  if (!isThere) {
    pending.log = before ? pending.log : await beginAttempt(entries, sent)
    save(parentId, pending)
    if (!isOK(await $http.post(ProjectCenter.projectLogAdd, sent))) return false
  }
  save(parentId)
  hideErrorToast()
  return true
}

let isTaking = false
/** Call it before showing a need: finishes a step whose form could not. */
export const finishStep = async (needId: string) => {
  if (isTaking) return
  finishing ??= finish(needId)
    .catch(() => false)
    .finally(() => (finishing = undefined))
  await finishing
}
let finishing: Promise<boolean> | undefined

/**
 * Takes the need `needId` one step further. `unlogged`: only the log entry is missing, and a retry sends nothing else.
 * `reload` is called after a failure.
 */
export function useNeedStep<Name extends Step>(needId: string, step: Name, reload?: () => unknown) {
  const unlogged = computed(
    () => changes.value >= 0 && pendingStep(needId)?.step === step && !!pendingStep(needId)?.log,
  )

  /** Returns true when the service has the step and its log entry, also if they are from an earlier attempt. */
  async function takeStep(sent: Sent[Name], entry: Omit<NeedsLogVO, 'parentId'>) {
    const page = current()
    const pending = pendingStep(needId)
    const earlier = pending?.step === step ? pending : undefined
    const isRetry = JSON.stringify(earlier?.sent) === JSON.stringify(sent)
    async function finishEarlier() {
      if (!(await finish(needId)) || !earlier) return false
      if (!isRetry && !earlier.log) toast('刚才那次提交已经成功，这次没有再提交')
      return true
    }
    if (await finishEarlier()) return true
    if (pendingStep(needId)?.log) return false
    const kind = kinds[step] as StepKind<Sent[Name]>
    if (earlier && !kind.mayRepeat && mayStillArrive(earlier.lostAt) && !(await askToResend(page))) return false

    const begun = isRetry && earlier ? earlier : { ...(await beginAttempt(kind, sent)), step }
    const now: PendingStep = { ...begun, userId: useSession().userId, entry: { ...entry, parentId: needId } }
    save(needId, now)
    const { answer, error, isUncertain } = await outcomeOf($http.post(kind.path, sent))
    if (!isOK(answer) && !isUncertain) {
      // The service may refuse a retry because it has the first attempt.
      save(needId, earlier)
      return finishEarlier()
    }
    if (isOK(answer)) startLog(now, answer.data?.id)
    else save(needId, { ...now, lostAt: Date.now() })
    const isDone = await finish(needId)
    if (!isDone && error) throw error
    return isDone
  }
  const take: typeof takeStep = async (...sent) => {
    let isDone = false
    await finishing
    isTaking = true
    try {
      return (isDone = await takeStep(...sent))
    } finally {
      isTaking = false
      if (!isDone) void reload?.()
    }
  }
  return { take, unlogged }
}
