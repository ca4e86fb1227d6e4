/*
 * Checks how overlapping, failing and abandoned uploads end in useUpload, with the mocked store
 * answering only when a test says so. Each test puts the mock in place through uploads() first,
 * then sends, and calls settled() while the upload is still pending, as it would otherwise resolve
 * at once. Each gets an effect scope of its own, which is stopped afterwards.
 */
import { effectScope, ref } from 'vue'
import { afterEach, beforeEach, expect, test, vi } from 'vitest'
import { HttpError } from '@/shell/http'
import { upload as store } from './upload'
import { useUpload } from './useUpload'

const photo = (name: string) => new File([name], name, { type: 'image/jpeg' })

vi.mock('./upload')

/** Uploads that the test answers in the order it likes. */
function uploads() {
  // Keyed by file name. An entry appears only when the store is called, after the shrinking has
  // been awaited, so tests wait for it before they answer.
  const sent: Record<string, { store(path: string): void; fail(): void }> = {}
  vi.mocked(store).mockImplementation(
    (file) =>
      new Promise((resolve, reject) => {
        const refusal = new HttpError(200, { message: '图片过大' }, true)
        sent[(file as File).name] = { store: resolve, fail: () => reject(refusal) }
      }),
  )
  return sent
}

let scope = effectScope()
beforeEach(() => void (scope = effectScope()))
afterEach(() => {
  scope.stop()
  vi.restoreAllMocks()
})

const start = (stored = '') => {
  const path = ref(stored)
  return { path, upload: scope.run(() => useUpload(path, ref(null)))! }
}

test('the photo chosen last wins, whichever upload ends first', async () => {
  const sent = uploads()
  const { path, upload } = start()
  void upload.send(photo('first'))
  void upload.send(photo('second'))
  const settled = upload.settled()
  await vi.waitUntil(() => sent.second)
  sent.second?.store('temp/second.jpg')
  expect(await settled).toBeUndefined()
  // By now turn is 2 and this upload holds 1, so send() returns before it touches the path.
  sent.first?.store('temp/first.jpg')
  await Promise.resolve()
  expect(path.value).toBe('temp/second.jpg')
})

test('a failed upload leaves the former picture; who waits for it is told, others are not held up', async () => {
  const sent = uploads()
  const { path, upload } = start('temp/former.jpg')
  void upload.send(photo('new'))
  const settled = upload.settled()
  await vi.waitUntil(() => sent.new)
  sent.new?.fail()
  expect(await settled).toBe('上传失败，请重试\n图片过大')
  expect(await upload.settled()).toBeUndefined()
  expect(path.value).toBe('temp/former.jpg')
  expect(upload.address.value).toContain('temp/former.jpg')

  // A fresh record: the old one still has an entry for this name, and the wait below would end
  // before the retry was sent.
  const again = uploads()
  void upload.retry()
  await vi.waitUntil(() => again.new)
  again.new?.store('temp/new.jpg')
  await vi.waitUntil(() => path.value === 'temp/new.jpg')
})

test('nobody waits for a photo that was given up', async () => {
  uploads()
  const { upload } = start()
  void upload.send(photo('silent'))
  const settled = upload.settled()
  // The watcher in settled() was made outside the scope, so it outlives the stop and sees the
  // state turn idle.
  scope.stop()
  expect(await settled).toBeUndefined()
})
