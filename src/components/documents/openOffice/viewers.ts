import type { Component } from 'vue'

/** By file extension or media type. Each viewer brings its library along, and only when it is needed. */
const viewers: [RegExp, () => Promise<{ default: Component }>][] = [
  [/^pdf$|\/pdf$/, () => import('./pdfView.vue')],
  [/^docx$|wordprocessingml/, () => import('./wordView.vue')],
  [/^(xls[xmb]?|ods)$|spreadsheet|ms-excel/, () => import('./sheetView.vue')],
  [/^(txt|log)$|^text\/plain/, () => import('./textView.vue')],
  [/^(png|jpe?g|gif|bmp|webp)$|^image\//, () => import('./pictureView.vue')],
]

/** The signs of a document's kind, the surest first. Nothing for kinds that only other applications show. */
export async function viewerOf(...signs: string[]): Promise<Component | undefined> {
  for (const sign of signs) for (const [pattern, load] of viewers) if (pattern.test(sign)) return (await load()).default
}
