import 'virtual:uno.css'
import { Locale } from 'vant'
import { createApp } from 'vue'
import App from './App.vue'
import { $base, networkTimeout } from './config/base'
import { runNewPages } from './platform/install'
import { setTimeouts } from './platform/network'
import { openShell } from './platform/shell'
import { openStorage } from './platform/storage'
import { secretKeys } from './utils/authStorage'

// Vant's keyboards and pickers only support touch events.
if (!('ontouchstart' in window)) void import('@vant/touch-emulator')

setTimeouts(networkTimeout)
void openShell()
// Uses the same text as the app's dialogs.
Locale.add({ 'zh-CN': { confirm: '确定' } })
// Hides the browser's icon for broken pictures.
addEventListener('error', ({ target }) => target instanceof HTMLImageElement && target.classList.add('missing'), true)

// Autofill enters phone numbers such as "+86 139 1234 5678".
addEventListener(
  'input',
  ({ target }) => {
    if (target instanceof HTMLInputElement && target.type === 'tel' && /\s|^\+86/.test(target.value))
      target.value = target.value.replace(/\s|^\+86/g, '')
  },
  true,
)

/** Not a top-level await: modules that phones import here depend on this one, which would be a deadlock. */
async function start() {
  await openStorage(secretKeys)
  if (!(await runNewPages($base.baseVersion))) createApp(App).mount('#app')
}
void start()
