import { CompanyCenter } from '../../../src/api/companyCenter.ts'
import { need, post, Refusal } from '../../kit.ts'

/** Contact requests go to the sales desk, which calls back; the app never reads them. */
post(CompanyCenter.businessChanceAdd, ({ input }) => {
  const { phone } = need(input, { name: '称呼', source: '来源' })
  if (phone && !/^(1\d{10}|0\d{2,3}-\d{7,8})$/.test(phone)) throw new Refusal('请输入正确的电话号码')
})
