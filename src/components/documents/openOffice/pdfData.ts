/** What old documents need beside the library: Chinese character maps, picture decoders. */
const addresses = import.meta.glob<string>(
  ['/node_modules/pdfjs-dist/cmaps/*GB*.bcmap', '/node_modules/pdfjs-dist/wasm/{jbig2,openjpeg,qcms_bg}.wasm'],
  { query: '?url', import: 'default', eager: true },
)

export class PdfData {
  async fetch({ filename }: { filename: string }) {
    const found = Object.keys(addresses).find((path) => path.endsWith(`/${filename}`))
    if (!found) throw new Error(`${filename} is not kept`)
    return new Uint8Array(await (await fetch(addresses[found]!)).arrayBuffer())
  }
}
