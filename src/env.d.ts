declare module 'virtual:uno.css'
declare module '@vant/touch-emulator'

interface Window {
  /** Brings the files of the area that a page is in; it stands in the built index.html. */
  fetchArea?: (path: string) => void
}
