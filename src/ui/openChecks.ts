import { confirm } from '@/shell/tip'

interface Question {
  title: string
  message: string
  /** The button that leads back to the open checks, and what it does. */
  back: string
  show: () => void
}

/**
 * Asks before a form goes out with checks left open, once for the same ones. Gives what is wrong with
 * the form when the user goes back to them.
 */
export function openChecks() {
  let accepted = ''
  return async (open: readonly (number | string)[], { title, message, back, show }: Question) => {
    const left = open.join()
    if (!left || left === accepted) return undefined
    if (await confirm({ title, message, confirm: '仍然提交', cancel: back })) {
      accepted = left
      return undefined
    }
    show()
    return title
  }
}
