import type { UserAuthenticationVO } from '@/api/types'
import { filled } from '@/composables/forms/useForm'
import type { Rule } from '@/utils/validate'
import type { FormRow } from './formRow'

export type IdentityCard = Pick<UserAuthenticationVO, 'realName' | 'cardNo' | 'cardPicPositive' | 'cardPicReverse'>

export const cardTexts = {
  realName: { field: 'realName', label: '真实姓名' },
  cardNo: { field: 'cardNo', label: '身份证号' },
} satisfies Record<string, FormRow<IdentityCard>>
export const cardPictures: FormRow<IdentityCard>[] = [
  { field: 'cardPicPositive', label: '身份证正面', kind: 'picture', sample: '/static/user/sfz_zm.png' },
  { field: 'cardPicReverse', label: '身份证反面', kind: 'picture', sample: '/static/user/sfz_fm.png' },
]
export const cardRules: Rule<keyof IdentityCard>[] = [
  ...filled({ realName: '请输入姓名' }),
  { name: 'cardNo', type: 'isID', required: true, message: '请输入正确的身份证号' },
  ...filled({ cardPicPositive: '请上传身份证正面照', cardPicReverse: '请上传身份证反面照' }),
]
