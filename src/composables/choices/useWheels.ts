import type { PickerOption } from 'vant'
import { computed, ref, shallowRef } from 'vue'

export interface Choice {
  value: string
  text: string
}
/** Loads the options below the selected values; undefined when that fails. */
export type Below = (path: string[]) => Promise<Choice[] | undefined>

/** The only option of a wheel that failed to load; a tap retries. */
export const again: PickerOption = { text: '重新加载', className: 'wheel-again' }

/**
 * Picker wheels where each one depends on the selection in the one before, like province, city and district. `preselected`
 * values are selected if they are among the options.
 */
export function useWheels(count: number, below: Below, preselected: () => string[]) {
  const wheels = shallowRef<PickerOption[][]>([])
  const path = ref<string[]>([])

  const put = (level: number, choices: PickerOption[]) =>
    (wheels.value = Array.from({ length: count }, (_, i) => (i < level ? wheels.value[i]! : i > level ? [] : choices)))

  /** Loads the wheels from `level` on. */
  async function fill(level = 0) {
    for (; level < count; level++) {
      const waiting = [{ text: '加载中', disabled: true }]
      put(level, waiting)
      const choices = await below(path.value.slice(0, level)).catch(() => undefined)
      // The user has turned an earlier wheel meanwhile.
      if (wheels.value[level] !== waiting) return
      put(level, choices ?? [again])
      if (!choices?.length) return
      const { value } = choices.find(({ value }) => value === preselected()[level]) ?? choices[0]!
      path.value = [...path.value.slice(0, level), value]
    }
  }

  function turn(level: number, values: string[]) {
    path.value = values
    return fill(level + 1)
  }

  /** The selected options; undefined while a wheel is loading. */
  const chosen = computed(() => {
    const ready = wheels.value.flat().every(({ value }) => value !== undefined)
    const shown = wheels.value.flatMap((choices, i) => choices.find(({ value }) => value === path.value[i]) ?? [])
    return ready && shown.length ? (shown as Choice[]) : undefined
  })

  return { wheels, path, chosen, fill, turn }
}
