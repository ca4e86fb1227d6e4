import { PptxPresentation } from '@silurus/ooxml/pptx'
import type { TiffRenderer } from '@silurus/ooxml/tiff'
import { shallowReactive } from 'vue'
import { atMost } from '@/shell/atMost'
import { fetchScript } from '@/shell/loadWithFiles'
import mathScript from '../../node_modules/@silurus/ooxml/dist/mathjax-stix2.js?url'
import { broken, Unreadable, withPassword, type PagedFile } from './pagedFile'
import { untilAnswered } from './untilAnswered'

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

/** The deck's units in a dot of a desktop screen, the measure of margins and lines. */
const dot = 9525

function drawSlide(slides: PptxPresentation, place: number, canvas: HTMLCanvasElement) {
  const context = canvas.getContext('2d')!
  const { fillText, measureText } = context
  context.fillText = (text, ...at) => fillText.call(context, known(text), ...at)
  context.measureText = (text) => measureText.call(context, known(text))
  const width = slides.slideWidth / dot
  return slides.renderSlide(canvas, place, {
    width,
    dpr: canvas.width / width,
    errorPlaceholder: { title: '此页无法显示', detail: null },
  })
}

const patience = 15_000

/**
 * What draws equations and TIFF pictures is heavy, and few decks need it: the first slide that has such a
 * thing asks for it. All others wait for that slide, so after a while it is drawn without, and says so.
 */
function rareParts(signal: AbortSignal) {
  async function arrived<Part>(load: () => Promise<Part>) {
    const part = await atMost(
      patience,
      untilAnswered(load, () => !signal.aborted),
    )
    return part ?? Promise.reject(new Error('There is no such part'))
  }
  const loadMath = () => import('@silurus/ooxml/math')
  const loadTiff = () => import('@silurus/ooxml/tiff')
  return {
    math: {
      async loadMathJax() {
        // The package never asks again for its script once that has failed.
        const { math } = await arrived(() => fetchScript(mathScript).then(loadMath))
        await math.loadMathJax()
      },
      mathMLToSvg: async (equation: string) => (await loadMath()).math.mathMLToSvg(equation),
    },
    tiff: {
      render: async (...picture: Parameters<TiffRenderer['render']>) =>
        (await arrived(loadTiff)).tiff.render(...picture),
    },
  }
}

/** Opens a deck with its parser, a WebAssembly file. */
async function parse(
  deck: ArrayBuffer,
  parser: ArrayBuffer,
  signal: AbortSignal,
  onLayoutPartial: () => void,
) {
  const wasmUrl = URL.createObjectURL(new Blob([parser], { type: 'application/wasm' }))
  try {
    return await PptxPresentation.load(deck, {
      wasmUrl,
      progressiveLayout: true,
      onLayoutPartial,
      cjkFallback: 'sc',
      ...rareParts(signal),
    })
  } catch (error) {
    const { code = '' } = error as { code?: string }
    throw new Unreadable(reasons[code] ?? '这部手机无法显示此文件，请下载后打开')
  } finally {
    URL.revokeObjectURL(wasmUrl)
  }
}

/** The slides that their author has not hidden. The first is there at once, the others while it is read. */
export async function readSlides(
  deck: ArrayBuffer,
  parser: ArrayBuffer,
  signal: AbortSignal,
): Promise<PagedFile> {
  const slides = await parse(deck, parser, signal, () => show())
  if (signal.aborted) slides.destroy()
  signal.addEventListener('abort', () => slides.destroy())

  let shown: number[] = []
  const shape = slides.slideWidth / slides.slideHeight
  const file: PagedFile = shallowReactive({
    count: 0,
    growing: true,
    page: async (number) => ({
      shape,
      draw: (canvas) => drawSlide(slides, shown[number - 1]!, canvas),
    }),
  })
  function show(known = slides.availableSlideCount) {
    shown = [...Array(known).keys()].filter((place) => !slides.isHidden(place))
    file.count = shown.length
  }
  const finish = () => {
    show(slides.slideCount)
    file.growing = false
  }

  show()
  const whole = slides.waitUntilLayoutComplete().then(finish, finish)
  if (!file.count) await whole
  return file
}
