import pdfWorker from 'pdfjs-dist/legacy/build/pdf.worker.min.mjs?worker&url'
import slidesWorker from './slides.worker?worker&url'
import { fetchScript } from '@/shell/loadWithFiles'

/**
 * What shows a document is larger than most documents: it arrives while the user still chooses, one file
 * after the other, so that little stands in the way of a quick tap.
 */
export async function prepareStudy(films: boolean) {
  try {
    await import('./StudyPage.vue')
    if (films) return
    await import('./openPdf')
    await fetchScript(pdfWorker)
    await fetchScript(slidesWorker)
  } catch {
    // The study page asks again, and tells.
  }
}
