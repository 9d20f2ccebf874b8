export interface Option {
  label: string
  value: string | number
}

/** A row of `formRows`. With `options` it is a choice among a few chips. */
export interface FormRow<Form extends object = Record<string, unknown>> {
  field: keyof Form & string
  label: string
  kind?: 'text' | 'tel' | 'digit' | 'number' | 'textarea' | 'password'
  placeholder?: string
  limit?: number
  unit?: string
  optional?: boolean
  options?: Option[]
}
