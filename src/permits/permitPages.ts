import type { Page, PermitKind, PermitRole, Task } from './kind'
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
  /** The web page that stands on the permit. */
  subUrl: string
}

export interface PermitPage {
  kind: PermitKind
  /** What the kind tells of the page. */
  page: Page
  /** The same, where a task is handled. */
  task?: Task
}

export const pageNames = ({ code }: PermitKind) => ({
  create: `zypdb${code}fqr`,
  application: `zypsqinfo${code}`,
  view: `zypsqlook${code}`,
  done: `zypyibinfo${code}`,
  task: (task: Task) => `zypdb${code}${task.page}`,
})

const pages = new Map<string, PermitPage>()
const forms = new Map<string, { kind: PermitKind; role: PermitRole; page: string }>()

for (const kind of kinds) {
  const names = pageNames(kind)
  for (const page of ['create', 'application', 'view', 'done'] as const) {
    pages.set(names[page], { kind, page: kind[page] })
  }
  forms.set(`${kind.form}1`, { kind, role: 'fqr', page: names.application })
  for (const task of kind.tasks) {
    const name = names.task(task)
    pages.set(name, { kind, page: task, task })
    forms.set(kind.form + task.form, { kind, role: task.role, page: name })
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
