import { mount } from '@vue/test-utils'
import { afterEach, beforeEach, expect, test, vi } from 'vitest'
import { h, nextTick, ref, watchEffect, type Component } from 'vue'
import * as pages from '.'
import { back, current, keepState, livingPages, onBack, onHandBack, type BackBy, type Person } from '.'
import { shownToast } from '../dialogs'
import pageStack from './pageStack.vue'

/** These pages are none of the app's. */
type Opens = (to: string, query?: object) => Promise<boolean>
const { open, replace, relaunch, switchTab } = pages as unknown as Record<
  'open' | 'replace' | 'relaunch' | 'switchTab',
  Opens
>
const startPages = (tabs: string[]) => pages.startPages({ home: pages.asAddress('home'), tabs, ...settings })

const plain: Component = { render: () => h('p') }
const asked: BackBy[] = []
let mayLeave = true
/** What the form on top shows: all that it was handed back. */
const shown = ref('')
const guarded: Component = {
  setup() {
    const text = keepState(ref(''))
    onHandBack<{ text: string }>((values) => (text.value += values.text))
    watchEffect(() => (shown.value = text.value))
    const secret = keepState(ref('246810'))
    onBack((by) => {
      asked.push(by)
      return mayLeave
    })
    return () => h('input', { type: 'password', value: secret.value })
  },
}
const files: Record<string, () => Promise<Component>> = {
  home: async () => plain,
  tab: async () => plain,
  page: async () => plain,
  form: async () => guarded,
  slow: () => new Promise((resolve) => setTimeout(resolve, 50, plain)),
  lost: async () => Promise.reject(new TypeError('Failed to fetch')),
}
const table = {
  title: (path: string) => (path in files ? `Page ${path}` : undefined),
  load: (path: string) => files[path]!(),
}

let person: Person | undefined
const forget = vi.fn<() => void>()
const settings = {
  ready: new Map<string, Component>(),
  table: async () => table,
  person: () => person,
  personal: ['text'],
  forget,
}

let stack: ReturnType<typeof mount>
beforeEach(async () => {
  await startPages(['home', 'tab'])
  await relaunch('home')
  stack = mount(pageStack)
})
afterEach(() => stack.unmount())

const paths = () => livingPages.value.map(({ path }) => path)

test.each([
  ['signs of addresses', { name: 'a&b=c%d#e?f+g h' }],
  ['a record', { item: JSON.stringify({ id: '1730000000000000001', 名: ['"', '/'] }) }],
])('a query comes as it was sent: %s', async (_, query) => {
  await open('page', query)
  expect(current()!.query).toEqual(query)
  await relaunch('home')
  history.replaceState(null, '', `#/page?${new URLSearchParams(query as Record<string, string>)}`)
  await startPages(['home'])
  expect(current()!.query).toEqual(query)
})

test('what the table does not hold, a tab page and a page that does not come leave the current page', async () => {
  await open('page?id=1')
  for (const path of ['nowhere', 'tab', 'lost']) expect([path, await open(path)]).toEqual([path, false])
  expect(await replace('nowhere')).toBe(false)
  expect(await switchTab('page')).toBe(false)
  expect(current()!.address).toBe('#/page?id=1')
  expect(shownToast.value?.text).toBe('网络不通，页面没有打开')
})

test('two taps open a page once; a path may stand open twice', async () => {
  await Promise.all([open('page', { id: 1 }), open('page', { id: 1 })])
  expect(paths()).toEqual(['home', 'page'])
  await open('page', { id: 1 })
  expect(paths()).toEqual(['home', 'page', 'page'])
})

test('tab pages live on until everything starts again', async () => {
  const home = current()
  await switchTab('tab')
  await open('page')
  await switchTab('home')
  expect(current()).toBe(home)
  expect(paths()).toEqual(['tab', 'home'])
  await relaunch('home')
  expect(paths()).toEqual(['home'])
  expect(current()).not.toBe(home)
})

test('a page can refuse to close', async () => {
  await open('form')
  await nextTick()
  mayLeave = false
  await back()
  expect(current()!.path).toBe('form')
  mayLeave = true
  await open('page')
  await back(2)
  expect(paths()).toEqual(['home'])
  expect(asked).toEqual(['page'])
})

