/** What the app hands to other apps: no programs, and nothing that a browser would run as a page. */
const kinds =
  /\.(pdf|docx?|xls[xmb]?|pptx?|od[tsp]|ofd|wps|et|dps|rtf|csv|txt|log|png|jpe?g|jfif|gif|bmp|webp|heic|tiff?|dwg|dxf|dgn|rvt|rfa|ifc|nwd|skp|gbq\d?|gtj|ggj|gcl|mpp|vsdx?|epub|mp[34]|m4a|aac|amr|wav|mov|avi|wmv|flv|zip|rar|7z|tar|bin)$/i

/** Phones cut a name at some signs, and would take "a.apk#b.doc" for a program. */
const otherSigns = /[^\p{L}\p{M}\p{N}\p{So} .,_+()（）【】〔〕《》「」“”、，。：；！·×～—-]/gu

/** A safe name for a file of this title. Files of an unknown kind end in ".bin". */
export function fileName(title: string, extension: string) {
  const ending = extension && `.${extension}`
  const name = title.toLowerCase().endsWith(ending.toLowerCase()) ? title : title + ending
  const kind = kinds.exec(name)?.[0] ?? ''
  // Phones allow 255 bytes, and rare characters take four each.
  const start = [...name.slice(0, name.length - kind.length).replace(otherSigns, '_')].slice(0, 55).join('')
  return (start + (kind.toLowerCase() || '.bin')).replace(/^\./, '_.')
}

/** The lower-case extension of a path or web address, or the empty text. */
export const extensionOf = (address: string) =>
  /\.(\w+)$/.exec(address.replace(/[?#].*/s, ''))?.[1]?.toLowerCase() ?? ''
