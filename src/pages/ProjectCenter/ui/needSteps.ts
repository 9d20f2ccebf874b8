import { computed, ref } from 'vue'
import { ProjectCenter } from '@/api/projectCenter'
import type { NeedsLogVO } from '@/api/projectNeeds'
import { askToResend, beginAttempt, findResult, mayStillArrive, type Attempt } from '@/composables/actions/sendNew'
import { toast } from '@/platform/dialogs'
import { current } from '@/platform/pages'
import { storage } from '@/platform/storage'
import { useSession } from '@/store/session'
import { $http, isOK, outcomeOf, hideErrorToast } from '@/utils/request'
import { entries, kinds, type Sent, type Step, type StepKind } from './needStepKinds'

// A step that takes a need further is told in the need's log, too: without its entry the other side can't go on. Both are
// remembered until they are there, whatever becomes of the page.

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
    const { found } = await findResult(kinds[open.step] as StepKind<object>, open)
    if (!found) return false
    wentThrough(open, found.id)
  }
  return writeEntry(open)
}
function wentThrough(open: OpenStep, id?: string) {
  const name = kinds[open.step].names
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
  hideErrorToast()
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
    const page = current()
    const open = openStep(needId)
    const earlier = open?.step === step ? open : undefined
    const isAgain = JSON.stringify(earlier?.sent) === JSON.stringify(sent)
    async function finishEarlier() {
      if (!(await finish(needId)) || !earlier) return false
      if (!isAgain && !earlier.log) toast('刚才那次提交已经成功，这次没有再提交')
      return true
    }
    if (await finishEarlier()) return true
    if (openStep(needId)?.log) return false
    const kind = kinds[step] as StepKind<Sent[Name]>
    if (earlier && !kind.mayRepeat && mayStillArrive(earlier.lostAt) && !(await askToResend(page))) return false

    const begun = isAgain && earlier ? earlier : { ...(await beginAttempt(kind, sent)), step }
    const now: OpenStep = { ...begun, userId: useSession().userId, entry: { ...entry, parentId: needId } }
    remember(needId, now)
    const { answer, error, isUncertain } = await outcomeOf($http.post(kind.path, sent))
    if (!isOK(answer) && !isUncertain) {
      // It may be refused because the earlier one has arrived.
      remember(needId, earlier)
      return finishEarlier()
    }
    if (isOK(answer)) wentThrough(now, answer.data?.id)
    else remember(needId, { ...now, lostAt: Date.now() })
    const isDone = await finish(needId)
    if (!isDone && error) throw error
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
