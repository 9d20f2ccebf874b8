import { globSync, readFileSync } from 'node:fs'
import { readFile, writeFile } from 'node:fs/promises'
import { join } from 'node:path'
import { promisify } from 'node:util'
import { brotliCompress, gzip } from 'node:zlib'
import type { AcceptedPlugin, AtRule } from 'postcss'
import type { IndexHtmlTransformContext, Plugin } from 'vite'
import type { CompilerOptions } from 'vue/compiler-sfc'
import { listPageQueries } from './pageQueries.ts'
import { warnOfSamples } from './settings.ts'

/** The screen is 750rpx wide: `24rpx` becomes `calc(24 * var(--rpx))`. */
export const rpx: AcceptedPlugin = {
  postcssPlugin: 'rpx',
  Declaration(declaration) {
    if (declaration.value.includes('rpx'))
      declaration.value = declaration.value.replace(/(?<![\w-])(-?[\d.]+)rpx/g, 'calc($1 * var(--rpx))')
  },
}

const tokens = new Set(readFileSync('src/styles/tokens.css', 'utf8').match(/--van-[\w-]+(?=:)/g))

/**
 * Lowers the specificity of Vant's classes to that of elements, so that the app's styles win in any order. Cascade layers
 * would do the same, but the oldest phones lack them. Also drops what the app's tokens replace, and the dark theme.
 */
