import 'virtual:uno.css'
import { Locale } from 'vant'
import { createApp } from 'vue'
import App from './App.vue'
import { $base, networkTimeout } from './config/base'
import { toast } from './platform/dialogs'
import { runNewPages } from './platform/install'
import { isPhone } from './platform/native'
import { setTimeouts } from './platform/network'
import { openShell } from './platform/shell'
import { openStorage } from './platform/storage'
import { secretKeys } from './utils/authStorage'

// Vant's keyboards and pickers only support touch events.
if (!('ontouchstart' in window)) void import('@vant/touch-emulator')
// A mouse that drags a picture would swipe on after its button is up.
addEventListener('dragstart', (event) => event.preventDefault())

setTimeouts(networkTimeout)
void openShell()
// Uses the same text as the app's dialogs.
Locale.add({ 'zh-CN': { confirm: '确定' } })
const addPolicy = (policy: object) => document.head.append(Object.assign(document.createElement('meta'), policy))
// The service names some of its pictures by http. Pages that came by https, and phones, don't load them so.
if (location.protocol !== 'http:' && !$base.baseUrl.startsWith('http:'))
  addPolicy({ httpEquiv: 'Content-Security-Policy', content: 'upgrade-insecure-requests' })
// Storage that keeps other sites from using its pictures would refuse Android's "https://localhost".
if (isPhone) addPolicy({ name: 'referrer', content: 'no-referrer' })
// Hides the browser's icon for broken pictures.
addEventListener('error', ({ target }) => target instanceof HTMLImageElement && target.classList.add('missing'), true)

// Autofill and contacts enter phone numbers as "+86 139 1234 5678" or "139-1234-5678", or with invisible characters.
addEventListener(
  'input',
  ({ target, isComposing }) => {
    // While one speaks, the keyboard would insert the number again.
    if (!(target instanceof HTMLInputElement) || target.type !== 'tel' || isComposing) return
    const text = target.value
      .normalize('NFKC')
      .replace(/[\s\p{Cf}]/gu, '')
      .replace(/^\+86-?/, '')
    const number = text.startsWith('1') ? text.replaceAll('-', '') : text
    if (number !== target.value) target.value = number
  },
  true,
)

// Whoever speaks or pastes a text wouldn't notice that its end is missing.
addEventListener(
  'input',
  ({ target }) => {
    if (!(target instanceof HTMLInputElement || target instanceof HTMLTextAreaElement)) return
    // Fields for numbers drop characters for other reasons.
    if (!target.type.startsWith('text') || target.inputMode) return
    const { length } = target.value
    // Vant's fields have cut the text by then. Browsers do so before: a full field may lack some.
    const tellLimit = () => {
      const { value, maxLength } = target
      const isFull = value.length === maxLength
      if (isFull || value.length < length) toast(`最多只能输入${isFull ? maxLength : [...value].length}字`)
    }
    target.addEventListener('input', tellLimit, { once: true })
  },
  true,
)

// The keyboard's Enter key closes it, unless there is a form to send.
addEventListener('keypress', ({ key, target }) => {
  if (key === 'Enter' && target instanceof HTMLInputElement && !target.form) target.blur()
})

/** Not a top-level await: modules that phones import here depend on this one, which would be a deadlock. */
async function start() {
  await openStorage(secretKeys)
  if (!(await runNewPages($base.baseVersion))) createApp(App).mount('#app')
}
void start()
