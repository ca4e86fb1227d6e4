import { networkTimeout } from '@/shell/config'
import { HttpError } from '@/shell/http'
import { missing, Unreadable } from './pagedFile'
import { untilAnswered } from './untilAnswered'

/** Asks for a file, or for its bytes from `begin` up to `end`. */
export async function requestFile(url: string, signal: AbortSignal, begin = 0, end?: number) {
  const range = { Range: `bytes=${begin}-${end ? end - 1 : ''}` }
  // The browser's cache would bring the parts of a file one after the other.
  const part: RequestInit = begin || end ? { headers: range, cache: 'no-store' } : {}

  const connection = new AbortController()
  const hangUp = () => connection.abort()
  signal.addEventListener('abort', hangUp)

  /** A phone that changes its network hears nothing more on the old one, and no error either. */
  function heard<Sound>(sound: Promise<Sound>) {
    const silence = setTimeout(hangUp, networkTimeout)
    return sound.finally(() => clearTimeout(silence))
  }

  const asked = fetch(url, { signal: connection.signal, ...part })
  const { ok, status, headers, body } = await heard(asked)
  if (!ok) throw new HttpError(status, undefined, status < 500)

  async function* pieces() {
    for (const reader = body!.getReader(); ;) {
      const { done, value } = await heard(reader.read())
      if (done) return
      yield value
    }
  }
  return {
    status,
    headers,
    pieces,
    /** Asks for what has not arrived. */
    goOn: (arrived: number) => requestFile(url, signal, begin + arrived, end),
  }
}

type Answer = Awaited<ReturnType<typeof requestFile>>

/** Asks for the file that a page shows. Where the server has none, no other try will help. */
export const requestShown = (...file: Parameters<typeof requestFile>) =>
  requestFile(...file).catch((error: HttpError) => {
    throw error.status === 404 ? new Unreadable(missing) : error
  })

/** All bytes of an answer. Tells how much is here, and goes on where a broken connection has ended it. */
export async function download(
  answer: Answer,
  signal: AbortSignal,
  tell: (part: number) => void = () => {},
  /** Where the answer cannot tell it. */
  wholeSize?: number,
): Promise<ArrayBuffer> {
  const parts: Uint8Array<ArrayBuffer>[] = []
  let arrived = 0

  async function read({ status, headers, pieces }: Answer) {
    if (status === 200) parts.length = arrived = 0
    const size = wholeSize ?? arrived + Number(headers.get('Content-Length'))
    for await (const piece of pieces()) {
      parts.push(piece)
      arrived += piece.length
      tell(Math.min(1, arrived / size))
    }
    return new Blob(parts).arrayBuffer()
  }

  try {
    return await read(answer)
  } catch (error) {
    const goOn = async () => read(await answer.goOn(arrived))
    const file = await untilAnswered(goOn, () => !signal.aborted)
    if (!file) throw error
    return file
  }
}
