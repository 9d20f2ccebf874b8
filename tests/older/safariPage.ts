import type { BrowserContext, Page as WholePage } from '@playwright/test'
import type { EventEmitter } from 'node:events'
import { writeFileSync } from 'node:fs'
import { createRequire } from 'node:module'
import { resolve } from 'node:path'
import { openEngine, retry, timeLimit } from './webDriver'

const parts = createRequire(resolve('node_modules/.older/node_modules/playwright-core/lib/index.js'))
const { Locator } = parts('./client/locator.js')
const { serializeArgument } = parts('./client/jsHandle.js')
const { source } = parts('./generated/injectedScriptSource.js')

type Script = (...args: never[]) => unknown

/** Injected into each document: Playwright's selectors, a record of errors, and a replacement for the file chooser. */
const kit = `
  const module = {}
  ${source}
  const errors = []
  addEventListener('error', ({ error }) => error && errors.push(String(error.stack)))
  addEventListener('unhandledrejection', ({ reason }) => errors.push(String(reason?.stack ?? reason)))
  window.tools = {
    errors,
    injected: new (module.exports.InjectedScript())(window, false, 'javascript', 'data-testid', 1, 'webkit', []),
    find(selector) {
      const all = (selector) => tools.injected.querySelectorAll(tools.injected.parseSelector(selector), document)
      const obstacle = tools.obstacles.find((selector) => all(selector).length)
      if (obstacle) throw new Error(obstacle + ' has to go first')
      return all(selector)
    },
  }
  HTMLInputElement.prototype.click = function () {
    if (this.type === 'file') tools.chooser = this
    else HTMLElement.prototype.click.call(this)
  }`

declare const tools: {
  injected: {
    expect(found: Element | undefined, wanted: object, all: Element[]): Promise<object>
    checkElementStates(place: Element, states: string[]): Promise<object | undefined>
  }
  find(selector: string): Element[]
  chooser?: HTMLInputElement
}

