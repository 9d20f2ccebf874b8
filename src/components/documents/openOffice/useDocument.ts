import { computed, ref, shallowRef, watch, type Component } from 'vue'
import { extensionOf, fileName, files } from '@/platform/files'
import { download } from '@/platform/network'
import { fetchLink } from '@/utils/links'
import { viewerOf } from './viewers'

const isStored = (url: string) => url.startsWith('_doc/')

/** Loads the open document and finds a viewer for it. */
export function useDocument() {
  const current = shallowRef({ url: '', title: '' })
  const heading = computed(() => (current.value.title || 'Office文档在线预览').slice(0, 12))
  const shown = ref(false)
  const state = ref<'loading' | 'ready' | 'failed' | 'unsupported'>('loading')
  /** From 0 to 1. */
  const progress = ref(0)
  const file = shallowRef<Blob>()
  const viewer = shallowRef<Component>()

  function openfile(url: string, title = '') {
    current.value = { url, title }
    shown.value = true
    void load()
  }

  let latest = new AbortController()
  async function load() {
    const { url, title } = current.value
    latest.abort()
    const { signal } = (latest = new AbortController())
    file.value = viewer.value = undefined
    state.value = 'loading'
    progress.value = 0
    try {
      const loaded = isStored(url)
        ? await files.read(url)
        : await download(fetchLink(url), { signal, onProgress: (part) => (progress.value = part) })
      const found = await viewerOf(extensionOf(url), extensionOf(title), loaded.type)
      if (signal.aborted) return
      file.value = loaded
      viewer.value = found
      if (!found) await openInOtherApp()
    } catch {
      if (!signal.aborted) state.value = 'failed'
    }
  }
  watch(shown, (shown) => shown || latest.abort())

  async function openInOtherApp() {
    const { url, title } = current.value
    try {
      const name = fileName(title || '文档', isStored(url) ? '' : extensionOf(url))
      // Earlier versions of the app stored documents under other names.
      const path = isStored(url) && url.endsWith(`/${name}`) ? url : `_doc/preview/${name}`
      if (path !== url) await files.write(path, file.value!)
      await files.open(path)
      shown.value = false
    } catch {
      state.value = 'unsupported'
    }
  }

  return { heading, shown, state, progress, file, viewer, openfile, load, openInOtherApp }
}
