declare module 'virtual:uno.css'
declare module '@vant/touch-emulator'

interface ImportMetaEnv {
  readonly [setting: `VITE_${string}`]: string | undefined
}

interface Window {
  /** Brings the files of the area that a page is in; it stands in the built index.html. */
  fetchArea?: (path: string) => void
}
