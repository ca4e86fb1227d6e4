import { onScopeDispose, ref, watch } from 'vue'
import { serverTime } from '@/shell/serverTime'

const second = 1000

/** Counts down to a moment at the server. What is left is unknown until the server has told the time. */
export function useCountdown(onEnd: () => void) {
  const left = ref<number>()
  let end = NaN
  let timer: ReturnType<typeof setTimeout> | undefined

  function count() {
    clearTimeout(timer)
    const time = end - serverTime()
    if (Number.isNaN(time)) return
    left.value = Math.max(0, time)
    if (left.value) timer = setTimeout(count, left.value % second || second)
    else onEnd()
  }

  function runTo(moment = NaN) {
    end = moment
    count()
  }

  watch(serverTime, count)
  onScopeDispose(() => runTo())
  return { left, runTo }
}

/** "09:05"; minutes are never wrapped into hours. */
export function clockText(milliseconds?: number) {
  if (milliseconds === undefined) return '--:--'
  const seconds = Math.ceil(milliseconds / second)
  const two = (number: number) => String(number).padStart(2, '0')
  return `${two(Math.floor(seconds / 60))}:${two(seconds % 60)}`
}
