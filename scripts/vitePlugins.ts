import { readFileSync } from 'node:fs'
import type { AcceptedPlugin } from 'postcss'
import type { Plugin } from 'vite'

/** 750rpx are the width of the screen: `24rpx` becomes `calc(24 * var(--rpx))`. */
export const rpx: AcceptedPlugin = {
  postcssPlugin: 'rpx',
  Declaration(declaration) {
    if (declaration.value.includes('rpx'))
      declaration.value = declaration.value.replace(/(?<![\w-])(-?[\d.]+)rpx/g, 'calc($1 * var(--rpx))')
  },
}

/** `vite dev` answers the service's paths itself, from the stand-in service's own code. */
export function localService(): Plugin {
  return {
    name: 'local-service',
    apply: 'serve',
    async configureServer(server) {
      if (process.env.VITEST) return
      // Named at run time: bundled with this configuration it would not find its areas.
      const { requestListener, serveSockets } = await import(`${server.config.root}/service/server.ts`)
      if (server.httpServer) serveSockets(server.httpServer)
      server.middlewares.use((request, response, next) =>
        request.url?.startsWith('/api') ? void requestListener(request, response) : next(),
      )
    },
  }
}

/** Writes home's head into index.html from the file that the home page shows. */
export const homeHead: Plugin = {
  name: 'home-head',
  transformIndexHtml: (html) =>
    html.replace('<!-- home-head -->', readFileSync('src/pages/home/ui/homeHead.html', 'utf8')),
}
