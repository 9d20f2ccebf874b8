import type { GoodAtVO, OrderBody, ProjectOrderVO } from '@/api/projectOrders'
import type { UploadedFile } from '@/api/types'
import type { FormRow } from '@/components/forms/formRow'
import { filled } from '@/composables/forms/useForm'
import { formatDate, isPast } from '@/utils/tool'
import type { Rule } from '@/utils/validate'
import { filesOf, filesText } from '../../ui/files'

export interface OrderForm {
  /** Id of the type. */
  type?: string
  files: UploadedFile[]
  amount?: string
  /** Names of province and city. */
  region?: string
  /** Codes of province and city, separated by a comma. */
  regionCode?: string
  /** The last day for bids. */
  date: string
  described: string
}

export const inDays = (days: number) => formatDate(Date.now() + days * 86_400_000, 'yyyy-MM-dd')
export const newOrder = (): OrderForm => ({ date: inDays(30), described: '', files: [] })

export function orderForm(order: ProjectOrderVO, types: GoodAtVO[]): OrderForm {
  const { baseOrderInfo: info, extendOrderInfo, citysInfo } = order
  return {
    type: types.find(({ value }) => String(value) === String(info.type))?.id,
    files: filesOf(extendOrderInfo?.attachmentInfo),
    amount: String(Number(info.amount) || ''),
    region: [citysInfo?.provinceName, citysInfo?.cityName].filter(Boolean).join('-'),
    regionCode: [info.province, info.city].filter(Boolean).join(','),
    // A day that has passed meanwhile would end the bidding at once.
    date: isPast(info.buyValidtime) ? '' : formatDate(info.buyValidtime, 'yyyy-MM-dd'),
    described: info.described ?? '',
  }
}

export function orderBody(form: OrderForm, orderNo?: string): OrderBody {
  const { type = '', amount = '', regionCode = '', date, described, files } = form
  const [provinceCode = '', cityCode = ''] = regionCode.split(',')
  return {
    orderNo,
    budgetMoney: amount,
    provinceCode,
    cityCode,
    docUrl: filesText(files),
    endTime: `${date} 23:59:59`,
    introduce: described,
    storeSysConfigId: type,
  }
}

export const typeOptions = (types: GoodAtVO[] = []) =>
  types.map(({ id, description }) => ({ value: id, label: description }))

const hint = `谈谈您的业务需求，越详尽越好，至少10个字。
例如：项目为化工行业，需要一家专业咨询机构
做项目咨询，包含前期可研、能评、环评等`

export const orderRows = (types: GoodAtVO[]): FormRow<OrderForm>[] => [
  { field: 'type', label: '需求类型', options: typeOptions(types), noDeselect: true },
  { field: 'files', label: '需求附件', optional: true },
  { field: 'amount', label: '项目预算' },
  { field: 'regionCode', label: '服务地区' },
  { field: 'date', label: '投标截止时间', kind: 'date', min: inDays(10), max: '2099-12-31' },
  { field: 'described', label: '需求描述', kind: 'textarea', limit: 500, placeholder: hint },
]

export const orderRules: Rule<keyof OrderForm>[] = [
  ...filled({ type: '请选择需求类型' }),
  { name: 'amount', type: 'isFloat', required: true, message: '请输入项目预算' },
  ...filled({ regionCode: '请选择服务地区省', date: '请选择投标截止时间', described: '请输入需求描述' }),
]