export async function openPage(context: BrowserContext) {
  const { baseURL } = (context as never as { _options: { baseURL: string } })._options
  const engine = await openEngine()
  const initScripts: [script: Script, arg: unknown][] = []
  /** Selectors. Nothing is looked for while one of them matches. */
  const obstacles: string[] = []
  const events = context as never as EventEmitter
  let isBlank = true

  /** Runs a script in the page. A returned element can be clicked. */
  async function run(script: Script | string, ...args: unknown[]): Promise<never> {
    const call = `const done = [...arguments].pop()
      if (!window.tools) { ${kit} }
      tools.obstacles = ${JSON.stringify(obstacles)}
      Promise.resolve().then(() => (${script})(...[...arguments].slice(0, -1))).then(
        (value) => done({ value, errors: tools.errors.splice(0) }),
        (error) => done({ failure: String(error), errors: tools.errors.splice(0) }))`
    const { value, failure, errors } = await engine.call('execute/async', { script: call, args })
    for (const error of errors) events.emit('pageerror', new Error(error))
    if (failure) throw new Error(failure)
    return value as never
  }
  const ready = (selector: string) =>
    run(async (selector: string) => {
      const all = tools.find(selector)
      if (all.length !== 1) throw new Error(`${all.length} × ${selector}`)
      const odd = await tools.injected.checkElementStates(all[0]!, ['visible', 'enabled', 'stable'])
      if (odd) throw new Error(`${selector}: ${JSON.stringify(odd)}`)
      all[0]!.scrollIntoView({ block: 'center' })
      return all[0]
    }, selector)
  /** The app drops a click on what nobody can have seen yet. Call it last: what is to be clicked may just have come. */
  const seen = () =>
    run(() => {
      const isUnseen = ({ animationName, id }: CSSAnimation) => [animationName, id].includes('unseen')
      if ((document.getAnimations() as CSSAnimation[]).some(isUnseen)) throw new Error('The page is too new to click')
    })
  const click = (selector: string) =>
    retry(async () => {
      const [id] = Object.values(await ready(selector))
      await seen()
      await engine.call(`element/${id}/click`, {})
    })

  const frame = {
    page: () => page,
    click,
    dblclick: async (selector: string) => {
      await click(selector)
      await click(selector).catch(() => {}) // the first click may have removed it
    },
    isVisible: (selector: string) =>
      ready(selector).then(
        () => true,
        () => false,
      ),
    tap: (selector: string) =>
      retry(async () =>
        run(
          (place: HTMLElement) => {
            const { x, y, width, height } = place.getBoundingClientRect()
            const touches = [{ target: place, clientX: x + width / 2, clientY: y + height / 2 }]
            const tell = (event: string) =>
              place.dispatchEvent(Object.assign(new Event(event, { bubbles: true, cancelable: true }), { touches }))
            tell('touchstart')
            if (tell('touchend')) place.click()
          },
          await ready(selector),
        ),
      ),
    fill: (selector: string, text: string) =>
      retry(async () =>
        run(
          (field: HTMLInputElement, text: string) => {
            field.focus()
            Object.getOwnPropertyDescriptor(Object.getPrototypeOf(field), 'value')!.set!.call(field, text)
            field.dispatchEvent(new Event('input', { bubbles: true }))
          },
          await ready(selector),
          text,
        ),
      ),
    _channel: {
      /** Retries until the expectation holds. */
      async expect({
        selector,
        timeout = timeLimit,
        ...wanted
      }: {
        selector: string
        timeout?: number
        isNot: boolean
      }) {
        const end = Date.now() + timeout
        while (true) {
          const { matches, received } = await run(
            (selector: string, wanted: object) => {
              const all = tools.find(selector)
              return tools.injected.expect(all[0], wanted, all)
            },
            selector,
            wanted,
          ).catch((error) => ({ matches: wanted.isNot, received: String(error) }))
          const timedOut = Date.now() > end
          if (matches !== wanted.isNot || timedOut)
            return { matches, timedOut, log: [String(received)], received: serializeArgument(received).value }
          await new Promise((resolve) => setTimeout(resolve, 100))
        }
      },
    },
  }
  Locator.prototype.evaluate = function (script: Script, arg: unknown) {
    return retry(() => run(`(selector, arg) => (${script})(tools.find(selector)[0], arg)`, this._selector, arg))
  }

  class Page {
    context = () => context
    locator = (selector: string, options?: object) => new Locator(frame, selector, options)
    on = (event: string, listener: (told: never) => void) => void events.on(event, listener as never)
    addInitScript = async (script: Script, arg: unknown) => void initScripts.push([script, arg])
    addLocatorHandler = async ({ _selector }: { _selector: string }) => void obstacles.push(_selector)
    evaluate = (script: Script, arg: unknown) => run(script, arg)
    reload = () => engine.call('refresh', {})
    screenshot = async ({ path }: { path: string }) =>
      writeFileSync(path, Buffer.from(await engine.call('screenshot'), 'base64'))
    goBack = () => engine.call('back', {})
    async goto(address: string) {
      // Init scripts fill the storage, which needs an open document of the same origin.
      if (isBlank) await engine.call('url', { url: `${baseURL}/api/` })
      isBlank = false
      for (const [script, arg] of initScripts.splice(0)) await run(script, arg)
      await engine.call('url', { url: new URL(address, baseURL).href })
    }
    async waitForEvent(event: 'filechooser') {
      await retry(() => run(`() => { if (!tools.chooser) throw new Error('no ${event}') }`))
      return {
        setFiles: (files: { name: string; mimeType: string; buffer: Buffer }[]) =>
          run(
            async (files: { name: string; type: string; data: string }[]) => {
              const chosen = new DataTransfer()
              for (const { name, type, data } of files)
                chosen.items.add(new File([await (await fetch(data)).blob()], name, { type }))
              const { chooser } = tools
              delete tools.chooser
              chooser!.files = chosen.files
              chooser!.dispatchEvent(new Event('change'))
            },
            files.map(({ name, mimeType, buffer }) => ({
              name,
              type: mimeType,
              data: `data:${mimeType};base64,${buffer.toString('base64')}`,
            })),
          ),
      }
    }
  }
  for (const name of Object.getOwnPropertyNames(Locator.prototype).filter((name) => name.startsWith('getBy')))
    Object.assign(Page.prototype, {
      [name](this: Page, ...args: unknown[]) {
        return this.locator(':root')[name](...args)
      },
    })
  const page = new Page()
  return { page: page as never as WholePage, close: engine.close }
}
