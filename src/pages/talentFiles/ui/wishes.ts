import type { Option } from '@/components/forms/formRow'

/** Keys and names are kept as texts, joined by "," */
export const partsOf = (text?: string) => text?.split(',').filter(Boolean) ?? []

/**
 * The options of a wish: first what was chosen and is no longer offered, so that it can be seen and taken out.
 * Names are kept in the order of the list, keys in that of the taps.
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
