import { onScopeDispose } from 'vue'
import { http, resultOf } from '@/shell/http'
import { store } from '@/shell/store'
import { startStudy, stopStudy } from './requests'
import { untilAnswered } from './untilAnswered'

/** Opens a session at the server and gives what ends it, also when its number has not come yet. */
function openSession(docId: string | number) {
  const userId = store.userid
  let studying = true

  const start = async () => resultOf(await http.post(startStudy, { userId, docId }))
  const stop = (studyId: string) => http.post(stopStudy, { studyId }, { outlivesApp: true })

  const number = untilAnswered(start, () => studying)
  return async () => {
    studying = false
    const studyId = await number
    if (studyId)
      await untilAnswered(
        () => stop(studyId),
        () => store.userid === userId,
      )
  }
}

/**
 * The server counts the time from here to the end of the calling page. Closing the app ends it, and so
 * does the phone when it puts the app to sleep; waking up opens a new session.
 */
export function useStudyTime(docId: string | number) {
  let end: (() => void) | undefined

  function begin() {
    end ??= openSession(docId)
  }

  function finish() {
    end?.()
    end = undefined
  }

  function comeBack({ persisted }: PageTransitionEvent) {
    if (persisted) begin()
  }

  begin()
  window.addEventListener('pagehide', finish)
  window.addEventListener('pageshow', comeBack)
  document.addEventListener('freeze', finish)
  document.addEventListener('resume', begin)
  onScopeDispose(() => {
    finish()
    window.removeEventListener('pagehide', finish)
    window.removeEventListener('pageshow', comeBack)
    document.removeEventListener('freeze', finish)
    document.removeEventListener('resume', begin)
  })
}
