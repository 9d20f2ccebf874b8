import type { MomentKind } from './moments'

export interface Option {
  label: string
  value: string | number
}

/** A row of `formRows`. */
export interface FormRow<Form extends object = Record<string, unknown>> {
  field: keyof Form & string
  label: string
  kind?: 'text' | 'tel' | 'email' | 'digit' | 'number' | 'textarea' | 'password' | 'picture' | 'video' | MomentKind
  placeholder?: string
  /**
   * The maximum number of characters, files or options. Files and options are then stored as a list. `Infinity` only shows
   * the number of characters.
   */
  limit?: number
  unit?: string
  /** The earliest and latest date or time, in the format of the value. */
  min?: string
  max?: string
  /** Where the picker of an empty row opens, instead of the current time. */
  start?: string
  optional?: boolean
  /** An example picture. */
  sample?: string
  /** Stores the upload's record with the file's name, instead of only its link. */
  fullRecord?: boolean
  /** Shown as chips. */
  options?: Option[]
  /** A second tap doesn't deselect an option. */
  noDeselect?: boolean
}