function leaveApp() {
  const visibility = vi.spyOn(document, 'visibilityState', 'get').mockReturnValue('hidden')
  document.dispatchEvent(new Event('visibilitychange'))
  visibility.mockRestore()
}
/** The phone drops all pages. Only the one on top is created again. */
async function reload() {
  leaveApp()
  await startPages(['home', 'tab'])
  await nextTick()
}
const handBack = async (text: string, count?: number) => {
  current()!.handBack({ text })
  await back(count)
  await nextTick()
}
test('what a page hands back reaches the one that opened it, and stays there, also after reloads', async () => {
  await open('form')
  await nextTick()
  await open('page')
  await handBack('甲')
  expect(shown.value).toBe('甲')

  await open('page')
  await reload()
  const { handBack: answerLate } = current()!
  await handBack('乙')
  expect(shown.value).toBe('甲乙')
  answerLate({ text: '丙' })
  await reload()
  expect(shown.value).toBe('甲乙丙')

  await open('page')
  await open('page', { id: 2 })
  await reload()
  await handBack('丁')
  await reload()
  await back()
  await nextTick()
  expect(shown.value, 'a value for the page between is not for the form').toBe('甲乙丙')

  await open('form', { id: 2 })
  await nextTick()
  expect(shown.value, 'the same page, opened again, is another one').toBe('')
  await handBack('戊', 2)
  await open('form')
  await nextTick()
  expect(shown.value).toBe('')
})

test('what stands in a field for a password is never kept', async () => {
  await open('form')
  await nextTick()
  await open('page')
  await handBack('甲')
  leaveApp()
  expect(history.state.contents).toContain('甲')
  expect(history.state.contents).not.toContain('246810')
})

test('without a line the way back is tried again, and what was handed back arrives', async () => {
  await open('form')
  await open('page')
  await reload()
  files.form = files.lost!
  await handBack('甲')
  expect(current()!.address).toBe('#/page')
  expect(location.hash).toBe('#/page')
  files.form = async () => guarded
  await back()
  await nextTick()
  expect(shown.value).toBe('甲')
})

test('a late page change is left out if its page is covered or closed, also by one that is still loading', async () => {
  await open('page')
  const page = current()!
  const late = page.later(20, () => open('form'))
  await open('slow')
  await late
  expect(paths()).toEqual(['home', 'page', 'slow'])
  await back()
  await page.later(0, () => open('form'))
  expect(current()!.path).toBe('form')
})

test('the longest road lets go of its oldest pages, never of its root', async () => {
  for (let id = 0; id < 40; id++) await open('page', { id })
  expect(livingPages.value).toHaveLength(30)
  expect([paths()[0], livingPages.value[1]!.query.id, current()!.query.id]).toEqual(['home', '11', '39'])
})

test.each([
  ['a visitor who signs in', undefined, { id: '1' }, true],
  ['the same person, signed in again', { id: '1' }, { id: '1' }, true],
  ['another person', { id: '1' }, { id: '2' }, false],
  ['a visitor, after somebody', { id: '1' }, undefined, false],
  ['somebody whom the service has not named yet', { id: '1' }, {}, false],
])('%s finds the page below as it was: %s -> %s %s', async (_, before, after, kept) => {
  person = before
  await open('form', { id: 7, text: '会看图', data: '{"phone":"139"}' })
  await nextTick()
  const { restarts } = current()!
  await open('form')
  current()!.handBack({ text: '甲' })
  person = after
  await back()
  expect(restarts.value).toBe(kept ? 0 : 1)
  expect(Object.keys(current()!.query)).toEqual(kept ? ['id', 'text', 'data'] : ['id'])
  await reload()
  expect(shown.value).toBe(kept ? '甲' : '')
  person = undefined
})

test('what pages left for each other goes with its person, whichever page is next', async () => {
  person = { id: '1' }
  await open('page')
  forget.mockClear()
  person = undefined
  await open('form')
  expect(forget).toHaveBeenCalledOnce()
  person = { id: '2' }
  await back()
  expect(forget, 'what a visitor left is for who signs in').toHaveBeenCalledOnce()
  person = undefined
})
