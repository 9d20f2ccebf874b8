import './styles/icons'
import type { Component } from 'vue'
import { $base } from './config/base'
import { pageTitles } from './pages'
import { offerRestart } from './platform/install'
import type { PageTable } from './platform/pages'

const files = import.meta.glob<{ default: Component }>(['./examples.vue', './pages/**/*.vue', '!./pages/**/ui/**'])

const chats = 'pages/TalentCenter/message/TIM/'
/** Missing pages of the chat show the list of conversations. */
const fileOf = (path: string) =>
  files[`./${path}.vue`] ??
  (path.startsWith(chats) ? files[`./${chats}TUI-Conversation/conversation/conversation.vue`] : undefined)

const titles = new Map<string, string>(Object.entries(pageTitles))

export const pageTable: PageTable = {
  title: (path) => (titles.has(path) ? titles.get(path) || $base.share.title : undefined),
  load: async (path) => (await fileOf(path)!().catch(offerRestart)).default,
}
