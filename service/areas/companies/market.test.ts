// @vitest-environment node
import { expect, test } from 'vitest'
import { CompanyCenter } from '../../../src/api/companyCenter.ts'
import { testPhone } from '../../testPhone.ts'

test('a post is saved, found, changed and deleted by its owner alone', async () => {
  const [owner, stranger] = [testPhone(), testPhone()]
  stranger.headers.set('x-world', owner.headers.get('x-world')!)
  await owner.signIn()
  await stranger.signIn('13800138001')
  const post = {
    companyName: '贵州新砚建设有限公司',
    region: '52,5201,520103',
    contacts: '何苗',
    contactsMobile: '13900139000',
  }
  expect(await owner.post(CompanyCenter.makeOverSave, { ...post, expectMoney: '面谈' })).toMatchObject({ code: 400 })
  await owner.post(CompanyCenter.makeOverSave, { ...post, expectMoney: '120.5' })

  const [saved] = (await owner.get(CompanyCenter.makeOverUser)).data.records
  expect(saved).toMatchObject({ ...post, regionName: '贵州省,贵阳市,云岩区', expectMoney: '120.50', status: 0 })
  const [found] = (await stranger.get(CompanyCenter.makeOverList, { region: '5201' })).data.records
  expect(found).toMatchObject({ id: saved!.id })
  expect(found).not.toHaveProperty('contactsMobile')

  expect(await stranger.post(CompanyCenter.makeOverSave, { ...saved, companyName: '改名' })).toMatchObject({
    code: 400,
  })
  expect(await stranger.post(CompanyCenter.makeOverDelete, [saved!.id])).toMatchObject({ code: 400 })
  await owner.post(CompanyCenter.makeOverSave, { ...saved, expectMoney: '' })
  expect((await owner.get(CompanyCenter.makeOverUser)).data.records[0]).toMatchObject({ ...saved, expectMoney: '0.00' })
  await owner.post(CompanyCenter.makeOverDelete, [saved!.id])
  expect((await owner.get(CompanyCenter.makeOverUser)).data.records).not.toContainEqual(
    expect.objectContaining({ id: saved!.id }),
  )
})

test('a wish for the whole country is found in every city', async () => {
  const { data } = await testPhone().get(CompanyCenter.wantBuyList, {
    region: '5223',
    enterpriseQualificationKey: '20501',
  })
  expect(data.records).toMatchObject([{ regionParams: '全国', expectMoney: '500.00' }])
})
