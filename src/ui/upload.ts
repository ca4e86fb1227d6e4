import { HttpError, send, type Way } from '@/shell/http'
import { storeFile } from '@/shell/requests'

/** Only the older kind of request tells how much of a file has gone. */
const telling =
  (onProgress: (part: number) => void): Way =>
  (url, { method, headers, body }, patience) =>
    new Promise((resolve, reject) => {
      const request = new XMLHttpRequest()
      request.open(method!, url)
      for (const [name, value] of Object.entries(headers!)) request.setRequestHeader(name, value)
      request.timeout = patience
      const begun = performance.now()
      request.upload.onprogress = ({ loaded, total }) => {
        // An upload that gets on over a weak network is given its time.
        request.timeout = performance.now() - begun + patience
        onProgress(loaded / (total || 1))
      }
      request.onload = () => {
        const { status, responseText: text } = request
        resolve({ status, text, date: request.getResponseHeader('Date') })
      }
      request.onerror = request.ontimeout = request.onabort = reject
      request.send(body as FormData)
    })

interface Upload {
  patience?: number
  onProgress?: (part: number) => void
}

/** Stores a file on the server and gives its stored path. */
export async function upload(file: Blob, { patience, onProgress }: Upload = {}): Promise<string> {
  const form = new FormData()
  const name = file instanceof File ? file.name : 'picture.png'
  // The stored path carries the name: records join paths with commas, addresses end at #, ? and ;, and
  // a portrait with a bracket in its path counts as none.
  form.append('file', file, name.replace(/[,;#?%[\]]/g, '_'))
  const way = onProgress && telling(onProgress)
  const answer = await send('POST', storeFile.path, form, { patience }, way)
  if (!answer.success || !answer.message) throw new HttpError(200, answer, true)
  return answer.message
}
