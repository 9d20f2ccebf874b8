import { expect, test } from 'vitest'
import type { DictTreeVO } from '@/api/types'
import { entriesBelow } from './dictionaries'
import { again, useWheels, type Choice } from './useWheels'

const choices = (...values: string[]): Choice[] => values.map((value) => ({ value, text: `region ${value}` }))
const tree: Record<string, Choice[]> = {
  '': choices('1', '2', '3'),
  1: choices('11', '12'),
  2: choices('21', '22'),
  21: choices('211'),
}
const below = async (path: string[]) => tree[path.at(-1) ?? ''] ?? []

test.each([
  ['the first of each', '', ['1', '11']],
  ['what was chosen before', '2,21,211', ['2', '21', '211']],
  ['as much of it as there still is', '2,29', ['2', '21', '211']],
  ['a choice with nothing below it', '3', ['3']],
])('the wheels open at %s', async (_, kept, shown) => {
  const { chosen, fill } = useWheels(3, below, () => kept.split(','))
  await fill()
  expect(chosen.value?.map(({ value }) => value)).toEqual(shown)
})

test('ignores options for a previous selection; nothing is selected while a wheel loads', async () => {
  const answers: Record<string, () => void> = {}
  const late = (path: string[]) =>
    new Promise<Choice[]>((resolve) => (answers[path.join()] = async () => resolve(await below(path))))
  const { chosen, fill, turn } = useWheels(
    2,
    (path) => (path.length ? late(path) : below(path)),
    () => [],
  )
  void fill()
  await expect.poll(() => answers).toHaveProperty('1')
  const turned = turn(0, ['2', '11'])
  answers[1]!()
  await new Promise((resolve) => setTimeout(resolve))
  expect(chosen.value).toBeUndefined()
  answers[2]!()
  await turned
  expect(chosen.value).toEqual([...choices('2'), ...choices('21')])
})

test('a wheel that failed to load offers a retry, and nothing is selected', async () => {
  let lost = true
  const { wheels, chosen, fill } = useWheels(
    2,
    async (path) => {
      if (path.length && lost) throw new Error('lost')
      return below(path)
    },
    () => ['2'],
  )
  await fill()
  expect(wheels.value[1]).toEqual([again])
  expect(chosen.value).toBeUndefined()
  lost = false
  await fill(1)
  expect(chosen.value).toEqual([...choices('2'), ...choices('21')])
})

const entry = (dictKey: string, children: DictTreeVO[] = []) => ({ dictKey, dictValue: `entry ${dictKey}`, children })
test.each([
  [[], true, ['', 'a', 'b']],
  [[''], true, ['']],
  [['a'], true, ['a1', 'a2']],
  [['b'], true, ['b']],
  [[], false, ['a', 'b']],
  [['a'], false, ['a1', 'a2']],
])('entries below %j, with "不限" %s', async (path, withNoLimit, keys) => {
  const shown = await entriesBelow(path, [entry('a', [entry('a1'), entry('a2')]), entry('b')], withNoLimit)
  expect(shown?.map(({ value }) => value)).toEqual(keys)
})
