import { computed, onScopeDispose, ref, shallowRef, watch, type Ref } from 'vue'
import { storedFile } from '@/shell/files'
import { http, refusalOf } from '@/shell/http'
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
    const stored = storedFile(path.value)
    if (!local.value) return stored
    if (state.value === 'failed') return stored ?? local.value.address
    return !local.value.path || local.value.path === path.value ? local.value.address : stored
  })

  let chosen: File | undefined
  let turn = 0
  let problem = ''

  function forget() {
    if (local.value) URL.revokeObjectURL(local.value.address)
    local.value = undefined
  }

  function send(file: File) {
    chosen = file
    forget()
    local.value = { address: URL.createObjectURL(file) }
    void attempt(file)
  }

  async function attempt(file: File) {
    const mine = ++turn
    state.value = 'uploading'
    progress.value = 0
    try {
      const stored = await http.upload(await shrinkPicture(file), {
        onProgress: (part) => {
          if (mine === turn) progress.value = part
        },
      })
      if (mine !== turn) return
      if (local.value) local.value = { ...local.value, path: stored }
      state.value = 'idle'
      path.value = stored
    } catch (error) {
      if (mine !== turn) return
      state.value = 'failed'
      problem = ['上传失败，请重试', refusalOf(error)].filter(Boolean).join('\n')
      tip.error(problem)
    }
  }

  function retry() {
    if (chosen && state.value === 'failed') void attempt(chosen)
  }

  /** Gives up the picture chosen last; what is stored stays. */
  function discard() {
    turn++
    state.value = 'idle'
    forget()
  }

  /** Waits for the upload under way, a failed one tried again; gives what is wrong when that did not arrive. */
  async function settled() {
    retry()
    if (state.value === 'uploading')
      await new Promise((resolve) => watch(state, resolve, { once: true }))
    return state.value === 'failed' ? problem : undefined
  }

  onScopeDispose(discard)

  return { state, progress, address, send, retry, discard, settled }
}
