/** Files that pdf.js loads for some documents: Chinese character maps and image decoders. */
const urls = import.meta.glob<string>(
  ['/node_modules/pdfjs-dist/cmaps/*GB*.bcmap', '/node_modules/pdfjs-dist/wasm/{jbig2,openjpeg,qcms_bg}.wasm'],
  { query: '?url', import: 'default', eager: true },
)

export class PdfData {
  async fetch({ filename }: { filename: string }) {
    const found = Object.keys(urls).find((path) => path.endsWith(`/${filename}`))
    if (!found) throw new Error(`${filename} is not included`)
    return new Uint8Array(await (await fetch(urls[found]!)).arrayBuffer())
  }
}
