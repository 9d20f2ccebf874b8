interface Demand {
  required?: boolean
  min?: number
  max?: number
  maxN?: number
}

/** An empty value passes unless the rule requires one. */
const check = (test: (text: string, rule: Demand) => boolean) => (rule: Demand, value: unknown) =>
  value === undefined || value === '' ? !rule.required : test(String(value), rule)
const match = (pattern: RegExp) => check((text) => pattern.test(text))

const idCard = /^(\d{15}|\d{17}[\dXx])$/
const password = /^[\w~!@#$%^&*()+,.;']{6,16}$/

const checkers = {
  validUsername: match(/\S/),
  validEmail: match(/^[A-Za-z\d][\w-]+@[A-Za-z\d]+\.[A-Za-z]{2,4}$/),
  validCnName: match(/^[\u4E00-\u9FA5]+$/),
  validEnNumber: match(/^[A-Za-z\d]+$/),
  /** Without `required` any password will do, except none. */
  isPassWord: ({ required }: Demand, value: unknown) =>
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
  isNotEmpty: (_rule: Demand, value: unknown) => !!value && String(value) !== '',
}

/** The last two take the value alone. */
export const validate = {
  ...checkers,
  validUser: (value: unknown) => !['', 'undefined'].includes(String(value)),
  isID1: (value: unknown) => idCard.test(String(value)),
}
/** @alias */
export default validate

/** `Rule<keyof Form>` also checks the names of the fields. */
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

/** Account forms, told by their `type`, first say what is wrong with phone and password, whichever rule failed. */
function accountMessage(form: Fields) {
  const field = phoneFields.get(form.type)
  if (!field) return
  if (form[field] === '') return '请输入手机号'
  if (!validate.isPhone({ required: true }, form[field])) return '手机号格式有误，请输入正确的手机号码！'
  // Of a password never typed, the rule's own message speaks.
  if (form.type === 'mobile' || form.password === undefined) return
  if (form.password === '') return '请输入密码'
  if (!validate.isPassWord({ required: true }, form.password)) return '请输入6-16位的密码'
}

/** Stops at the first rule that fails; the page shows the message. */
export function validateFunction(form: object, rules: readonly Rule[] = []) {
  const fields = form as Fields
  const failed = rules.find((rule) => !checkers[rule.type](rule, fields[rule.name]))
  if (!failed) return { isOK: true, message: '' }
  return { isOK: false, message: accountMessage(fields) || failed.message || '请填写正确的数据' }
}
