import { onScopeDispose } from 'vue'
import { http, HttpError, resultOf } from '@/shell/http'
import { store } from '@/shell/store'

const patience = 5000

/** On a weak network asks again until there is an answer, whatever it says. */
async function answered<Answer>(ask: () => Promise<Answer>, wanted = () => true) {
  while (wanted()) {
    try {
      return await ask()
    } catch (error) {
      if (error instanceof HttpError && error.status) return undefined
      await new Promise((resolve) => setTimeout(resolve, patience))
    }
  }
  return undefined
}

/** Opens a session at the server and gives what ends it, also when its number has not come yet. */
function openSession(docId: string | number) {
  let studying = true
  const start = async () => {
    const answer = await http.post<string>(
      '/el/elDocumentStudy/startStudy',
      { userId: store.userid, docId },
      { quiet: true },
    )
    return resultOf(answer)
  }
  const number = answered(start, () => studying)
  return async () => {
    studying = false
    const studyId = await number
    if (studyId) await answered(() => http.tell('/el/elDocumentStudy/stopStudy', { studyId }))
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
