import {
  computed,
  hasInjectionContext,
  inject,
  onScopeDispose,
  provide,
  ref,
  shallowReactive,
  shallowRef,
  watch,
  type InjectionKey,
  type Ref,
} from 'vue'
import { storedFile } from '@/shell/files'
import { refusalOf } from '@/shell/http'
import { tip, withReason } from '@/shell/tip'
import { upload } from './upload'
import { shrinkPicture } from './shrinkPicture'

interface Upload {
  isPending: () => boolean
  settled: () => Promise<string | undefined>
}
const uploadsKey: InjectionKey<Set<Upload>> = Symbol('uploads')

/** The uploads behind all pictures of a form, wherever they stand in it. */
export function useUploads() {
  const uploads = shallowReactive(new Set<Upload>())
  provide(uploadsKey, uploads)
  return {
    /** Whether a picture was chosen that is not stored yet. */
    isPending: () => [...uploads].some((upload) => upload.isPending()),
    /** Waits for them; gives what is wrong with the first one that did not arrive. */
    async settled() {
      const problems = await Promise.all([...uploads].map((upload) => upload.settled()))
      return problems.find(Boolean)
    },
  }
}

/**
 * The upload behind one picture of a form, whose stored path is `path`. The picture chosen last
 * wins, and a former one is only replaced by an upload that has worked.
 */
export function useUpload(
  path: Ref<string | null | undefined>,
  /** Comes into sight when the form cannot be sent without it. */
  place?: Readonly<Ref<HTMLElement | null>>,
) {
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
      const stored = await upload(await shrinkPicture(file), {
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
      problem = withReason('上传失败，请重试', refusalOf(error))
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
    if (state.value !== 'failed') return undefined
    place?.value?.scrollIntoView({ behavior: 'smooth', block: 'center' })
    return problem
  }

  const uploads = hasInjectionContext() ? inject(uploadsKey, undefined) : undefined
  const mine: Upload = { isPending: () => state.value !== 'idle', settled }
  uploads?.add(mine)
  onScopeDispose(() => {
    uploads?.delete(mine)
    discard()
  })

  return { state, progress, address, send, retry, discard, settled }
}
