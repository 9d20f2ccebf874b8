import type { UserInfo } from '@/api/types'
import type { FormRow } from './formRow'

const sexes = [
  { label: '男', value: 1 },
  { label: '女', value: 2 },
]
/** Rows shared by the forms for personal information. */
export const personFormRows = {
  avatar: { field: 'avatar', label: '头像', optional: true },
  name: { field: 'name', label: '昵称', placeholder: '请输入' },
  sex: { field: 'sex', label: '性别', optional: true, options: sexes, noDeselect: true },
  certType: { field: 'certType', label: '持有证书', optional: true },
  titleLevel: { field: 'titleLevel', label: '职称', optional: true },
  workCompany: { field: 'workCompany', label: '工作单位', optional: true, placeholder: '请输入' },
  workJob: { field: 'workJob', label: '任职岗位', optional: true, placeholder: '请输入' },
} satisfies Record<string, FormRow<Partial<UserInfo>>>
