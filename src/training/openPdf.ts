/*
 * Opens a PDF with pdf.js in a worker of its own and gives back a page count and pages that draw
 * themselves. The first answer decides the path: if it states a total size, further byte ranges
 * are fetched as the library asks for them, otherwise the whole file is downloaded before it is
 * opened. One signal ends the document with its worker, while each drawing takes a signal of its
 * own.
 */
import {
  getDocument,
  PDFDataRangeTransport,
  PDFWorker,
  version,
  type PDFDocumentLoadingTask,
} from 'pdfjs-dist/legacy/build/pdf.mjs'
import ReaderWorker from 'pdfjs-dist/legacy/build/pdf.worker.mjs?worker'
import { download, requestFile, requestShown } from './download'
import { broken, Unreadable, withPassword, type Open } from './pagedFile'
import { untilAnswered } from './untilAnswered'

/** Where the build leaves what documents need besides: character maps, fonts, picture decoders. */
const files = import.meta.env.DEV ? '/node_modules/pdfjs-dist/' : `./pdfjs-${version}/`
/**
 * The slash at the end is needed, as file names are appended to it as they stand.
 */
const folder = (name: string) => new URL(`${files}${name}/`, import.meta.url).href
const folders = {
  cMapUrl: folder('cmaps'),
  standardFontDataUrl: folder('standard_fonts'),
  wasmUrl: folder('wasm'),
}

const reasons: Record<string, string> = {
  PasswordException: withPassword,
  InvalidPDFException: broken,
}

const chunk = 2 ** 14
const firstPart = 4 * chunk

/**
 * Opens a PDF, of which only the parts that are read are fetched. It asks again for what has not arrived:
 * the library itself would draw the page without its text, or not at all.
 */
export const openPdf: Open = async (url, signal, tell) => {
  let task: PDFDocumentLoadingTask | undefined
  const port = new ReaderWorker()
  // A worker that fails to start would leave the library waiting without end; this promise never
  // resolves and only serves to lose or break the race below.
  const notLoaded = new Promise<never>((_, reject) => port.addEventListener('error', reject))
  // The library is closed first, while its worker can still answer. It does not terminate a port
  // that it was handed, so that is done here.
  signal.addEventListener('abort', async () => {
    await task?.destroy().catch(() => {})
    port.terminate()
  })

  async function fetchPart(address: string, begin?: number, end?: number) {
    const ask = async () => download(await requestFile(address, signal, begin, end), signal)
    const part = await untilAnswered(ask, () => !signal.aborted)
    // Stays undefined after a refusal or an abort, which the two callers tell apart from bytes.
    return part && new Uint8Array(part)
  }

  class Parts extends PDFDataRangeTransport {
    override async requestDataRange(begin: number, end: number) {
      const part = await fetchPart(url, begin, end)
      if (part) this.onDataRange(begin, part)
    }
  }

  // With useWorkerFetch off, the library's worker leaves character maps, fonts and decoders to
  // this class, so they are asked for again just like parts of the document. The kind it passes is
  // a key of folders.
  class Files {
    async fetch({ kind, filename }: { kind: keyof typeof folders; filename: string }) {
      return (await fetchPart(folders[kind] + filename)) ?? Promise.reject(new Error(filename))
    }
  }

  async function source() {
    // Another server seldom allows to ask for parts.
    const near = url.startsWith(`${location.origin}/`)
    const answer = await requestShown(url, signal, 0, near ? firstPart : undefined)
    // A header that ends in "/900000" gives 900000. Without the header, or with "*" for the total,
    // the result is NaN and the answer is taken as the whole file.
    const size = Number(answer.headers.get('Content-Range')?.split('/')[1])
    if (!size) return { data: await download(answer, signal, tell) }
    return { range: new Parts(size, new Uint8Array(await download(answer, signal))) }
  }

  async function open() {
    // Kept outside this function so that an abort can destroy a document that is still loading.
    // Streaming and fetching ahead are both off, or the library would go on to load the rest
    // unasked.
    task = getDocument({
      ...(await source()),
      ...folders,
      worker: new PDFWorker({ port: port as never }),
      rangeChunkSize: chunk,
      disableAutoFetch: true,
      disableStream: true,
      useWorkerFetch: false,
      BinaryDataFactory: Files,
      isEvalSupported: false,
    })
    return task.promise
  }

  try {
    const pdf = await Promise.race([open(), notLoaded])
    return {
      count: pdf.numPages,
      async page(number) {
        const page = await pdf.getPage(number)
        const { width, height } = page.getViewport({ scale: 1 })
        return {
          shape: width / height,
          draw(canvas, signal) {
            // The canvas decides the sharpness: a page 600 wide on a canvas of 1200 is drawn at
            // scale 2. The caller sets the canvas size beforehand, by shape.
            const viewport = page.getViewport({ scale: canvas.width / width })
            const drawing = page.render({ canvas, viewport })
            // This is the drawing's own signal, not the document's: cancelling rejects the promise
            // below and leaves the document open.
            signal.addEventListener('abort', () => drawing.cancel())
            return drawing.promise
          },
        }
      },
    }
  } catch (error) {
    const reason = reasons[(error as Error).name]
    throw reason ? new Unreadable(reason) : error
  }
}
