import { usePage } from '@/shell/navigation'

/** Drills and responses are handled alike; all that tells them apart stands here. */
const families = [
  {
    word: '演练',
    list: 'yjyanlian',
    pending: 'yjylnodo',
    done: 'yjyldone',
    picture: 'yjylmm',
    /** What the keys begin with that a list passes to its detail pages. */
    query: 'yjyl',
    planId: 'drillId',
    plansPath: '/emer/emerDrillPlanLog/getDrillPlanLogList',
    stepsPath: '/emer/emerDrill/getDrillPlan',
    markPath: '/emer/emerDrillPlanLog/edit',
    logPath: '/emer/emerDrillPlanLog/getDrillLog',
  },
  {
    word: '响应',
    list: 'yjxiangy',
    pending: 'yjxynodo',
    done: 'yjxydone',
    picture: 'yjxybb',
    query: 'yjxy',
    planId: 'accidentId',
    plansPath: '/emer/emerAccidentPlanLog/getAccidentPlanLogList',
    stepsPath: '/emer/emerAccident/getAccidentPlan',
    markPath: '/emer/emerAccidentPlanLog/edit',
    logPath: '/emer/emerAccidentPlanLog/getAccidentLog',
  },
] as const

export type Family = (typeof families)[number]

/** The family that the current page belongs to. */
export function useFamily(): Family {
  const { name } = usePage()
  return families.find(({ list, pending, done }) => [list, pending, done].includes(name as never))!
}
