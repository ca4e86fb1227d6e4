import type { Form, PermitKind, PermitRole, Task } from './kind'
import { kinds, type KnownKind } from './kinds'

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
export const pageNames = ({ key }: KnownKind) => ({
  create: `${key}Create`,
  application: `${key}Application`,
  view: `${key}View`,
  done: `${key}Done`,
  task: (role: Hand) => key + handNames[role],
})

/** The form that the server names for a role; that of the approvers has no number. */
export const formOf = ({ form, hands }: KnownKind, role: PermitRole) =>
  role === 'zst' ? form : form + (1 + ['fqr', ...hands].indexOf(role))

/** What a page is for, known without the rest of its kind. */
interface Place {
  kind: KnownKind
  page?: 'create' | 'application' | 'view' | 'done'
  role?: Hand
}
const places = new Map<string, Place>()
const forms = new Map<string, { kind: KnownKind; role: PermitRole; page: string }>()

for (const kind of Object.values(kinds)) {
  const names = pageNames(kind)
  for (const page of ['create', 'application', 'view', 'done'] as const)
    places.set(names[page], { kind, page })
  forms.set(formOf(kind, 'fqr'), { kind, role: 'fqr', page: names.application })
  for (const role of ['zst', ...kind.hands] as const) {
    places.set(names.task(role), { kind, role })
    forms.set(formOf(kind, role), { kind, role, page: names.task(role) })
  }
}

export const placeOf = (name: string) => places.get(name)

const loaded = new Map<string, PermitPage>()

/** Only the kind that is opened comes over the network. */
export async function loadPermitPage(name: string) {
  const place = placeOf(name)
  if (!place) return
  const kind = await place.kind.load()
  const task = kind.tasks.find(({ role }) => role === place.role)
  loaded.set(name, { kind, page: task ?? kind[place.page!], task })
}

/** One component draws a page of every kind; the page's name tells which it is. */
export function permitPage(name: string): PermitPage {
  const page = loaded.get(name)
  if (!page) throw new Error(`${name} is no page of a permit`)
  return page
}

const formsRoot = '@/views/qelv_kmrt/activiti/form/'

/** Where a task is handled, by the form that the server names for it. */
export const pageOfForm = (routeName: string | undefined) =>
  routeName?.startsWith(formsRoot) ? forms.get(routeName.slice(formsRoot.length)) : undefined
