import { onScopeDispose, ref } from 'vue'

const second = 1000

/** Counts down to a moment that stays where it is: a phone that sleeps does not stretch the time. */
export function useCountdown(onEnd: () => void) {
  const left = ref(0)
  let timer: ReturnType<typeof setTimeout> | undefined

  function runTo(end: number) {
    clearTimeout(timer)
    left.value = Math.max(0, end - Date.now())
    if (left.value) timer = setTimeout(() => runTo(end), left.value % second || second)
    else onEnd()
  }

  const stop = () => clearTimeout(timer)
  onScopeDispose(stop)
  return { left, runTo, stop }
}

/** "09:05"; minutes are never wrapped into hours. */
export function clockText(milliseconds: number) {
  const seconds = Math.ceil(milliseconds / second)
  const two = (number: number) => String(number).padStart(2, '0')
  return `${two(Math.floor(seconds / 60))}:${two(seconds % 60)}`
}
