import { storage } from '@/shell/storage'
import type { Values } from '../field'

/** What this phone has sent for the last few tasks: who comes back to one of them finds it as his own. */
type Sent = [task: string | undefined, values: Values]
const key = 'SENT_FOR_TASKS'
const all = () => storage.get<Sent[]>(key) ?? []

export const sentFor = (task: string | undefined) => all().find(([one]) => one === task)?.[1]

export function keepSent(task: string | undefined, values: Values) {
  const others = all().filter(([one]) => one !== task)
  storage.set(key, [[task, values], ...others.slice(0, 4)])
}
