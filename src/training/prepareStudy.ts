import pdfWorker from 'pdfjs-dist/legacy/build/pdf.worker.mjs?worker&url'
import { fetchScript } from '@/shell/loadWithFiles'
import { parser } from './openSlides'
import type { Study } from './study'

/**
 * What shows a document is larger than most documents: it arrives while the user still chooses, one file
 * after the other, so that little stands in the way of a quick tap.
 */
export async function prepareStudy(kinds: Study['kind'][]) {
  try {
    await import('./StudyPage.vue')
    if (kinds.includes('pdf')) {
      await import('./openPdf')
      await fetchScript(pdfWorker)
    }
    if (kinds.includes('slides')) {
      await import('./slides')
      await fetchScript(parser)
    }
  } catch {
    // The study page asks again, and tells.
  }
}
