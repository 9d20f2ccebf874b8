import worker from 'pdfjs-dist/legacy/build/pdf.worker.mjs?worker&url'
import older from './olderPdf?worker&url'

export async function startPdfWorker() {
  if ('transfer' in ArrayBuffer.prototype) return new Worker(worker, { type: 'module' })
  await import(/* @vite-ignore */ older)
  const imports = [older, worker].map((file) => `import '${new URL(file, location.href).href}'\n`)
  return new Worker(URL.createObjectURL(new Blob(imports, { type: 'text/javascript' })), { type: 'module' })
}
