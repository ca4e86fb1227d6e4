/*
 * Checks what counts as a stored file, how its name is made fit for a path, and how long a slow
 * upload may take. The first tests answer through a stubbed `fetch`; the last puts its own object
 * in place of `XMLHttpRequest`, which is used only when progress is asked for.
 */
import { beforeEach, expect, test, vi } from 'vitest'
import { HttpError, tokenKey } from '@/shell/http'
import { storage } from '@/shell/storage'
import { upload } from './upload'

const reply = { body: '' }
/**
 * A new `Response` for each call, since a body can be read only once.
 */
const fetched = vi.fn<typeof fetch>(async () => new Response(reply.body))

beforeEach(() => {
  vi.stubGlobal('fetch', fetched)
  storage.set(tokenKey, 'token-1')
})

test.each([
  ['refused', '{"success":false,"message":"太大"}'],
  ['without a path', '{"success":true,"message":""}'],
])('an upload that is %s does not count', async (_, body) => {
  reply.body = body
  await expect(upload(new Blob(['x']))).rejects.toBeInstanceOf(HttpError)
})

test('the name of an uploaded file breaks neither a list of pictures nor an address', async () => {
  reply.body = '{"success":true,"message":"a.jpg"}'
  await upload(new File(['x'], '泵房,3#阀;50%[1].jpg'))
  const form = fetched.mock.lastCall![1]!.body as FormData
  // Each sign becomes one underscore, so the neighbours % and [ leave two.
  expect((form.get('file') as File).name).toBe('泵房_3_阀_50__1_.jpg')
})

test('an upload that still moves on a weak network is not given up', () => {
  const now = vi.spyOn(performance, 'now').mockReturnValue(0)
  const request = {
    timeout: 0,
    upload: {} as { onprogress: (event: object) => void },
    open() {},
    setRequestHeader() {},
    send() {},
  }
  // An arrow function could not be called with `new`; the object returned here becomes the
  // request.
  vi.stubGlobal('XMLHttpRequest', function () {
    return request
  })
  const onProgress = vi.fn()
  void upload(new Blob(['x']), { onProgress })
  expect(request.timeout).toBe(60_000)
  now.mockReturnValue(50_000)
  request.upload.onprogress({ loaded: 1, total: 4 })
  expect(request.timeout).toBe(110_000)
  expect(onProgress).toHaveBeenCalledWith(0.25)
  now.mockRestore()
})
