import type { Component } from 'vue'
import { pageTitles } from './pages'
import type { PageTable } from './platform/pages'

const files = import.meta.glob<{ default: Component }>(['./pages/**/*.vue', '!./pages/**/ui/**'])
if (!import.meta.env.VITE_PHONE) Object.assign(files, import.meta.glob('./examples.vue'))

const fileOf = (path: string) => `./${path}.vue`

export const pageTable: PageTable = {
  has: (path) => path in pageTitles || fileOf(path) in files,
  load: async (path) => (await (files[fileOf(path)] ?? (() => import('./components/states/pageToCome.vue')))()).default,
}
