import { readPptx } from '@pptx-glimpse/document'
import { renderPptxSourceModelToSvg } from 'pptx-glimpse'
import { withGrownRows } from './tableRows'

export type SlideMessage = { count: number } | { svg: string } | { failed: true }

/** The words of charts are drawn for a desk's screen; a phone shows them at a third of that. */
const legible = (svg: string) =>
  svg.replaceAll(
    ' font-size="10" fill="#595959"',
    ' font-size="15" fill="#404040" font-family="sans-serif"',
  )

/** Draws a deck slide by slide, so that the first one is there while the others are under way. */
self.onmessage = async ({ data }: MessageEvent<ArrayBuffer>) => {
  const tell = (message: SlideMessage) => postMessage(message)
  try {
    const deck = withGrownRows(readPptx(new Uint8Array(data)))
    tell({ count: deck.slides.length })
    for (let number = 1; number <= deck.slides.length; number++) {
      const { slides } = await renderPptxSourceModelToSvg(deck, { slides: [number] })
      tell({ svg: legible(slides[0]?.svg ?? '') })
    }
  } catch {
    tell({ failed: true })
  }
}
