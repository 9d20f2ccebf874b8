declare module 'virtual:uno.css'
declare module '@vant/touch-emulator'

interface ImportMetaEnv {
  readonly [setting: `VITE_${string}`]: string | undefined
}

interface Window {
  /** Preloads the code of a page's area. The build adds it to index.html. */
  fetchArea?: (path: string) => void
  /** Loads a script before it is imported, because older browsers don't retry a failed import. */
  fetchFirst?: (file: string) => Promise<unknown>
}
