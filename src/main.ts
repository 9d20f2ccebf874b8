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

// The kit's keypads and wheels know fingers alone.
if (!('ontouchstart' in window)) void import('@vant/touch-emulator')

setTimeouts(networkTimeout)
void openShell()
// As the app's own dialogs say it.
Locale.add({ 'zh-CN': { confirm: '确定' } })
// A picture that does not arrive leaves its empty place, not a broken sign.
addEventListener('error', ({ target }) => target instanceof HTMLImageElement && target.classList.add('missing'), true)

// The phone's own address book writes "+86 139 1234 5678".
addEventListener(
  'input',
  ({ target }) => {
    if (target instanceof HTMLInputElement && target.type === 'tel' && /\s|^\+86/.test(target.value))
      target.value = target.value.replace(/\s|^\+86/g, '')
  },
  true,
)

/** Not awaited at the top: what phones load here waits for this file, and this file would wait for it. */
async function start() {
  await openStorage(secretKeys)
  if (!(await runNewPages($base.baseVersion))) createApp(App).mount('#app')
}
void start()
