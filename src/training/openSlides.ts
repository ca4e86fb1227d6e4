import parser from '../../node_modules/@silurus/ooxml/dist/pptx_parser_bg.wasm?url'
import { download, requestFile, requestShown } from './download'
import type { Open } from './pagedFile'

export { parser }

/** The parser travels compressed, and no header tells its full size. */
const parserSize = 2_030_000

/** The deck, and what reads and draws it, arrive side by side. */
export const openSlides: Open = async (url, signal, tell) => {
  const arrived = [0, 0]
  const receive = async (place: 0 | 1, answer: ReturnType<typeof requestFile>, size?: number) => {
    const hear = (part: number) => {
      arrived[place] = part
      tell(Math.min(...arrived))
    }
    return download(await answer, signal, hear, size)
  }
  const [deck, code, { readSlides }] = await Promise.all([
    receive(0, requestShown(url, signal)),
    receive(1, requestFile(parser, signal), parserSize),
    import('./slides'),
  ])
  return readSlides(deck, code, signal)
}
