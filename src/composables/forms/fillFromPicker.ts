import { onHandBack } from '@/platform/pages'

/**
 * Copies into the form what pickers and editor pages hand back. Call the returned function when the form is shown: after a
 * reload, it fills in what they have handed back before.
 */
export function fillFromPicker(form: object) {
  const kept = onHandBack((fields) => Object.assign(form, fields))
  return () => Object.assign(form, kept)
}
