import { ProviderType, type ProviderApplication } from '@/api/projectCenter'
import type { FormRow } from '@/components/forms/formRow'
import { filled } from '@/composables/forms/useForm'
import type { Rule } from '@/utils/validate'

export type Application = Partial<ProviderApplication>
interface ApplicationForm {
  rows: FormRow<Application>[]
  ruleMap: Rule<keyof Application>[]
}

const row = (
  field: keyof Application,
  label: string,
  more?: Omit<FormRow, 'field' | 'label'>,
): FormRow<Application> => ({
  field,
  label,
  placeholder: '请输入',
  ...more,
})
const types = {
  options: Object.entries(ProviderType).map(([value, label]) => ({ value: Number(value), label })),
  noDeselect: true,
}
const optional = true
const photo = { kind: 'picture', fullRecord: true } as const
const photos = { ...photo, limit: Infinity } as const
const video = { kind: 'video', fullRecord: true } as const
const text = { kind: 'textarea' } as const

const personal: ApplicationForm = {
  rows: [
    row('providerType', '服务商类型', types),
    row('providerName', '联系人'),
    row('userPhone', '联系电话', { kind: 'tel' }),
    row('providerGoodat', '服务项目'),
    row('providerRegion', '项目地区'),
  ],
  ruleMap: [
    ...filled({
      providerName: '请输入联系人！',
      providerGoodat: '请选择服务项目！',
      providerRegion: '请选择项目地区！',
    }),
    { name: 'userPhone', type: 'isPhone', required: true, message: '请输入正确的手机格式！' },
  ],
}

const team: ApplicationForm = {
  rows: [
    row('providerType', '选择角色', types),
    row('providerName', '团队姓名'),
    row('providerLeader', '团队负责人'),
    row('providerIdcard', '负责人身份证号'),
    row('providerImage', '团队宣传照片', photo),
    row('providerGoodat', '擅长领域'),
    row('providerRegion', '项目地区'),
    row('privaterPerson', '团队成员数量', { kind: 'digit', optional }),
    row('privaterIntroduce', '团队介绍', text),
    row('privaterVideo', '团队宣传视频', { ...video, optional }),
    row('privaterCardImage', '负责人身份证扫描件', { ...photos, optional }),
  ],
  ruleMap: filled({
    providerName: '请输入团队名称！',
    providerLeader: '请输入团队负责人！',
    providerIdcard: '请输入正确的身份证！',
    providerImage: '请上传团队宣传照片！',
    providerGoodat: '请选择擅长领域！',
    providerRegion: '请选择所在地！',
    privaterIntroduce: '请输入团队介绍！',
  }),
}

const enterprise: ApplicationForm = {
  rows: [
    row('providerType', '选择角色', types),
    row('providerName', '企业名称'),
    row('providerImage', '封面照片', photo),
    row('providerBrief', '简介', text),
    row('providerGoodat', '业务领域'),
    row('providerRegion', '所在地区'),
    row('privaterIntroduce', '企业介绍', text),
    row('privaterVideo', '封面视频', { ...video, optional }),
    row('businessLicense', '营业执照扫描件', { ...photo, optional }),
    row('safetyCertificate', '安全生产许可证扫描件', { ...photo, optional }),
    row('certificateFiles', '其它资质扫描件', { ...photos, optional }),
  ],
  ruleMap: filled({
    providerName: '请输入企业名称！',
    providerImage: '请上传封面图片！',
    providerGoodat: '请选择擅长领域！',
    providerRegion: '请选择所在地！',
    privaterIntroduce: '请输入企业介绍！',
    providerBrief: '请输入简介！',
  }),
}

export const forms: Record<ProviderType, ApplicationForm> = { 1: personal, 2: team, 3: enterprise }
