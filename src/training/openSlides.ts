import parser from '../../node_modules/@silurus/ooxml/dist/pptx_parser_bg.wasm?url'
import { download, request } from './download'
import type { Open } from './pagedFile'

export { parser }

/** It travels packed, and no header tells how large it gets. */
const parserSize = 2_030_000

/** The deck, and what reads and draws it, arrive side by side. */
export const openSlides: Open = async (url, signal, tell) => {
  const arrived = [0, 0]
  const fetchFile = async (place: 0 | 1, address: string, size?: number) => {
    const hear = (part: number) => {
      arrived[place] = part
      tell(Math.min(...arrived))
    }
    return download(await request(address, signal), signal, hear, size)
  }
  const [deck, code, { readSlides }] = await Promise.all([
    fetchFile(0, url),
    fetchFile(1, parser, parserSize),
    import('./slides'),
  ])
  return readSlides(deck, code, signal)
}
