/*
 * Leaves a page while the request that starts its session is still unanswered, and checks that the
 * session is ended once its number arrives.
 */
import { effectScope } from 'vue'
import { expect, test, vi } from 'vitest'
import { storage } from '@/shell/storage'
import { startStudy } from './requests'
import { useStudyTime } from './studyTime'

test('a session whose number comes after the page was left is ended then', async () => {
  storage.set('ACCESS_TOKEN', 'token')
  storage.set('USER_INFO', { id: 'li' })
  const sent: unknown[] = []
  let start = () => {}
  vi.stubGlobal('fetch', async (url: string, { body }: RequestInit) => {
    sent.push(JSON.parse(body as string))
    // Holds back only the answer to the start, until the test calls start().
    if (url.endsWith(startStudy.path)) await new Promise<void>((resolve) => (start = resolve))
    return new Response(JSON.stringify({ success: true, result: 's1' }))
  })
  const page = effectScope()
  page.run(() => useStudyTime('7'))
  page.stop()
  // Leaving sends a stop at once, without waiting for the number; the late answer must bring a
  // second one.
  await vi.waitFor(() => expect(sent).toEqual([{ userId: 'li', docId: '7' }, { studyId: '' }]))
  start()
  await vi.waitFor(() => expect(sent[2]).toEqual({ studyId: 's1' }))
})
