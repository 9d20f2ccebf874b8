import { taxTypes } from '@/api/companyMarket'
import type { FormRow, Option } from '@/components/forms/formRow'
import type { MarketPost } from './market'

export const optionsOf = (labels: Record<number, string>): Option[] =>
  Object.entries(labels).map(([value, label]) => ({ label, value: Number(value) }))

// Rows that both forms share.
export const companyRows: FormRow<MarketPost>[] = [
  { field: 'companyNature', label: '投资属性' },
  { field: 'enterpriseQualificationKey', label: '持有资质' },
  { field: 'safetyCertificate', label: '安许证书', options: optionsOf({ 1: '有', 2: '无' }) },
]
export const taxRow: FormRow<MarketPost> = { field: 'payTaxesType', label: '纳税类型', options: optionsOf(taxTypes) }
export const phoneRow: FormRow<MarketPost> = {
  field: 'contactsMobile',
  label: '联系手机',
  kind: 'tel',
  placeholder: '请输入联系手机号',
}
