/*
 * Carries a need from bidding through an agreement, phase checks and payments to a score, and
 * seeds samples at many points on that way. The methods in steps change the need in place and
 * refuse a call out of turn: choose, agree, sign, then ask and decide for each phase, then score.
 * The phases live inside the signed agreement, and the checks refer to them by id. For the
 * samples, play runs the same steps, so seeded needs pass the same conditions as live ones.
 */
import type {
  NeedsAgreementVO,
  NeedsApplyStatus,
  NeedsCheckVO,
  NeedsLogVO,
  NeedsScoreVO,
  NeedsStatus,
} from '../../src/api/projectNeeds.ts'
import { Refusal, daysAgo, newId, now, seedId, table } from '../kit.ts'
import { bystanders, pairs, seedBid, seedWork, type Bid, type Work } from './orderedWork.ts'

export interface Need extends Work {
  applyStatus: NeedsApplyStatus
  /**
   * Below 2 a bid can still be chosen; 2 is chosen, 3 has an agreement, 5 has all phases accepted,
   * 6 is scored. No step sets 4.
   */
  needsStatus: NeedsStatus
  bids: Bid[]
  /** The winning bid. */
  chosen?: Bid
  /** Money in escrow, and money paid for accepted phases. */
  held: number
  paid: number
  /** Newest first. */
  agreements: NeedsAgreementVO[]
  checks: NeedsCheckVO[]
  log: NeedsLogVO[]
  scores: NeedsScoreVO[]
}

/**
 * Takes any value, so a missing record is refused like a wrong state. It doesn't narrow types,
 * hence the "!" after its calls.
 */
const refuseUnless = (holds: unknown) => {
  if (!holds) throw new Refusal('需求状态已变化，请刷新后再试')
}
/**
 * Only a signed agreement (status 2) has phases that count. Before signing the list is empty, so
 * stageOf finds nothing and ask refuses.
 */
const stagesOf = ({ agreements }: Need) => agreements.find(({ agreementStatus }) => agreementStatus === 2)?.stages ?? []
export const stageOf = (need: Need, id: unknown) => stagesOf(need).find((stage) => stage.id === id)

/** The steps of a need. Each is refused in any other state than its own. */
export const steps = {
  choose(need: Need, id: string) {
    refuseUnless(need.needsStatus < 2)
    const chosen = need.bids.find((bid) => bid.id === id)
    if (!chosen) throw new Refusal('没有找到这个投标')
    Object.assign(need, { chosen, needsStatus: 2 })
    return chosen
  },
  /** State 3 is what makes the provider's page show the agreement. */
  agree(need: Need, { stageAddDtos = [], ...sent }: NeedsAgreementVO, id = newId()) {
    const last = need.agreements[0]?.agreementStatus
    // A further agreement is possible only after the newest one was declined (3); one that is
    // waiting (1) or signed (2) blocks it.
    refuseUnless(need.needsStatus === 2 || (need.needsStatus === 3 && last === 3))
    // Phase ids are the agreement's id with its last two characters replaced by 10, 11 and so on.
    // The function play works out the same ids by itself, so change both together.
    const stages = stageAddDtos.map((stage, i) => ({ ...stage, id: `${id.slice(0, -2)}${10 + i}`, checkStatus: 0 }))
    const [startTime = '', endTime = ''] = [sent.startTime, sent.endTime].map((time) => time.replace(' ', 'T'))
    // Putting it in front matters: the check above reads the newest agreement from index 0.
    need.agreements.unshift({ ...sent, startTime, endTime, id, stages, agreementStatus: 1 })
    need.needsStatus = 3
    return { id }
  },
  // Declining leaves needsStatus at 3, and that together with status 3 here lets agree run again.
  sign(need: Need, id: string, agreementStatus: 2 | 3) {
    const agreement = need.agreements.find((agreement) => agreement.id === id)
    refuseUnless(agreement?.agreementStatus === 1)
    Object.assign(agreement!, { agreementStatus })
  },
  ask(need: Need, sent: Pick<NeedsCheckVO, 'stageId' | 'docUrl' | 'docUrlRole'>, id = newId()) {
    const stage = stageOf(need, sent.stageId)
    refuseUnless(need.needsStatus === 3 && stage?.checkStatus === 0)
    // A repeated request, for example after a lost answer, replaces the files of the first.
    const waiting = need.checks.find((check) => check.stageId === sent.stageId && !check.checkStatus)
    const { docUrl, docUrlRole } = sent
    // The earlier check keeps its id, and the new id is dropped; callers must go on with the
    // returned one.
    if (waiting) return { id: Object.assign(waiting, { docUrl, docUrlRole }).id }
    // The amount comes from the signed phase, not from the request. checkStatus is not set here,
    // which is why waiting checks are found by a falsy test.
    need.checks.unshift({ ...sent, id, checkMoney: stage!.payMoney, bidId: need.chosen?.id })
    return { id }
  },
  /** Accepting a phase pays for it; accepting the last one completes the need. */
  decide(need: Need, id: string, checkStatus: 1 | 2, noCheckRemarks = '') {
    const check = need.checks.find((check) => check.id === id)
    // A decided check can't be decided again, so a phase is not paid twice.
    refuseUnless(check && !check.checkStatus)
    Object.assign(check!, { checkStatus, noCheckRemarks })
    // The phase stays at checkStatus 0, so the provider can ask again with a new check.
    if (checkStatus === 2) return
    // Must come before the test of all phases below, or the last phase would still count as open
    // and the need would never reach 5.
    stageOf(need, check!.stageId)!.checkStatus = 1
    need.paid += Number(check!.checkMoney)
    if (stagesOf(need).every(({ checkStatus }) => checkStatus)) need.needsStatus = 5
  },
  score(need: Need, score: NeedsScoreVO) {
    refuseUnless(need.needsStatus === 5)
    need.scores.unshift(score)
    need.needsStatus = 6
  },
}

