import type { Form, PermitKind, PermitRole, Task } from './kind'
import { kinds } from './kinds'

/** The values that travel to a permit's pages, as the lists got them from the server. */
export interface PermitQuery {
  /** The application on the applicant's pages, the task on the others. */
  zypid: string
  tableid: string
  tablename: string
  procdefid: string
  procInstId: string
  zypmbname: string
  zyptittle: string
  spstatus: number
  spresult: number
  currActId: string
  opinion: string
  youxianji: number
  shituno: PermitRole
  /** How the switches of the applicant's page stand; a refresh finds them so. */
  editing: boolean
  again: boolean
}

export interface PermitPage {
  kind: PermitKind
  /** What the kind tells of the page. */
  page: Form
  /** The same, where a task is handled. */
  task?: Task
}

type Hand = Task['role']

const handNames: Record<Hand, string> = {
  jhr1: 'FirstGuardian',
  jhr2: 'SecondGuardian',
  hy: 'Analyst',
  zst: 'Approvers',
  ys: 'Acceptor',
}

/** The rows of a kind in `src/pages.ts`. */
export const pageNames = ({ key }: PermitKind) => ({
  create: `${key}Create`,
  application: `${key}Application`,
  view: `${key}View`,
  done: `${key}Done`,
  task: (role: Hand) => key + handNames[role],
})

/** The form that the server names for a role; that of the approvers has no number. */
export function formOf({ form, tasks }: PermitKind, role: PermitRole) {
  const numbered = ['fqr', ...tasks.map((task) => task.role)].filter((one) => one !== 'zst')
  return role === 'zst' ? form : form + (1 + numbered.indexOf(role))
}

const pages = new Map<string, PermitPage>()
const forms = new Map<string, { kind: PermitKind; role: PermitRole; page: string }>()

for (const kind of kinds) {
  const names = pageNames(kind)
  for (const page of ['create', 'application', 'view', 'done'] as const)
    pages.set(names[page], { kind, page: kind[page] })
  forms.set(formOf(kind, 'fqr'), { kind, role: 'fqr', page: names.application })
  for (const task of kind.tasks) {
    const { role } = task
    pages.set(names.task(role), { kind, page: task, task })
    forms.set(formOf(kind, role), { kind, role, page: names.task(role) })
  }
}

/** One component draws a page of every kind; the page's name tells which it is. */
export function permitPage(name: string): PermitPage {
  const page = pages.get(name)
  if (!page) throw new Error(`${name} is no page of a permit`)
  return page
}

const formsRoot = '@/views/qelv_kmrt/activiti/form/'

/** Where a task is handled, by the form that the server names for it. */
export const pageOfForm = (routeName: string | undefined) =>
  routeName?.startsWith(formsRoot) ? forms.get(routeName.slice(formsRoot.length)) : undefined
