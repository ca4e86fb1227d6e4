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
import { reasonOf } from '@/shell/http'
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
    /** Whether a picture is on its way. */
    isPending: () => [...uploads].some((upload) => upload.isPending()),
    /** Waits for them; gives what went wrong with the first one that failed meanwhile. */
    async settled() {
      const problems = await Promise.all([...uploads].map((upload) => upload.settled()))
      return problems.find(Boolean)
    },
  }
}

/**
 * The upload behind one picture of a form, whose stored path is `path`. Until it has worked, the former
 * picture stays; of several the one chosen last counts.
 */
export function useUpload(
  path: Ref<string | null | undefined>,
  /** Comes into sight when a submit waited for the picture in vain. */
  place: Readonly<Ref<HTMLElement | null>>,
) {
  const state = ref<'idle' | 'uploading' | 'failed'>('idle')
  const progress = ref(0)
  /** What was sent from here is shown from the phone itself. */
  const own = shallowRef({ path: '', address: '' })
  const address = computed(() =>
    path.value === own.value.path ? own.value.address : storedFile(path.value),
  )
  const forget = () => URL.revokeObjectURL(own.value.address)

  let chosen: File
  let turn = 0
  let problem = ''

  async function send(file: File) {
    chosen = file
    const mine = ++turn
    state.value = 'uploading'
    progress.value = 0
    try {
      const picture = await shrinkPicture(file)
      const stored = await upload(picture, {
        onProgress: (part) => {
          if (mine === turn) progress.value = part
        },
      })
      if (mine !== turn) return
      forget()
      own.value = { path: stored, address: URL.createObjectURL(picture) }
      path.value = stored
      state.value = 'idle'
    } catch (error) {
      if (mine !== turn) return
      problem = withReason('上传失败，请重试', reasonOf(error))
      tip.error(problem)
      state.value = 'failed'
    }
  }

  const isPending = () => state.value === 'uploading'

  async function settled() {
    if (!isPending()) return undefined
    await new Promise((resolve) => watch(state, resolve, { once: true }))
    if (state.value !== 'failed') return undefined
    place.value?.scrollIntoView({ behavior: 'smooth', block: 'center' })
    return problem
  }

  const uploads = hasInjectionContext() ? inject(uploadsKey, undefined) : undefined
  const mine: Upload = { isPending, settled }
  uploads?.add(mine)
  onScopeDispose(() => {
    uploads?.delete(mine)
    turn++
    state.value = 'idle'
    forget()
  })

  return { state, progress, address, send, retry: () => send(chosen), settled }
}
