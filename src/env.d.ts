declare module 'virtual:uno.css'
declare module '@vant/touch-emulator'

interface ImportMetaEnv {
  readonly [setting: `VITE_${string}`]: string | undefined
}

interface Window {
  /** Brings the files of the area that a page is in; it stands in the built index.html. */
  fetchArea?: (path: string) => void
  /** In older browsers: brings a file of code, so that asking for it as a module can't fail. */
  fetchFirst?: (file: string) => Promise<unknown>
}
