// Notices for workers: signed-in users can post them, and call each other.
import { ReleaseInfoStatus, TalentCenter, type ReleaseInfoVO } from '../../../src/api/talentCenter.ts'
import { caller, marks, personOf, signedIn } from '../../accounts.ts'
import {
  get,
  need,
  newId,
  now,
  page,
  post,
  records,
  Refusal,
  staffReview,
  where,
  type Call,
  type World,
} from '../../kit.ts'
import { seedNotices, type Notice } from '../../seeds/posts.ts'
import { dictLabels } from '../common/dictionaries.ts'
import { regionNames } from '../common/regions.ts'

const [kept, waiting, open, refused] = [0, 1, 2, 3] as const

const notices = records(seedNotices)
export const openNotices = (world: World) => where(notices(world), { onOff: open })
export const ownNotices = (call: Call) => where(notices(call.world), { createUser: signedIn(call).userId })

function noticeWith(rows: Notice[], orderNo: unknown) {
  const notice = rows.find((row) => row.orderNo === orderNo)
  if (!notice) throw new Refusal('该招工信息不存在或已删除')
  return notice
}
export const noticeOf = (call: Call, orderNo: unknown) => noticeWith(notices(call.world), orderNo)

export function shownNotice(world: World, notice: Notice): ReleaseInfoVO {
  const { name, realName, avatar, phone } = personOf(world, notice.createUser) ?? {}
  return {
    ...notice,
    workTypeInfo: dictLabels('jobs_class', notice.workType, '、'),
    provinceInfo: { name: regionNames(notice.provinceAreaCode) },
    cityInfo: { name: regionNames(notice.cityAreaCode) },
    koptUserVO: { name, realName, avatar, phone },
    account: name,
  }
}
const pageOf = ({ world, input }: Call, found: Notice[]) => page(found, input, (notice) => shownNotice(world, notice))

const lastOf = (path = '') => String(path).split(',').filter(Boolean).at(-1) ?? ''

get(TalentCenter.getRecruitInfo, (call) => {
  const { cityAreaCode, workType, keyword = '', isNew } = call.input
  const found = where(openNotices(call.world), { workType: lastOf(workType) }).filter(
    (notice) =>
      notice.cityAreaCode?.startsWith(lastOf(cityAreaCode)) &&
      (dictLabels('jobs_class', notice.workType) + notice.detailsDescribe).includes(keyword.trim()),
  )
  if (isNew) found.sort((a, b) => b.updateTime.localeCompare(a.updateTime))
  return pageOf(call, found)
})
/** The full phone number is only for users who requested it. */
const asked = marks()
post(TalentCenter.getRecruitDetile, (call) => {
  const notice = noticeOf(call, call.input.orderNo)
  if (notice.onOff !== open) throw new Refusal('该招工信息已下架')
  const shown = shownNotice(call.world, notice)
  if (asked.has(call, notice.id) || notice.createUser === caller(call)?.userId) return shown
  const phone = shown.koptUserVO?.phone?.replace(/^(\d{3})\d{4}/, '$1****')
  return { ...shown, koptUserVO: { ...shown.koptUserVO, phone } }
})
post(TalentCenter.getRecruitPhone, (call) => asked.add(call, noticeOf(call, call.input.orderNo).id))

get(TalentCenter.releaseManagerList, (call) => pageOf(call, where(ownNotices(call), { onOff: call.input.status })))
post(TalentCenter.releaseManagerInfo, (call) => {
  const notice = noticeWith(ownNotices(call), call.input.orderNo)
  const names = dictLabels('jobs_class', notice.workType).split(',')
  return { ...shownNotice(call.world, notice), workTypeInfo: JSON.stringify(names) }
})

const fields = {
  workType: '所需工种',
  provinceAreaCode: '项目所在地',
  cityAreaCode: '项目所在地',
  detailsDescribe: '招工详情',
}

/** Sends the notice to review, unless it is saved as a draft. */
function write({ world }: Call, notice: Notice, sent: Call['input']) {
  for (const field of Object.keys(fields)) Object.assign(notice, { [field]: sent[field] })
  Object.assign(notice, { onOff: sent.onOff === kept ? kept : waiting, onOffRemarks: undefined, updateTime: now() })
  if (notice.onOff === waiting)
    staffReview(world, notice.detailsDescribe!, (onOffRemarks) => {
      // It may have been withdrawn in the meantime.
      if (notice.onOff === waiting) Object.assign(notice, { onOff: onOffRemarks ? refused : open, onOffRemarks })
    })
}

post(TalentCenter.releaseinfoRelease, (call) => {
  const { userId } = signedIn(call)
  const sent = need(call.input, fields)
  const id = newId()
  const notice: Notice = { id, orderNo: `ZG${id.slice(-10)}`, createUser: userId, updateTime: now(), onOff: kept }
  notices(call.world).unshift(notice)
  write(call, notice, sent)
})

/** A full record edits the notice; a call with only a number and a state moves it to that state. */
post(TalentCenter.releaseManagerEdit, (call) => {
  const { orderNo, onOff, detailsDescribe } = call.input
  const notice = noticeWith(ownNotices(call), orderNo)
  const { next } = ReleaseInfoStatus[notice.onOff]
  if (detailsDescribe === undefined ? next !== onOff : next !== undefined)
    throw new Refusal('招工信息状态已变化，请刷新后再试')
  if (detailsDescribe === undefined) notice.onOff = onOff
  else write(call, notice, need(call.input, fields))
})
