// @vitest-environment node
import { expect, test, vi } from 'vitest'
import { ProjectCenter } from '../../../src/api/projectCenter.ts'
import { seedId } from '../../kit.ts'
import { testPhone } from '../../testPhone.ts'

const phone = testPhone()
const [publisher, provider] = ['13800138000', '13800138002']

/**
 * Gives undefined when nothing is found, in spite of the `!`, which only quiets the type checker.
 * The first check of the list depends on that.
 */
const first = async (query: object) => {
  const { data } = await phone.get(ProjectCenter.engineeringList, { ...query })
  return data.records[0]!
}

test('a demand goes from review over tenders and the choice to its end, and each step is only for its people', async () => {
  vi.useFakeTimers()
  await phone.signIn(publisher)
  const sent = { name: '临时围挡设计', categoryId: '5,501', content: '两百米', regionCode: '52,5201' }
  await phone.post(ProjectCenter.engineeringPost, sent)
  await phone.post(ProjectCenter.engineeringPost, { ...sent, name: '驳回的临时围挡' })
  // Both demands are still waiting for the staff, and the public list leaves such demands out even
  // for their publisher.
  expect(await first({ keyword: '临时围挡' })).toBeUndefined()
  vi.runAllTimers()
  // The demand was sent with "5,501", so this also checks that a sub-category alone finds it.
  const { id } = await first({ keyword: '临时围挡', categoryId: '501' })
  const { data: own } = await phone.get(ProjectCenter.tenderSelfList)
  // New demands go to the front, so the rejected one, sent second, comes first with 6, before the
  // open one with 3.
  expect(own.records.slice(0, 2).map(({ status }) => status)).toEqual([6, 3])
  const ofRefused = { id: own.records[0]!.id }
  expect(await phone.get(ProjectCenter.engineeringRead, ofRefused)).toMatchObject({ code: 200 })

  // The publisher isn't an approved provider. That is checked before the ownership of the demand,
  // hence this code and not 400.
  expect(await phone.post(ProjectCenter.tenderSubmit, { engId: id })).toMatchObject({ code: 41001 })
  await phone.signIn(provider)
  // To anyone but its publisher, a refused demand looks as if it didn't exist.
  expect(await phone.get(ProjectCenter.engineeringRead, ofRefused)).toMatchObject({ code: 400 })
  expect(await phone.post(ProjectCenter.tenderSubmit, { engId: id })).toMatchObject({ code: 200 })
  const { data: tenders } = await phone.get(ProjectCenter.tenderList, { status: '0', userId: seedId('杨秀芬') })
  const { userId } = tenders.records[0]!.engProvider!
  const choice = { engId: id, providerId: userId }
  // The caller has a tender on this demand but isn't its publisher, so they can't choose
  // themselves.
  expect(await phone.post(ProjectCenter.tenderChoose, choice)).toMatchObject({ code: 400 })

  await phone.signIn(publisher)
  expect(await phone.post(ProjectCenter.tenderChoose, choice)).toMatchObject({ code: 200 })
  // The first choice has set the demand to running, and a choice needs an open one.
  expect(await phone.post(ProjectCenter.tenderChoose, choice)).toMatchObject({ code: 400 })
  expect(await phone.post(ProjectCenter.engineeringFinish, { id })).toMatchObject({ code: 200 })
  expect((await phone.get(ProjectCenter.engineeringRead, { id })).data.status).toBe(5)
})

test('a refused application says why, and a later one takes its place', async () => {
  const apply = (providerName: string) =>
    phone.post(ProjectCenter.providerSubmit, {
      providerType: 1,
      providerName,
      providerGoodatId: '5',
      providerRegion: '贵州省',
    })
  await phone.signIn(publisher)
  // The order matters: the rejected application comes first, so that the second round shows its
  // record replaced by the approved one.
  for (const [name, record] of [
    ['驳回工作室', { status: 3, reason: expect.stringContaining('资料') }],
    ['罗工工作室', { status: 2 }],
  ] as const) {
    await apply(name)
    vi.runAllTimers()
    expect((await phone.get(ProjectCenter.serviceUserInfo)).data).toMatchObject(record)
  }
})
