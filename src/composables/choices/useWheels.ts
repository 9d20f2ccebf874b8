import type { PickerOption } from 'vant'
import { computed, ref, shallowRef } from 'vue'

export interface Choice {
  value: string
  text: string
}
/** The choices below a path of values from the top; nothing when they could not be had. */
export type Below = (path: string[]) => Promise<Choice[] | undefined>

/** Stands on a wheel that could not be filled; a tap on it tries once more. */
export const again: PickerOption = { text: '重新加载', className: 'wheel-again' }

/**
 * Wheels side by side, each with what lies below the choice of the one before it. They turn by themselves to the
 * `kept` values where these are among the choices.
 */
export function useWheels(count: number, below: Below, kept: () => string[]) {
  const wheels = shallowRef<PickerOption[][]>([])
  const path = ref<string[]>([])

  const put = (level: number, choices: PickerOption[]) =>
    (wheels.value = Array.from({ length: count }, (_, i) => (i < level ? wheels.value[i]! : i > level ? [] : choices)))

  /** Fills the wheels from `level` on. An answer finds its place taken when a wheel before it was turned meanwhile. */
  async function fill(level = 0) {
    for (; level < count; level++) {
      const waiting = [{ text: '加载中', disabled: true }]
      put(level, waiting)
      const choices = await below(path.value.slice(0, level)).catch(() => undefined)
      if (wheels.value[level] !== waiting) return
      put(level, choices ?? [again])
      if (!choices?.length) return
      const { value } = choices.find(({ value }) => value === kept()[level]) ?? choices[0]!
      path.value = [...path.value.slice(0, level), value]
    }
  }

  function turn(level: number, values: string[]) {
    path.value = values
    return fill(level + 1)
  }

  /** What the wheels show, from the top; nothing while one of them is still to be filled. */
  const chosen = computed(() => {
    const ready = wheels.value.flat().every(({ value }) => value !== undefined)
    const shown = wheels.value.flatMap((choices, i) => choices.find(({ value }) => value === path.value[i]) ?? [])
    return ready && shown.length ? (shown as Choice[]) : undefined
  })

  return { wheels, path, chosen, fill, turn }
}