export const newNeed = (work: Work): Need => ({
  ...work,
  applyStatus: 0,
  needsStatus: 0,
  bids: [],
  held: 0,
  paid: 0,
  agreements: [],
  checks: [],
  log: [],
  scores: [],
})

// Columns: name, as in `seedId('need signed 罗建国')`; result of the review; number of other bids; last step.
const stages = table(`
review 0 0 0
refused 2 0 0
fresh 1 0 0
open 1 3 0
waiting 1 2 1
chosen 1 2 2
agreement 1 2 3
declined 1 2 declined
signed 1 2 4
asked 1 2 5
phase 1 2 6
finished 1 2 8
scored 1 2 9`)

const link = '《补充需求协议》'
const files = JSON.stringify([{ name: 'site-diary.doc', url: '/api/files/documents/site-diary.doc' }])

/**
 * Runs the first steps of way, as many as length says: "5" places the bid, chooses it, sends the
 * agreement, signs it and asks for the first check. "declined" runs three and then signs with 3.
 */
function play(need: Need, provider: string, length: string) {
  const bid = seedBid(need, provider)
  const half = Math.round(need.budget / 2)
  const agreement = seedId(`agreement ${need.id}`)
  const [first, second] = [10, 11].map((end) => agreement.slice(0, -2) + end)
  // Derived from the phase number, so accept finds the check that ask made.
  const check = (n: number) => seedId(`check ${n} ${need.id}`)
  const note = (entry: Partial<NeedsLogVO>) =>
    need.log.unshift({
      parentId: need.id,
      auserId: need.userId,
      buserId: bid.userId,
      logType: 2,
      link,
      stageId: agreement,
      createTime: now(),
      ...entry,
    })
  const ask = (n: number, stageId = '') => {
    steps.ask(need, { stageId, docUrl: files, docUrlRole: files }, check(n))
    note({ logType: 4, text: '中标方申请验收', checkId: check(n) })
  }
  const accept = (n: number) => {
    steps.decide(need, check(n), 1)
    note({ logType: 5, text: '您已确认验收并付款', money: half })
  }
  const way = [
    () => need.bids.unshift(bid),
    () => steps.choose(need, bid.id),
    () => {
      const stageAddDtos = ['现场工作与初稿', '修改并交付成果'].map((stage, i) => ({
        stage,
        introduce: i ? '按意见修改，交付电子版和纸质各一份' : '完成现场工作，提交初稿供核对',
        payMoney: half,
        manHour: 7 + i * 3,
      }))
      const { id: parentId, introduce } = need
      const [startTime, endTime] = [daysAgo(1, '00:00:00'), daysAgo(-30, '00:00:00')]
      steps.agree(need, { parentId, introduce, startTime, endTime, payWay: 2, stageAddDtos }, agreement)
      note({ text: '' })
    },
    () => {
      steps.sign(need, agreement, 2)
      note({ text: '您已确认并签署了][请按招补充协议按时完成工作' })
    },
    () => ask(1, first),
    () => accept(1),
    () => ask(2, second),
    () => accept(2),
    () => steps.score(need, { score: 8, buserId: bid.userId, needsId: need.id }),
  ]
  for (const step of way.slice(0, length === 'declined' ? 3 : Number(length))) step()
  if (length !== 'declined') return
  steps.sign(need, agreement, 3)
  note({ text: '对《补充需求协议》有异议，拒绝签署。' })
}

export const seedNeeds = () =>
  pairs.flatMap(([publisher, provider]) =>
    stages.map(([name, applyStatus, others, length = ''], i) => {
      const work = seedWork(`need ${name}`, publisher, i + 3)
      const need = newNeed(work)
      need.applyStatus = Number(applyStatus) as NeedsApplyStatus
      // Set before play runs, because play puts the provider's own bid in front of these.
      need.bids = bystanders.slice(0, Number(others)).map((bidder, n) => seedBid(work, bidder, n + 1))
      play(need, provider, length)
      // No step touches held, so it is filled here for needs that got as far as an agreement.
      if (need.needsStatus > 2) need.held = need.budget
      return need
    }),
  )
