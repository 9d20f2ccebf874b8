import type { NeedsAgreementVO } from '@/api/projectNeeds'
import type { Stage } from '@/api/types'
import type { FormRow } from '@/components/forms/formRow'

export const payWays = [
  { value: 1, label: '一次性支付' },
  { value: 2, label: '分批支付' },
]
/** The provider's answer. */
export const agreementStages: { [status: number]: Stage } = {
  2: { name: '已签署', mark: 'good' },
  3: { name: '已拒绝', mark: 'bad' },
}
const [firstDay, lastDay] = ['2015-09-01', '2030-09-01']

export const agreementRows = ({ startTime }: NeedsAgreementVO): FormRow<NeedsAgreementVO>[] => [
  { field: 'introduce', label: '服务项目', kind: 'textarea', placeholder: '多行文本输入框' },
  { field: 'startTime', label: '开始日期', kind: 'date', min: firstDay, max: lastDay },
  { field: 'endTime', label: '结束日期', kind: 'date', min: startTime || firstDay, max: lastDay },
  { field: 'payWay', label: '支付方式', options: payWays, noDeselect: true },
]

export const dayOf = (time?: string) => (time?.includes('T') ? time.split('T')[0] : '未知')
