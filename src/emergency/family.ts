import type { PageTaking } from '@/pages'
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
    /** What the keys begin with by which the detail pages know a plan. */
    prefix: 'yjyl',
    ...drills,
  },
  {
    word: '响应',
    list: 'responses',
    pending: 'pendingResponse',
    done: 'doneResponse',
    picture: 'yjxybb',
    prefix: 'yjxy',
    ...responses,
  },
] as const

/** What the detail pages are told: the signed-in user's part in a plan, the plan itself, and its texts. */
export type PlanQuery = Record<
  'sgid' | `${(typeof families)[number]['prefix']}${'id' | 'name' | 'info' | 'time'}`,
  string
>

/** The family that the current page belongs to. */
export function useFamily() {
  const { name } = usePage()
  return families.find(({ list, pending, done }) => [list, pending, done].includes(name as never))!
}

/** The plan that a detail page was opened for, with its family. */
export function useOpenedPlan() {
  const family = useFamily()
  const { query } = usePage<PageTaking<PlanQuery>>()
  const { prefix, planId } = family
  return {
    family,
    id: query[`${prefix}id`],
    /** Names the plan in a request. */
    plan: { [planId]: query.sgid },
    name: query[`${prefix}name`],
    info: query[`${prefix}info`],
    time: query[`${prefix}time`],
  }
}
