/*
 * Handles applications for two roles of a user, type 1 with an identity check and type 8 with a
 * provider's check. All roles are held in one map by user id, and every request reads the caller's
 * own entry. An application is stored as waiting and settled later by the staff review; a new one
 * is accepted only if there was none before or the last was refused. Type 1 keeps its result in
 * `accreditationStatus`, type 8 in `infoStatus` and also in its record.
 */
import { $api } from '../../../src/api/global.ts'
import type { RoleApplyVO, RoleServiceVO, RoleVO } from '../../../src/api/roles.ts'
import { signedIn } from '../../accounts.ts'
import { get, need, newId, post, records, Refusal, seedId, staffReview, type Call } from '../../kit.ts'
import { goodAts } from '../../seeds/orderedWork.ts'
import { regionNames } from '../common/regions.ts'

/** A user's roles by type, each with its record. */
interface Roles {
  1?: RoleVO & { record: RoleApplyVO }
  8?: RoleVO & { record: RoleServiceVO }
}
const [waiting, passed, refused] = [0, 1, 2]

const card = { cardType: 1, cardPicPositive: '/static/user/sfz_zm.png', cardPicReverse: '/static/user/sfz_fm.png' }
/**
 * The ids are joined into one text such as "a,b", the form in which `storeSysConfigId` is kept.
 */
const skills = [goodAts[3]!, goodAts[6]!].map(({ id }) => id).join(',')

/** Name, result of the identity check, result of the provider's check, and the reason for a rejection. */
const seeds: [name: string, person: number, provider?: number, message?: string][] = [
  ['杨秀芬', passed, passed],
  ['吴小梅', passed, waiting],
  ['龙志强', refused, undefined, '身份证照片反光，请重新拍摄'],
  ['黄文涛', passed, refused, '个人简介太短，请补充近年做过的项目'],
]
const roles = records(
  () =>
    new Map(
      seeds.map(([name, person, provider, message]): [string, Roles] => {
        const id = seedId(`role ${name}`)
        const offer = { storeSysConfigId: skills, liveRegion: '52,5201', oneIntroduce: '十年现场，随叫随到' }
        const record = { id, ...offer, accreditationStatus: provider, introduce: '做过住宅、学校和医院。' }
        return [
          seedId(name),
          {
            1: {
              id,
              type: 1,
              accreditationStatus: person,
              message,
              record: { ...card, realName: name, cardNo: '520102198803120000' },
            },
            8: provider === undefined ? undefined : { id, type: 8, infoStatus: provider, message, record },
          },
        ]
      }),
    ),
)
/**
 * Gives an empty object for a user without roles, so the readers below need no check of their own.
 */
const own = (call: Call) => roles(call.world).get(signedIn(call).userId) ?? {}

// The records are blanked because they hold the identity card data. A role that is present as a
// key but undefined, as in the seeds, is left out.
get($api.roleList, (call) =>
  Object.values(own(call)).flatMap((role?: RoleVO & { record?: unknown }) =>
    role ? [{ ...role, record: undefined }] : [],
  ),
)
get($api.roleApply, (call) => own(call)[1]?.record ?? null)
get($api.roleService, (call) => own(call)[8]?.record ?? {})
get($api.roleServiceDetail, (call) => {
  const { liveRegion, oneIntroduce, introduce } = own(call)[8]?.record ?? {}
  return { liveRegionValue: regionNames(liveRegion, '-'), oneIntroduce, introduce }
})

/**
 * Somebody who has never applied has no status, and the default treats that like a refusal, so
 * they may apply. Waiting is 0, not undefined, so it doesn't fall back to the default and is
 * turned away.
 */
const refuseUnless = (status = refused) => {
  if (status !== refused) throw new Refusal(status === passed ? '您已通过认证' : '正在审核中，请耐心等待')
}

post($api.roleApply, (call) => {
  const old = own(call)
  refuseUnless(old[1]?.accreditationStatus)
  const fields = {
    realName: '姓名',
    cardNo: '身份证号',
    cardPicPositive: '身份证正面照',
    cardPicReverse: '身份证反面照',
  }
  const record = need(call.input, fields) as RoleApplyVO
  const sent: Required<Roles>[1] = { id: newId(), type: 1, accreditationStatus: waiting, record }
  // Spreading the old roles keeps the type 8 role; setting only the new one would delete it.
  roles(call.world).set(signedIn(call).userId, { ...old, 1: sent })
  // The callback changes the stored role itself. Approval comes without a message.
  staffReview(call.world, record.realName ?? '', (message) =>
    Object.assign(sent, { accreditationStatus: message ? refused : passed, message }),
  )
  return null
})

post($api.getRoleService, (call) => {
  const old = own(call)
  refuseUnless(old[8]?.infoStatus)
  const id = newId()
  const fields = need(call.input, { storeSysConfigId: '服务类型', liveRegion: '现居地址' })
  const record: RoleServiceVO = { ...fields, id, accreditationStatus: waiting }
  // The role and its record share one id and both start as waiting.
  const sent: Required<Roles>[8] = { id, type: 8, infoStatus: waiting, record }
  roles(call.world).set(signedIn(call).userId, { ...old, 8: sent })
  staffReview(call.world, record.oneIntroduce ?? '', (message) => {
    const status = message ? refused : passed
    Object.assign(sent, { infoStatus: status, message })
    // The record has its own copy of the status, which must follow `infoStatus`, or the two
    // requests for the role would disagree.
    record.accreditationStatus = status
  })
})
