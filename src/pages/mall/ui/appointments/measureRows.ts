import type { MeasureFieldVO } from '@/api/mall'
import type { FormRow } from '@/components/forms/formRow'

/** By the index of the field. */
export type Answers = Record<string, MeasureFieldVO['value']>

const years = { min: '2020-01-01', max: '2040-12-31 23:59' }
const optionsOf = ({ items }: MeasureFieldVO) =>
  (items?.split(',') ?? []).filter(Boolean).map((value) => ({ label: value, value }))

/** Unknown types are hidden and sent back unchanged. */
const kinds: { [fieldType: string]: (field: MeasureFieldVO) => Partial<FormRow> } = {
  input: () => ({ placeholder: '请输入' }),
  textarea: () => ({ kind: 'textarea', placeholder: '请输入' }),
  radio: (field) => ({ options: optionsOf(field), noDeselect: true }),
  select: (field) => ({ options: optionsOf(field), noDeselect: true }),
  checkbox: (field) => ({ options: optionsOf(field), limit: optionsOf(field).length }),
  date: () => ({ kind: 'date', ...years }),
  datetime: () => ({ kind: 'datetime', ...years }),
  time: () => ({ kind: 'time' }),
}

/** Converts fields from the service to form rows. */
export const measureRows = (fields: MeasureFieldVO[]) =>
  fields.flatMap((field, i): FormRow<Answers>[] => {
    const row = kinds[field.fieldType]?.(field)
    const label = field.fieldName || (row?.kind ? '测量时间' : '')
    return row ? [{ field: `${i}`, label, ...row }] : []
  })

export const withAnswers = (fields: MeasureFieldVO[], answers: Answers) =>
  fields.map((field, i) => ({ ...field, value: answers[i] ?? field.value }))
