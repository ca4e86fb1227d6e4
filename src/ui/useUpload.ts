import { computed, onScopeDispose, ref, shallowRef, type Ref } from 'vue'
import { getFileAccessHttpUrl } from '@/shell/files'
import { http } from '@/shell/http'
import { tip } from '@/shell/tip'
import { shrinkPicture } from './shrinkPicture'

/**
 * The upload behind one picture of a form, whose stored path is `path`. The picture chosen last
 * wins, and a former one is only replaced by an upload that has worked.
 */
export function useUpload(path: Ref<string | null | undefined>) {
  const state = ref<'idle' | 'uploading' | 'failed'>('idle')
  const progress = ref(0)
  /** The picture chosen last, shown from the phone itself, and the stored path it has by now. */
  const local = shallowRef<{ address: string; path?: string }>()

  const address = computed(() => {
    const stored = getFileAccessHttpUrl(path.value)
    if (!local.value) return stored
    if (state.value === 'failed') return stored ?? local.value.address
    return !local.value.path || local.value.path === path.value ? local.value.address : stored
  })

  let chosen: File | undefined
  let turn = 0
  let running: Promise<void> = Promise.resolve()

  function forget() {
    if (local.value) URL.revokeObjectURL(local.value.address)
    local.value = undefined
  }

  function send(file: File) {
    chosen = file
    turn++
    forget()
    local.value = { address: URL.createObjectURL(file) }
    running = attempt(file, turn)
  }

  async function attempt(file: File, mine: number) {
    state.value = 'uploading'
    progress.value = 0
    try {
      const stored = await http.upload(await shrinkPicture(file), {
        quiet: true,
        onProgress: (part) => {
          if (mine === turn) progress.value = part
        },
      })
      if (mine !== turn) return
      if (local.value) local.value = { ...local.value, path: stored }
      state.value = 'idle'
      path.value = stored
    } catch {
      if (mine !== turn) return
      state.value = 'failed'
      tip.error('上传失败，请重试')
    }
  }

  function retry() {
    if (chosen && state.value === 'failed') running = attempt(chosen, ++turn)
  }

  /** Gives up the picture chosen last; what is stored stays. */
  function discard() {
    turn++
    state.value = 'idle'
    forget()
  }

  /** Waits for the upload under way, a failed one tried again; false when the picture chosen last did not arrive. */
  async function settled() {
    retry()
    let seen
    do {
      seen = turn
      await running
    } while (seen !== turn)
    return state.value !== 'failed'
  }

  onScopeDispose(() => {
    turn++
    forget()
  })

  return { state, progress, address, send, retry, discard, settled }
}
