import type { Option } from '@/components/forms/formRow'

/** Records store keys and names separated by commas. */
export const partsOf = (text?: string) => text?.split(',').filter(Boolean) ?? []

/**
 * Adds the chosen options that are no longer offered, so that the user can remove them. Their keys are sorted, because
 * names are stored in the order of the list, but keys in the order of the user's choice.
 */
export function optionsWith(offered: Option[], keys?: string, names?: string): Option[] {
  const chosen = offered.filter(({ value }) => partsOf(keys).includes(String(value)))
  const otherKeys = partsOf(keys).filter((key) => !chosen.some(({ value }) => value === key))
  const otherNames = partsOf(names).filter((name) => !chosen.some(({ label }) => label === name))
  return [...otherKeys.sort().map((value, i) => ({ value, label: otherNames[i] ?? value })), ...offered]
}

export const namesOf = (keys: string[], options: Option[]) =>
  options
    .filter(({ value }) => keys.includes(String(value)))
    .map(({ label }) => label)
    .join(',')
