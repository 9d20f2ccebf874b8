import type { MomentKind } from './moments'

export interface Option {
  label: string
  value: string | number
}

/**
 * A row of `formRows`. With `options` it is a choice among a few chips; a picture or video is kept as its link, a moment
 * as `MomentKind` says.
 */
export interface FormRow<Form extends object = Record<string, unknown>> {
  field: keyof Form & string
  label: string
  kind?: 'text' | 'tel' | 'email' | 'digit' | 'number' | 'textarea' | 'password' | 'picture' | 'video' | MomentKind
  placeholder?: string
  /** The most characters, files or options: the last two are then a list. With `Infinity` characters are only counted. */
  limit?: number
  unit?: string
  /** The earliest and the latest moment to be chosen, as the row keeps it. */
  min?: string
  max?: string
  /** The moment at which the wheels open first, in place of now. */
  start?: string
  optional?: boolean
  /** Shows what the picture should be of. */
  sample?: string
  /** Keeps files as the upload answered them, with their names. */
  whole?: boolean
  options?: Option[]
  /** One of the options is always chosen. */
  firm?: boolean
}
