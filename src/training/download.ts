import { HttpError } from '@/shell/http'
import { missing, Unreadable } from './pagedFile'
import { untilAnswered } from './untilAnswered'

/** Asks for a file, or for its bytes from `begin` up to `end`. */
export async function request(url: string, signal: AbortSignal, begin = 0, end?: number) {
  const range = { Range: `bytes=${begin}-${end ? end - 1 : ''}` }
  // The browser's cache would bring the parts of a file one after the other.
  const part: RequestInit = begin || end ? { headers: range, cache: 'no-store' } : {}
  const answer = await fetch(url, { signal, ...part })
  if (!answer.ok) throw new HttpError(answer.status, undefined, answer.status < 500)
  return answer
}

/** Asks for the file that a page shows. Where the server has none, no other try will help. */
export const requestShown = (...file: Parameters<typeof request>) =>
  request(...file).catch((error: HttpError) => {
    throw error.status === 404 ? new Unreadable(missing) : error
  })

/** The whole file of an answer. Tells how much is here, and goes on where a broken connection has ended it. */
export async function download(
  answer: Response,
  signal: AbortSignal,
  tell: (part: number) => void,
  /** Where the answer cannot tell it. */
  wholeSize?: number,
): Promise<ArrayBuffer> {
  const parts: Uint8Array<ArrayBuffer>[] = []
  let arrived = 0

  async function read({ status, headers, body }: Response) {
    if (status === 200) parts.length = arrived = 0
    const size = wholeSize ?? arrived + Number(headers.get('Content-Length'))
    for (const reader = body!.getReader(); ;) {
      const { done, value } = await reader.read()
      if (done) return new Blob(parts).arrayBuffer()
      parts.push(value)
      arrived += value.length
      tell(Math.min(1, arrived / size))
    }
  }

  try {
    return await read(answer)
  } catch (error) {
    const goOn = async () => read(await request(answer.url, signal, arrived))
    const file = await untilAnswered(goOn, () => !signal.aborted)
    if (!file) throw error
    return file
  }
}
