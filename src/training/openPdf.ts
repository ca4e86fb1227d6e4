import { getDocument, PDFWorker, version } from 'pdfjs-dist/legacy/build/pdf.mjs'
import ReaderWorker from 'pdfjs-dist/legacy/build/pdf.worker.min.mjs?worker'

/** Where the build leaves what documents need besides: character maps, fonts, picture decoders. */
const files = import.meta.env.DEV ? '/node_modules/pdfjs-dist/' : `./pdfjs-${version}/`
const folder = (name: string) => new URL(`${files}${name}/`, import.meta.url).href

/** Opens a PDF, of which only the parts that are read are fetched. `close` frees its memory. */
export function openPdf(url: string) {
  const port = new ReaderWorker()
  const notLoaded = new Promise<never>((_, reject) => port.addEventListener('error', reject))
  const task = getDocument({
    url,
    worker: new PDFWorker({ port: port as never }),
    cMapUrl: folder('cmaps'),
    standardFontDataUrl: folder('standard_fonts'),
    wasmUrl: folder('wasm'),
    iccUrl: folder('iccs'),
    isEvalSupported: false,
  })
  return {
    pdf: Promise.race([task.promise, notLoaded]),
    async close() {
      await task.destroy().catch(() => {})
      port.terminate()
    },
  }
}
