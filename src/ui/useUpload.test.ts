import { effectScope, ref } from 'vue'
import { afterEach, beforeEach, expect, test, vi } from 'vitest'
import { HttpError } from '@/shell/http'
import { upload as store } from './upload'
import { useUpload } from './useUpload'

const photo = (name: string) => new File([name], name, { type: 'image/jpeg' })

vi.mock('./upload')

/** Uploads that the test answers in the order it likes. */
function uploads() {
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

test('the photo chosen last wins, whichever upload ends first', async () => {
  const sent = uploads()
  const path = ref('')
  const upload = scope.run(() => useUpload(path))!
  upload.send(photo('first'))
  upload.send(photo('second'))
  const settled = upload.settled()
  await vi.waitUntil(() => sent.second)
  sent.second?.store('temp/second.jpg')
  expect(await settled).toBeUndefined()
  sent.first?.store('temp/first.jpg')
  await Promise.resolve()
  expect(path.value).toBe('temp/second.jpg')
})

test('a failed upload leaves the former picture, and is tried again when the form needs it', async () => {
  const sent = uploads()
  const path = ref('temp/former.jpg')
  const upload = scope.run(() => useUpload(path))!
  upload.send(photo('new'))
  await vi.waitUntil(() => sent.new)
  sent.new?.fail()
  await vi.waitUntil(() => upload.state.value === 'failed')
  expect(path.value).toBe('temp/former.jpg')
  expect(upload.address.value).toContain('temp/former.jpg')

  for (const works of [false, true]) {
    const again = uploads()
    const settled = upload.settled()
    await vi.waitUntil(() => again.new)
    if (works) again.new?.store('temp/new.jpg')
    else again.new?.fail()
    expect(await settled).toBe(works ? undefined : '上传失败，请重试\n图片过大')
  }
  expect(path.value).toBe('temp/new.jpg')
})

test('nobody waits for a photo that was given up', async () => {
  uploads()
  const path = ref('')
  const upload = scope.run(() => useUpload(path))!
  upload.send(photo('silent'))
  const settled = upload.settled()
  upload.discard()
  expect(await settled).toBeUndefined()
})
