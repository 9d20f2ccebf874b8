import type { Component } from 'vue'
import { pageTitles } from './pages'
import type { PageTable } from './platform/pages'

const files = import.meta.glob<{ default: Component }>(['./pages/**/*.vue', '!./pages/**/ui/**'])

export const pageTable: PageTable = {
  has: (path) => path in pageTitles,
  load: async (path) => (await (files[`./${path}.vue`] ?? (() => import('./components/pageToCome.vue')))()).default,
}
