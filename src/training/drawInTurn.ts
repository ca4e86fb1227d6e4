interface Task {
  place: Element
  draw: () => Promise<void>
  /** Aborted when the reader has gone on. */
  signal: AbortSignal
}

/** Down from the top of the screen; what lies above it comes last. */
function order({ place }: Task) {
  const { top, bottom } = place.getBoundingClientRect()
  return bottom > 0 ? top : Infinity
}

/** Draws pages one after the other, so that none takes time and network from the one that is being read. */
export function drawInTurn() {
  let waiting: Task[] = []
  let busy = false

  return async (task: Task) => {
    waiting.push(task)
    if (busy) return
    busy = true
    while (waiting.length) {
      // Before each drawing, touches are handled and other pages join the queue.
      await new Promise((resolve) => setTimeout(resolve))
      waiting = waiting.filter(({ signal }) => !signal.aborted).sort((a, b) => order(a) - order(b))
      const next = waiting.shift()
      if (!next) break
      const passed = new Promise((resolve) => next.signal.addEventListener('abort', resolve))
      await Promise.race([next.draw(), passed])
    }
    busy = false
  }
}