export const lowerVantSpecificity: AcceptedPlugin = {
  postcssPlugin: 'lower-vant-specificity',
  Once(root) {
    if (!root.source?.input.file?.match(/\/node_modules\/vant\/|kitIcons/)) return
    root.walkRules((rule) => {
      if (rule.parent !== root && (rule.parent as AtRule).name.endsWith('keyframes')) return
      if (rule.selector === '.van-theme-dark') return void rule.remove()
      if (rule.selector.startsWith(':root'))
        rule.each((line) => void ('prop' in line && tokens.has(line.prop) && line.remove()))
      rule.selectors = rule.selectors.map((selector) => {
        const [, of = '', part = ''] = /^(.+?)(::?(?:before|after|-webkit-.+))?$/.exec(selector)!
        const specificity = of.match(/[.[]|:(?!not\()|(?<=^|[\s>])[a-z]/g)!.length
        return `:where(${of})${':not(x)'.repeat(specificity - 1)}${part}`
      })
    })
  },
}

const patches: [file: string, code: RegExp, replacement: string][] = [
  // For screen readers: tabs without a panel don't refer to one, and icons don't have their file names read out.
  ['/vant/es/tab/Tab.mjs', /"controls": id/, '"controls": slots.default && id'],
  // The tab key reaches all tabs: Vant has no arrow keys for the others.
  ['/vant/es/tab/TabTitle.mjs', /props\.isActive \? 0 : -1/, '0'],
  ['/vant/es/icon/Icon.mjs', /"class": bem\("image"\),(?=\s*"src")/, '$& "alt": "",'],
  // Changes nothing, but checks that the alias in vite.config.ts still replaces Vant's icon styles.
  ['/styles/kitIcons.css', /^/, ''],
  // Pages' styles have to follow the app's own, which are linked at the end of the body.
  ['vite/preload-helper.js', /document\.head\.append/, 'document.body.append'],
  // Older browsers download a module's file first: see `fetchFirst` in src/olderPhones.ts.
  [
    'vite/preload-helper.js',
    /if \(preloadedHrefs === /,
    'if (!isCss && window.fetchFirst) return fetchFirst(dep.href);$&',
  ],
]

/** Applies our patches to libraries. The build fails if a library has changed and a patch no longer applies. */
export function patched(): Plugin {
  const unused = new Set(patches)
  return {
    name: 'patched',
    apply: 'build',
    transform(code, id) {
      const found = patches.filter(([file, old]) => id.endsWith(file) && old.test(code))
      for (const patch of found) unused.delete(patch)
      if (found.length) return found.reduce((patched, [, old, replacement]) => patched.replace(old, replacement), code)
    },
    buildEnd(error) {
      const lost = Array.from(unused, ([file, old]) => `${file} has no ${old}`)
      if (!error && lost.length) this.error(`These patches no longer apply: ${lost.join(', ')}`)
    },
  }
}

/** Loads pictures lazily, unless the template sets `loading` itself. */
export const lazyPictures: NonNullable<CompilerOptions['nodeTransforms']>[number] = (node) => {
  if (!('tag' in node) || node.tag !== 'img' || node.props.some(({ name }) => name === 'loading')) return
  const { loc } = node
  // Ahead of `src`, because some browsers start to load as soon as they see it.
  node.props.unshift({ type: 6, name: 'loading', nameLoc: loc, loc, value: { type: 2, content: 'lazy', loc } })
}

/** Vant's popups pass their attributes on to an inner element: as one of them, a component's scope id reaches it too. */
export const scopedPopups: NonNullable<CompilerOptions['nodeTransforms']>[number] = (node, { scopeId }) => {
  if (!('tag' in node) || !/^van-pop(up|over)$/.test(node.tag) || !scopeId) return
  const { loc } = node
  node.props.push({ type: 6, name: scopeId, nameLoc: loc, loc, value: undefined })
}

/** Serves `/api` in development, as `npm start` does. */
export function localService(): Plugin {
  return {
    name: 'local-service',
    apply: 'serve',
    async configureServer(server) {
      if (process.env.VITEST) return
      // Imported at run time: bundled into the configuration, it would not find its areas.
      const { requestListener, serveSockets, hint } = await import(`${server.config.root}/service/backend.ts`)
      console.log(`\n  ${hint}`)
      if (server.httpServer) serveSockets(server.httpServer)
      server.middlewares.use((request, response, next) =>
        request.url?.startsWith('/api') ? void requestListener(request, response) : next(),
      )
    },
  }
}

/** Keeps the types of the pages' queries up to date for the editor. */
export const pageQueries: Plugin = {
  name: 'page-queries',
  apply: 'serve',
  watchChange: (file) => void (file.endsWith('.vue') && listPageQueries()),
}

type Bundle = NonNullable<IndexHtmlTransformContext['bundle']>

/** For each area, the files that its pages need beyond the app's first one, including the page table. */
function filesOfAreas(bundle: Bundle) {
  const files: string[] = []
  const indexOf = (file: string) => (files.includes(file) ? files.indexOf(file) : files.push(file) - 1)
  const all = (name: string): string[] => {
    const chunk = bundle[name]
    if (chunk?.type !== 'chunk' || chunk.isEntry) return []
    return [name, ...(chunk.viteMetadata?.importedCss ?? []), ...chunk.imports.flatMap(all)]
  }
  const chunks = Object.values(bundle).filter((file) => file.type === 'chunk' && !file.isEntry)
  const table = chunks.filter(({ name }) => name === 'pageFiles').flatMap(({ fileName }) => all(fileName))
  const areas = chunks.flatMap((chunk) =>
    chunk.type === 'chunk' && chunk.moduleIds.some((id) => id.includes(`/src/pages/${chunk.name}/`))
      ? [[chunk.name, [...new Set([...table, ...all(chunk.fileName)])].map(indexOf)]]
      : [],
  )
  return { files, areas }
}

/** Prefetches the files of an area without running them; at once for a first page other than home. */
const fetchArea = (bundle: Bundle) => {
  const { files, areas } = filesOfAreas(bundle)
  return `    <script>
      ;(function () {
        var files = ${JSON.stringify(files)}
        var areas = new Map(${JSON.stringify(areas)})
        // Older browsers never retry a module that failed to load, not even at a later tap.
        var script = window.Promise && Promise.withResolvers ? 'modulepreload' : 'preload'
        window.fetchArea = function (path) {
          var indexes = areas.get(path.split('/')[1])
          if (indexes)
            indexes.splice(0).forEach(function (i) {
              var link = document.createElement('link')
              var isStyle = /css$/.test(files[i])
              link.rel = isStyle ? 'preload' : script
              link.as = isStyle ? 'style' : 'script'
              link.crossOrigin = '' // as on the link that uses the file, or it is fetched twice
              link.href = '/' + files[i]
              document.head.appendChild(link)
            })
        }
        var first = location.hash.slice(2) || (seenGuide ? '' : 'pages/guidePage')
        if (first.indexOf('pages/home/home')) fetchArea(first)
      })()
    </script>
`
}

/** Puts home's first screen into index.html, where it is painted before the app and its styles have loaded. */
export const firstScreen: Plugin = {
  name: 'first-screen',
  transformIndexHtml: {
    order: 'post',
    handler(html, { bundle }) {
      const [link = ''] = html.match(/ *<link rel="stylesheet".*\n/) ?? []
      if (bundle && !link) throw new Error('No stylesheet link found in the built index.html')
      // Retries until the styles have loaded.
      const retry = 'onerror="var link = this; setTimeout(function () { link.replaceWith(link.cloneNode()) }, 2000)"'
      const styles = link.replace('<link', `<link ${retry}`)
      return html
        .replace(link, '')
        .replace('<!-- first-screen -->', readFileSync('src/pages/home/ui/firstScreen.html', 'utf8'))
        .replace('  </body>', () => `${bundle ? fetchArea(bundle) : ''}${styles}  </body>`)
    },
  },
}

/** Builds the polyfills for older phones as a file of its own and links it in index.html. */
export const olderPhones: Plugin = {
  name: 'older-phones',
  apply: 'build',
  buildStart() {
    this.emitFile({ type: 'chunk', id: 'src/olderPhones.ts' })
  },
  // Older iPhones can't parse a file with a lookbehind, and no polyfill helps.
  generateBundle(_, bundle) {
    for (const file of Object.values(bundle)) {
      const [lookbehind] = (file.type === 'chunk' && file.code.match(/.{0,40}\(\?<[=!].{0,40}/)) || []
      if (lookbehind)
        this.error(`${file.fileName} has a lookbehind, which iPhones before 16.4 can't parse: ${lookbehind}`)
    }
  },
  transformIndexHtml: {
    order: 'post',
    handler: (html, { bundle }) => {
      const file = Object.values(bundle!).find(({ name }) => name === 'olderPhones')!
      return html.replace('src/olderPhones.ts', file.fileName)
    },
  },
}

/** Warns about settings that are still samples. */
export const sampleWarning: Plugin = {
  name: 'sample-warning',
  apply: 'build',
  closeBundle: warnOfSamples,
}

const compressors = { br: promisify(brotliCompress), gz: promisify(gzip) }

/** Writes compressed copies of text files, for the server to send. */
export const compressed: Plugin = {
  name: 'compressed',
  apply: 'build',
  async writeBundle({ dir }) {
    const files = globSync('**/*.{html,css,js,mjs,svg}', { cwd: dir })
    await Promise.all(
      files.map(async (name) => {
        const file = join(dir!, name)
        const text = await readFile(file)
        for (const [ending, compress] of Object.entries(compressors))
          await writeFile(`${file}.${ending}`, await compress(text))
      }),
    )
  },
}
