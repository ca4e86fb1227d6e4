import { PptxPresentation } from '@silurus/ooxml/pptx'
import { broken, Unreadable, withPassword, type PagedFile } from './pagedFile'

const reasons: Record<string, string> = {
  encrypted: withPassword,
  'legacy-binary-format': '此文件是旧格式，请下载后打开',
  'not-ooxml': broken,
}

/**
 * Bullets such as Wingdings are drawn as signs that few phones have a font for. Each has an older one
 * beneath that all have.
 */
const rareSigns = [...'🗶🗴🗸🗷🗵🗹⮚🞐🞏🞎🞙⭘🡨🡪🡩🡫🡬🡭🡯🡮🡺🞂⯈']
const knownSigns = [...'✗✗✓☒☒☑➢□□□◆○←→↑↓↖↗↙↘➔►►']
const rare = new RegExp(`[${rareSigns.join('')}]`, 'gu')
const known = (text: string) => text.replace(rare, (sign) => knownSigns[rareSigns.indexOf(sign)]!)

/** Margins and lines are counted in the dots of a desk's screen. */
const dot = 9525

function drawSlide(slides: PptxPresentation, number: number, canvas: HTMLCanvasElement) {
  const context = canvas.getContext('2d')!
  const { fillText, measureText } = context
  context.fillText = (text, ...place) => fillText.call(context, known(text), ...place)
  context.measureText = (text) => measureText.call(context, known(text))
  const width = slides.slideWidth / dot
  return slides.renderSlide(canvas, number - 1, {
    width,
    dpr: canvas.width / width,
    errorPlaceholder: { title: `第${number}页无法显示`, detail: null },
  })
}

/** Opens a deck with its parser, a WebAssembly file. */
export async function readSlides(
  deck: ArrayBuffer,
  parser: ArrayBuffer,
  signal: AbortSignal,
): Promise<PagedFile> {
  const wasmUrl = URL.createObjectURL(new Blob([parser], { type: 'application/wasm' }))
  try {
    const slides = await PptxPresentation.load(deck, {
      wasmUrl,
      progressiveLayout: true,
      cjkFallback: 'sc',
    })
    if (signal.aborted) slides.destroy()
    signal.addEventListener('abort', () => slides.destroy())

    const shape = slides.slideWidth / slides.slideHeight
    return {
      count: slides.slideCount,
      page: async (number) => ({ shape, draw: (canvas) => drawSlide(slides, number, canvas) }),
    }
  } catch (error) {
    const { code = '' } = error as { code?: string }
    throw new Unreadable(reasons[code] ?? '这部手机无法显示此文件，请下载后打开')
  } finally {
    URL.revokeObjectURL(wasmUrl)
  }
}
