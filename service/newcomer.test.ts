// @vitest-environment node
import { expect, test } from 'vitest'
import { LoginRegister } from '../src/api/loginRegister.ts'
import { Mall } from '../src/api/mall.ts'
import { ProjectCenter } from '../src/api/projectCenter.ts'
import { TalentCenter } from '../src/api/talentCenter.ts'
import type { SmsTicket } from '../src/api/types.ts'
import { UserCenter } from '../src/api/userCenter.ts'
import { WorkplaceShow } from '../src/api/workplaceShow.ts'
import { smsCode } from './accounts.ts'
import { testPhone } from './testPhone.ts'

test('a newcomer owns nothing that others have ordered, sent or followed', async () => {
  const user = testPhone()
  const phone = '13900139000'
  const { data } = await user.post(LoginRegister.sendRegister, new URLSearchParams({ phone }))
  await user.post(LoginRegister.register, { phone, smsCode, smsId: (data as SmsTicket).id, password: 'first1' })
  await user.signIn(phone, 'first1')
  await user.post(Mall.addressAdd, { name: '小何', phone, regionCode: '52,5201,520102', address: '中山路1号' })
  await user.post(UserCenter.resume02Save, { username: '小何', phone })
  for (const list of [
    Mall.orderList,
    TalentCenter.sendLog,
    WorkplaceShow.myFollowInfo,
    ProjectCenter.tenderSelfList,
    ProjectCenter.myPublishList1,
  ])
    expect({ list, ...(await user.get<object>(list)) }).toMatchObject({ list, data: { records: [] } })
})
