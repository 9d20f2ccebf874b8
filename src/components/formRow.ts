export interface Option {
  label: string
  value: string | number
}

/** A row of `formRows`. With `options` it is a choice among a few chips; a picture is kept as its link. */
export interface FormRow<Form extends object = Record<string, unknown>> {
  field: keyof Form & string
  label: string
  kind?: 'text' | 'tel' | 'digit' | 'number' | 'textarea' | 'password' | 'date' | 'picture'
  placeholder?: string
  limit?: number
  unit?: string
  optional?: boolean
  /** Shows what the picture should be of. */
  sample?: string
  options?: Option[]
}
