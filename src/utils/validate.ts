interface Limits {
  required?: boolean
  min?: number
  max?: number
  maxN?: number
}

/** Empty values are valid unless the rule is `required`. */
const check = (test: (text: string, rule: Limits) => boolean) => (rule: Limits, value: unknown) =>
  value === undefined || value === '' ? !rule.required : test(String(value), rule)
const match = (pattern: RegExp) => check((text) => pattern.test(text))

const idCard = /^(\d{15}|\d{17}[\dXx])$/
const password = /^[\w~!@#$%^&*()+,.;']{6,16}$/

const checkers = {
  validUsername: match(/\S/),
  validEmail: match(/^[A-Za-z\d][\w-]+@[A-Za-z\d]+\.[A-Za-z]{2,4}$/),
  validCnName: match(/^[\u4E00-\u9FA5]+$/),
  validEnNumber: match(/^[A-Za-z\d]+$/),
  /** Only `required` checks the format; otherwise any non-empty password is valid. */
  isPassWord: ({ required }: Limits, value: unknown) =>
    value !== undefined && value !== '' && (!required || password.test(String(value))),
  /** A landline or a mobile number. */
  isPhone: match(/^(0\d{2,3}-\d{7,8}|1\d{10})$/),
  isID: match(idCard),
  /** An amount above 0. */
  isFloat: check((text) => /^([1-9]\d*(\.\d{1,2})?|\d\.\d{1,2})$/.test(text) && Number(text) > 0),
  isNum: check((text, { maxN = Infinity }) => /^\+?[1-9]\d*$/.test(text) && Number(text) <= maxN),
  /** One line of text. */
  isLength: check((text, { min = 0, max = Infinity }) => /^.*$/.test(text) && text.length >= min && text.length <= max),
  isUrl: match(/^https?:\/\/([0-~]+\.)+[/-~]+$/i),
  isNotEmpty: (_rule: Limits, value: unknown) => !!value && String(value) !== '',
}

/** `validUser` and `isID1` take only the value, no rule. */
export const validate = {
  ...checkers,
  validUser: (value: unknown) => !['', 'undefined'].includes(String(value)),
  isID1: (value: unknown) => idCard.test(String(value)),
}
/** @alias */
export default validate

/** Use `Rule<keyof Form>` to type-check the field names. */
export type Rule<Field extends string = string> = { name: Field; required?: boolean; message?: string } & (
  | { type: Exclude<keyof typeof checkers, 'isLength' | 'isNum'> }
  | { type: 'isLength'; min: number; max: number }
  | { type: 'isNum'; maxN?: number }
)

type Fields = Record<string, unknown>
const phoneFields = new Map<unknown, string>([
  ['username', 'username'],
  ['mobile', 'mobile'],
  ['register', 'phone'],
  ['reset', 'phone'],
])

/** Account forms (those with a `type`) report phone and password errors first, whichever rule failed. */
function accountMessage(form: Fields) {
  const field = phoneFields.get(form.type)
  if (!field) return
  if (form[field] === '') return '请输入手机号'
  if (!validate.isPhone({ required: true }, form[field])) return '手机号格式有误，请输入正确的手机号码！'
  // A password that was never typed is left to the rule's own message.
  if (form.type === 'mobile' || form.password === undefined) return
  if (form.password === '') return '请输入密码'
  if (!validate.isPassWord({ required: true }, form.password)) return '请输入6-16位的密码'
}

/** Returns the message of the first rule that fails. */
export function validateFunction(form: object, rules: readonly Rule[] = []) {
  const fields = form as Fields
  const failed = rules.find((rule) => !checkers[rule.type](rule, fields[rule.name]))
  if (!failed) return { isOK: true, message: '' }
  return { isOK: false, message: accountMessage(fields) || failed.message || '请填写正确的数据' }
}
