import { computed, ref, shallowRef, watch, type Component } from 'vue'
import { extensionOf, fileName, files } from '@/platform/files'
import { download } from '@/platform/network'
import { fetchLink } from '@/utils/links'
import { viewerOf } from './viewers'

const isStored = (url: string) => url.startsWith('_doc/')

/** The one document that is open, from its address to what shows it. */
export function useDocument() {
  const asked = shallowRef({ url: '', title: '' })
  const heading = computed(() => (asked.value.title || 'Office文档在线预览').slice(0, 12))
  const shown = ref(false)
  /** 'odd': it is here, but the app can't show it. */
  const state = ref<'loading' | 'ready' | 'lost' | 'odd'>('loading')
  /** From 0 to 1. */
  const progress = ref(0)
  const file = shallowRef<Blob>()
  const viewer = shallowRef<Component>()

  function openfile(url: string, title = '') {
    asked.value = { url, title }
    shown.value = true
    void load()
  }

  let latest = new AbortController()
  async function load() {
    const { url, title } = asked.value
    latest.abort()
    const { signal } = (latest = new AbortController())
    file.value = viewer.value = undefined
    state.value = 'loading'
    progress.value = 0
    try {
      const came = isStored(url)
        ? await files.read(url)
        : await download(fetchLink(url), { signal, onProgress: (part) => (progress.value = part) })
      const found = await viewerOf(extensionOf(url), extensionOf(title), came.type)
      if (signal.aborted) return
      file.value = came
      viewer.value = found
      if (!found) await openElsewhere()
    } catch {
      if (!signal.aborted) state.value = 'lost'
    }
  }
  watch(shown, (shown) => shown || latest.abort())

  /** With the phone's application for it. */
  async function openElsewhere() {
    const { url, title } = asked.value
    try {
      const extension = extensionOf(url) || extensionOf(title)
      const path = isStored(url) ? url : `_doc/preview/${fileName(title || '文档', extension)}`
      if (path !== url) await files.write(path, file.value!)
      await files.open(path)
      shown.value = false
    } catch {
      state.value = 'odd'
    }
  }

  return { heading, shown, state, progress, file, viewer, openfile, load, openElsewhere }
}
