import { spawn } from 'node:child_process'
import { createServer, type AddressInfo } from 'node:net'

/** Milliseconds that a step may take. */
export const timeLimit = 7000

const freePort = () =>
  new Promise<number>((resolve) => {
    const server = createServer().listen(0, () => {
      const { port } = server.address() as AddressInfo
      server.close(() => resolve(port))
    })
  })

/** Retries an action until it succeeds. */
export async function retry<T>(action: () => Promise<T>, ms = timeLimit): Promise<T> {
  const end = Date.now() + ms
  while (true)
    try {
      return await action()
    } catch (error) {
      if (Date.now() > end) throw error
      await new Promise((resolve) => setTimeout(resolve, 50))
    }
}

/** Starts the engine with one window, controlled by WebDriver. */
export async function openEngine() {
  const port = await freePort()
  const driver = spawn('WPEWebDriver', [`--port=${port}`], { stdio: 'ignore' })
  const call = async (path: string, body?: object, method = body ? 'POST' : 'GET') => {
    const answer = await fetch(`http://127.0.0.1:${port}/session${path}`, {
      method,
      body: body && JSON.stringify(body),
    })
    const { value } = await answer.json()
    if (value?.error) throw new Error(`${value.error}: ${value.message}`)
    return value
  }
  const options = { binary: '/usr/bin/cog', args: ['--automation', '--platform=headless'] }
  const wanted = { capabilities: { alwaysMatch: { 'wpe:browserOptions': options } } }
  const { sessionId } = await retry(() => call('', wanted))
  return {
    call: (path: string, body?: object) => call(`/${sessionId}/${path}`, body),
    async close() {
      await call(`/${sessionId}`, undefined, 'DELETE').catch(() => {})
      driver.kill()
    },
  }
}
