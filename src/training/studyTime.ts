import { onScopeDispose } from 'vue'
import { http } from '@/shell/http'
import { store } from '@/shell/store'
import { startStudy, stopStudy } from './requests'

/**
 * The server counts the time from here to the end of the calling page, or of the app. It hears of every end,
 * also where no material was there to begin with.
 */
export function useStudyTime(docId?: string | number) {
  let studyId = ''
  let hasEnded = false

  async function start() {
    const { success, result } = await http.post(startStudy, { userId: store.userid, docId })
    if (!success || !result) return
    studyId = result
    if (hasEnded) void stop()
  }

  function stop() {
    return http.post(stopStudy, { studyId }, { outlivesApp: true }).catch(() => {})
  }

  function end() {
    if (!hasEnded) void stop()
    hasEnded = true
  }

  if (docId) start().catch(() => {})
  window.addEventListener('pagehide', end)
  onScopeDispose(() => {
    end()
    window.removeEventListener('pagehide', end)
  })
}
