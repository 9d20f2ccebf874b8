import { globSync, readFileSync } from 'node:fs'
import { readFile, writeFile } from 'node:fs/promises'
import { join } from 'node:path'
import { promisify } from 'node:util'
import { brotliCompress, gzip } from 'node:zlib'
import type { AcceptedPlugin, AtRule } from 'postcss'
import type { IndexHtmlTransformContext, Plugin } from 'vite'
import type { CompilerOptions } from 'vue/compiler-sfc'
import { tellSamples } from './settings.ts'

/** 750rpx are the width of the screen: `24rpx` becomes `calc(24 * var(--rpx))`. */
export const rpx: AcceptedPlugin = {
  postcssPlugin: 'rpx',
  Declaration(declaration) {
    if (declaration.value.includes('rpx'))
      declaration.value = declaration.value.replace(/(?<![\w-])(-?[\d.]+)rpx/g, 'calc($1 * var(--rpx))')
  },
}

const tokens = new Set(readFileSync('src/styles/tokens.css', 'utf8').match(/--van-[\w-]+(?=:)/g))

/**
 * Whatever the app says of a control wins over the kit, whose classes weigh no more than elements, whichever comes first.
 * What the app's own tokens say anew is left out, and so are the kit's dark colours.
 */
export const lightKit: AcceptedPlugin = {
  postcssPlugin: 'light-kit',
  Once(root) {
    if (!root.source?.input.file?.match(/\/node_modules\/vant\/|kitIcons/)) return
    root.walkRules((rule) => {
      if (rule.parent !== root && (rule.parent as AtRule).name.endsWith('keyframes')) return
      if (rule.selector === '.van-theme-dark') return void rule.remove()
      if (rule.selector.startsWith(':root'))
        rule.each((line) => void ('prop' in line && tokens.has(line.prop) && line.remove()))
      rule.selectors = rule.selectors.map((selector) => {
        const [, of = '', part = ''] = /^(.+?)(::?(?:before|after|-webkit-.+))?$/.exec(selector)!
        const weight = of.match(/[.[]|:(?!not\()|(?<=^|[\s>])[a-z]/g)!.length
        return `:where(${of})${':not(x)'.repeat(weight - 1)}${part}`
      })
    })
  },
}

const patches: [file: string, place: RegExp, own: string][] = [
  // Readers of screens are not led to panels that a strip of tabs lacks, nor told the names of the kit's picture files.
  ['/vant/es/tab/Tab.mjs', /"controls": id/, '"controls": slots.default && id'],
  ['/vant/es/icon/Icon.mjs', /"class": bem\("image"\),(?=\s*"src")/, '$& "alt": "",'],
  // Comes by its alias in the place of the kit's own.
  ['/styles/kitIcons.css', /^/, ''],
  // The app's own styles come first, as they do while one develops.
  ['vite/preload-helper.js', /document\.head\.append/, 'document.body.append'],
  // Older browsers have a file before they ask for it as a module.
  [
    'vite/preload-helper.js',
    /if \(preloadedHrefs === /,
    'if (!isCss && window.fetchFirst) return fetchFirst(dep.href);$&',
  ],
]

/** Other people's code with our changes. A build in which one of them finds its place no more ends there. */
export function patched(): Plugin {
  const open = new Set(patches)
  return {
    name: 'patched',
    apply: 'build',
    transform(code, id) {
      const found = patches.filter(([file, place]) => id.endsWith(file) && place.test(code))
      for (const patch of found) open.delete(patch)
      if (found.length) return found.reduce((patched, [, place, own]) => patched.replace(place, own), code)
    },
    buildEnd(error) {
      const lost = Array.from(open, ([file, place]) => `${file} with ${place}`)
      if (!error && lost.length) this.error(`Changed by others, so that our own change is lost: ${lost.join(', ')}`)
    },
  }
}

/** A picture is asked for when it comes near the view, unless its template says otherwise. */
export const lazyPictures: NonNullable<CompilerOptions['nodeTransforms']>[number] = (node) => {
  if (!('tag' in node) || node.tag !== 'img' || node.props.some(({ name }) => name === 'loading')) return
  const { loc } = node
  // Before `src`, at which some browsers begin to load.
  node.props.unshift({ type: 6, name: 'loading', nameLoc: loc, loc, value: { type: 2, content: 'lazy', loc } })
}

/** The kit's sheets hand what they are given on to a box inside them: so does the mark of the styles' own component. */
export const ownSheets: NonNullable<CompilerOptions['nodeTransforms']>[number] = (node, { scopeId }) => {
  if (!('tag' in node) || !/^van-pop(up|over)$/.test(node.tag) || !scopeId) return
  const { loc } = node
  node.props.push({ type: 6, name: scopeId, nameLoc: loc, loc, value: undefined })
}

/** `vite dev` answers the service's paths itself, as `npm start` does. */
export function localService(): Plugin {
  return {
    name: 'local-service',
    apply: 'serve',
    async configureServer(server) {
      if (process.env.VITEST) return
      // Named at run time: bundled with this configuration it would not find its areas.
      const { requestListener, serveSockets, hint } = await import(`${server.config.root}/service/backend.ts`)
      console.log(`\n  ${hint}`)
      if (server.httpServer) serveSockets(server.httpServer)
      server.middlewares.use((request, response, next) =>
        request.url?.startsWith('/api') ? void requestListener(request, response) : next(),
      )
    },
  }
}

type Bundle = NonNullable<IndexHtmlTransformContext['bundle']>

/** By area, what its pages need beside the app's own file; and the table that leads to them. */
function filesOfAreas(bundle: Bundle) {
  const files: string[] = []
  const place = (file: string) => (files.includes(file) ? files.indexOf(file) : files.push(file) - 1)
  const all = (name: string): string[] => {
    const chunk = bundle[name]
    if (chunk?.type !== 'chunk' || chunk.isEntry) return []
    return [name, ...(chunk.viteMetadata?.importedCss ?? []), ...chunk.imports.flatMap(all)]
  }
  const chunks = Object.values(bundle).filter((file) => file.type === 'chunk' && !file.isEntry)
  const table = chunks.filter(({ name }) => name === 'pageFiles').flatMap(({ fileName }) => all(fileName))
  const areas = chunks.flatMap((chunk) =>
    chunk.type === 'chunk' && chunk.moduleIds.some((id) => id.includes(`/src/pages/${chunk.name}/`))
      ? [[chunk.name, [...new Set([...table, ...all(chunk.fileName)])].map(place)]]
      : [],
  )
  return { files, areas: Object.fromEntries(areas) }
}

/** The files of an area come without being run. Those of a first page other than home are on their way at once. */
const fetchArea = (bundle: Bundle) => {
  const { files, areas } = filesOfAreas(bundle)
  return `    <script>
      ;(function () {
        var files = ${JSON.stringify(files)}
        var areas = ${JSON.stringify(areas)}
        // A module that is lost on its way stays lost to older browsers, even to a later tap.
        var script = window.Promise && Promise.withResolvers ? 'modulepreload' : 'preload'
        window.fetchArea = function (path) {
          var places = areas[path.split('/')[1]]
          if (places)
            places.splice(0).forEach(function (place) {
              var link = document.createElement('link')
              var isStyle = /css$/.test(files[place])
              link.rel = isStyle ? 'preload' : script
              link.as = isStyle ? 'style' : 'script'
              link.crossOrigin = '' // as on the link that uses it, or it is fetched again
              link.href = '/' + files[place]
              document.head.appendChild(link)
            })
        }
        var first = location.hash.slice(2) || (localStorage.launchFlag ? '' : 'pages/guidePage')
        if (first.indexOf('pages/home/home')) fetchArea(first)
      })()
    </script>
`
}

/** Home's first screen stands in index.html as the home page shows it, and is painted before the app's styles come. */
export const firstScreen: Plugin = {
  name: 'first-screen',
  transformIndexHtml: {
    order: 'post',
    handler(html, { bundle }) {
      const [link = ''] = html.match(/ *<link rel="stylesheet".*\n/) ?? []
      if (bundle && !link) throw new Error('The build links its styles in another way than it did')
      // Styles that were lost on their way are asked for until they come.
      const again = 'onerror="var link = this; setTimeout(function () { link.replaceWith(link.cloneNode()) }, 2000)"'
      const styles = link.replace('<link', `<link ${again}`)
      return html
        .replace(link, '')
        .replace('<!-- first-screen -->', readFileSync('src/pages/home/ui/firstScreen.html', 'utf8'))
        .replace('  </body>', () => `${bundle ? fetchArea(bundle) : ''}${styles}  </body>`)
    },
  },
}

/** What older phones lack lies in a file of its own, which index.html names. */
export const olderPhones: Plugin = {
  name: 'older-phones',
  apply: 'build',
  buildStart() {
    this.emitFile({ type: 'chunk', id: 'src/olderPhones.ts' })
  },
  // A file with one is not read at all, and nothing can bring it.
  generateBundle(_, bundle) {
    for (const file of Object.values(bundle)) {
      const [lookBehind] = (file.type === 'chunk' && file.code.match(/.{0,40}\(\?<[=!].{0,40}/)) || []
      if (lookBehind) this.error(`${file.fileName} looks behind, which iPhones before 16.4 can't: ${lookBehind}`)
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

/** A build for a real service says what it still lacks; one for phones has more to say before that. */
export const named: Plugin = {
  name: 'named',
  apply: 'build',
  closeBundle: () => void (process.env.VITE_PHONE || tellSamples()),
}

const packers = { br: promisify(brotliCompress), gz: promisify(gzip) }

/** Whatever is text lies packed beside the plain file, and travels so. */
export const packed: Plugin = {
  name: 'packed',
  apply: 'build',
  async writeBundle({ dir }) {
    // What is installed with the app travels no more.
    if (process.env.VITE_PHONE) return
    const files = globSync('**/*.{html,css,js,mjs,svg}', { cwd: dir })
    await Promise.all(
      files.map(async (name) => {
        const file = join(dir!, name)
        const text = await readFile(file)
        for (const [ending, pack] of Object.entries(packers)) await writeFile(`${file}.${ending}`, await pack(text))
      }),
    )
  },
}
