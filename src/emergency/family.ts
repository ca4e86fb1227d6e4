import { usePage } from '@/shell/navigation'
import { drills, responses } from './requests'

/** Drills and responses are handled alike; all that tells them apart stands here. */
const families = [
  {
    word: '演练',
    list: 'drills',
    pending: 'pendingDrill',
    done: 'doneDrill',
    picture: 'yjylmm',
    /** What the keys begin with that a list passes to its detail pages. */
    query: 'yjyl',
    ...drills,
  },
  {
    word: '响应',
    list: 'responses',
    pending: 'pendingResponse',
    done: 'doneResponse',
    picture: 'yjxybb',
    query: 'yjxy',
    ...responses,
  },
] as const

export type Family = (typeof families)[number]

/** The family that the current page belongs to. */
export function useFamily(): Family {
  const { name } = usePage()
  return families.find(({ list, pending, done }) => [list, pending, done].includes(name as never))!
}
