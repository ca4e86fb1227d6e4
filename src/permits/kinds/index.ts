import type { PermitKind, PermitRole } from '../kind'

/** What the lists need to know of a kind. The rest comes with its own file, when one is opened. */
export interface KnownKind {
  /** What it is called in `kinds`; the names of its pages in `src/pages.ts` begin with it. */
  key: string
  /** Two letters that the name of its picture carries. */
  code: string
  table: string
  /** The base of the form names that tasks carry. */
  form: string
  /** Whose hands it goes through beside the approvers', in the order of the numbers of their forms. */
  hands: readonly Exclude<PermitRole, 'fqr' | 'zst'>[]
  /** Its done page is told in which role the user handled the task. */
  doneByRole?: boolean
  load: () => Promise<PermitKind>
}

const known = (kind: KnownKind) => kind

export const kinds = {
  workAtHeight: known({
    key: 'workAtHeight',
    code: 'gc',
    table: 'act_biz_work_high',
    form: 'workHighForm',
    hands: ['jhr1', 'jhr2', 'ys'],
    doneByRole: true,
    load: async () => (await import('./workAtHeight')).workAtHeight,
  }),
  hotWork: known({
    key: 'hotWork',
    code: 'dh',
    table: 'act_biz_fire_work',
    form: 'fireWorkForm',
    hands: ['jhr1', 'jhr2', 'hy', 'ys'],
    load: async () => (await import('./hotWork')).hotWork,
  }),
  confinedSpace: known({
    key: 'confinedSpace',
    code: 'sx',
    table: 'act_biz_confined_space',
    form: 'confinedSpaceForm',
    hands: ['jhr1', 'jhr2', 'hy', 'ys'],
    load: async () => (await import('./confinedSpace')).confinedSpace,
  }),
  hoisting: known({
    key: 'hoisting',
    code: 'dz',
    table: 'act_biz_hoisting_work',
    form: 'hoistingWorkForm',
    hands: ['jhr1', 'ys'],
    load: async () => (await import('./hoisting')).hoisting,
  }),
  electricalConnection: known({
    key: 'electricalConnection',
    code: 'jz',
    table: 'act_biz_electrical_connect',
    form: 'electricalConnectForm',
    hands: ['jhr1', 'ys'],
    load: async () => (await import('./electricalConnection')).electricalConnection,
  }),
  hazardousMedium: known({
    key: 'hazardousMedium',
    code: 'wx',
    table: 'act_biz_hazardous_medium',
    form: 'hazardousMediumForm',
    hands: ['jhr1', 'jhr2', 'ys'],
    load: async () => (await import('./hazardousMedium')).hazardousMedium,
  }),
}

export const kindOfTable = (table: unknown): KnownKind | undefined =>
  Object.values(kinds).find((kind) => kind.table === table)

export const loadKinds = (): Promise<PermitKind[]> =>
  Promise.all(Object.values(kinds).map(({ load }) => load()))
