// The older list of people, and their phone numbers.
import { TalentCenter, type PoolPersonVO } from '../../../src/api/talentCenter.ts'
import { signedIn } from '../../accounts.ts'
import { get, page, Refusal } from '../../kit.ts'
import { regionNames } from '../common/regions.ts'
import { isFollowed } from '../show/people.ts'
import { fileOfUser, talentFiles } from '../talents/files.ts'

get(TalentCenter.getList, (call) => {
  const { jobsClass = '', certType = '', workYears } = call.input
  const lastOf = (keys: string) => keys.split(',').findLast(Boolean) ?? ''
  const found = talentFiles(call.world).filter(
    ({ intentionVO, certVOS, workAge = 0 }) =>
      (intentionVO?.expectPost ?? '').split(',').some((key) => key.startsWith(lastOf(jobsClass))) &&
      (!lastOf(certType) || certVOS.some((held) => held.certType?.split(',').includes(lastOf(certType)))) &&
      (!Number(workYears) || inYears(workAge, Number(workYears))),
  )
  return page(found, call.input, (file): PoolPersonVO => ({
    userId: file.userId,
    avatar: file.img,
    name: file.username,
    sex: file.sex,
    workYears: file.workAge,
    jobsClassValue: file.intentionVO?.expectPostName,
    certificates: file.certVOS.map(({ certTypeName }) => ({ certTypeValue: certTypeName })),
    liveRegionValue: regionNames(file.region, '-'),
    followed: isFollowed(call, file.userId),
  }))
})
/** The lowest number of years for each key of the "work_years" dictionary. */
const from = [0, 0, 0, 0, 1, 3, 5, 10, Infinity]
const inYears = (years: number, key: number) => years >= from[key]! && years <= from[key + 1]!

get(TalentCenter.lookAt, (call) => {
  signedIn(call)
  const file = fileOfUser(call.world, call.input.userId)
  if (!file) throw new Refusal('人才档案不存在')
  return file.phone
})
