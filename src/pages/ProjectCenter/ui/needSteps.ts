import { computed } from 'vue'
import { ProjectCenter } from '@/api/projectCenter'
import type { NeedsLogVO } from '@/api/projectNeeds'
import { askToResend, beginAttempt, findResult, secondsToArrive, type Attempt } from '@/composables/actions/sendNew'
import { toast } from '@/platform/dialogs'
import { current } from '@/platform/pages'
import { unsettled } from '@/store/unsettled'
import { $http, hideErrorToast, isOK, outcomeOf } from '@/utils/request'
import { entries, kinds, type Sent, type Step, type StepKind } from './needStepKinds'

// Each step of a need also needs an entry in the need's log, because the other side only sees the log. A step is stored
// until the service has both, even if the user leaves the page.

interface PendingStep extends Attempt<Sent[Step]> {
  step: Step
  entry: NeedsLogVO
  /** Set when the service has the step, and only the log entry is missing. */
  log?: Attempt<NeedsLogVO>
}
/** One at a time for each need and user. */
const steps = unsettled<PendingStep>('needSteps', ({ userId, entry }) => `${userId} ${entry.parentId}`)
const pendingStep = (needId: string) => steps.own().find(({ entry }) => entry.parentId === needId)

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
  steps.save(pending)
}
async function writeLog(pending: PendingStep) {
  const { sent, before } = pending.log!
  const isThere = before && (await findResult(entries, pending.log!)).found
  if (!isThere) {
    pending.log = before ? pending.log : await beginAttempt(entries, sent)
    steps.save(pending)
    if (!isOK(await $http.post(ProjectCenter.projectLogAdd, sent))) return false
  }
  steps.remove(pending)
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
  const unlogged = computed(() => pendingStep(needId)?.step === step && !!pendingStep(needId)?.log)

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
    if (earlier && !kind.mayRepeat && secondsToArrive(earlier.lostAt) && !(await askToResend(page))) return false

    const begun = isRetry && earlier ? earlier : { ...(await beginAttempt(kind, sent)), step }
    const now = (): PendingStep => ({ ...begun, entry: { ...entry, parentId: needId }, lostAt: Date.now() })
    // Saved before the answer, too: the user may close the app while waiting for it.
    steps.save(now())
    const { answer, error, isDone: isTaken } = await outcomeOf($http.post(kind.path, sent))
    if (isTaken === false) {
      // The service may refuse a retry because it has the first attempt.
      if (earlier) steps.save(earlier)
      else steps.remove(now())
      return finishEarlier()
    }
    if (isTaken) startLog(now(), answer?.data?.id)
    else steps.save(now())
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
