import type { Component } from 'vue'
import { offerRestart } from '@/platform/install'

/** Viewers by file extension or media type. Each one loads its library when it is needed. */
const viewers: [RegExp, () => Promise<{ default: Component }>][] = [
  [/^pdf$|\/pdf$/, () => import('./pdfView.vue')],
  [/^docx$|wordprocessingml/, () => import('./wordView.vue')],
  [/^(xls[xmb]?|ods)$|spreadsheet|ms-excel/, () => import('./sheetView.vue')],
  [/^(txt|log)$|^text\/plain/, () => import('./textView.vue')],
  [/^(png|jpe?g|gif|bmp|webp)$|^image\//, () => import('./pictureView.vue')],
]

/** Takes extensions and media types, the most reliable first. Returns undefined for types that the app can't show. */
export async function viewerOf(...types: string[]): Promise<Component | undefined> {
  for (const type of types)
    for (const [pattern, load] of viewers) if (pattern.test(type)) return (await load().catch(offerRestart)).default
}
