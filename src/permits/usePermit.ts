import { computed, inject, provide, reactive, ref, shallowRef, type InjectionKey } from 'vue'
import { displayName } from '@/directory'
import type { PageTaking } from '@/pages'
import { http, reasonOf, resultOf } from '@/shell/http'
import { usePage } from '@/shell/navigation'
import { store } from '@/shell/store'
import { dateNow } from '@/ui/dateText'
import { useFetched } from '@/ui/useFetched'
import type { Step } from '@/ui/useSubmit'
import { changeAnalyses, noMeasure, readNames, type Measure, type RowChanges } from './codecs'
import { companionOf, type Values } from './field'
import { stepNumbers } from './history'
import { rowsOf, type Condition } from './kind'
import { answeredBy } from './measures'
import { permitPage, type PermitPage, type PermitQuery } from './permitPages'
import { listHistory, readPermit, savePermit, withdraw, type HistoryStep } from './requests'
import { useMyDepartment } from './useMyDepartment'
import { applies, followingFrom, isMissing, valueOf } from './values'

export type Permit = ReturnType<typeof createPermit>
const permitKey: InjectionKey<Permit> = Symbol('permit')

/** The permit that a component belongs to; the page, which asks first, creates it. */
export function usePermit(): Permit {
  const given = inject(permitKey, undefined)
  if (given) return given
  const { name, query } = usePage<PageTaking<PermitQuery>>()
  return createPermit(permitPage(name), query)
}

export interface Person {
  username: string
  realname: string
}
export const me = (): Person => ({
  username: store.username ?? '',
  realname: store.realname ?? '',
})

/**
 * The permit of a page, for all that stands on it: the record as the server gave it, beneath what the
 * page starts with, beneath what the user changed. An answer that comes late can therefore never undo
 * an entry.
 */
export function createPermit({ kind, page, task }: PermitPage, query: Partial<PermitQuery>) {
  const isNew = page === kind.create

  const record = shallowRef<Values | undefined>(isNew ? {} : undefined)
  const starts = shallowRef<Values>({})
  const edits = shallowRef<Values>({})
  /** What the page knows beside the record. */
  const facts = shallowRef<Values>({
    applicationStatus: query.spstatus,
    applicationResult: query.spresult,
  })
  /** Lists that several people may write at a time: edits hold what they do to single rows. */
  const readings = readNames(page.saves).filter((key) => kind.fields[key]?.input === 'analyses')
  const valuesWith = (edits: Values): Values => ({
    ...record.value,
    ...starts.value,
    ...edits,
    ...Object.fromEntries(
      readings.map((key) => [key, changeAnalyses(record.value?.[key], edits[key] as RowChanges)]),
    ),
    ...facts.value,
  })
  const values = computed(() => valuesWith(edits.value))
  /** Why there is no record, as far as the server tells. */
  const failure = shallowRef<{ reason?: string }>()
  const history = useFetched(async () => {
    if (!query.procInstId) return []
    return resultOf(await http.get(listHistory, { process: query.procInstId })) ?? []
  })
  /** The required fields that the last submit found empty. */
  const missing = shallowRef<readonly string[]>([])
  const editing = ref(query.editing === true)

  const personValues = (key: string, { username, realname }: Person): Values => ({
    [key]: username,
    [companionOf(key, kind.fields[key]!)]: realname,
  })

  function startWith(more: Values) {
    starts.value = { ...starts.value, ...more }
  }
  for (const [key, start] of Object.entries(page.starts ?? {})) {
    if (start === 'me') startWith(personValues(key, me()))
    if (start === 'now') startWith({ [key]: dateNow('second') })
    if (start === 'empty') startWith({ [key]: '' })
  }
  const department = useMyDepartment(kind, page, startWith)
  for (const [key, field] of Object.entries(kind.fields)) {
    if (isNew && field.input === 'fixed') startWith({ [key]: field.text })
  }

  async function read() {
    const asked = { tableId: query.tableid, tableName: kind.table }
    const answer = await http.get(readPermit, asked)
    const stored = resultOf(answer)
    if (!stored?.id) throw new Error('The server gave no record')
    record.value = { ...stored, ...followingFrom(kind, stored, Object.keys(kind.fields)) }
    return answer
  }

  async function load() {
    failure.value = undefined
    await read().catch((error) => (failure.value = { reason: reasonOf(error) }))
  }

  /** For a sheet that says who gets the permit first. */
  async function loadFirstApprover() {
    const { findFirst } = await import('./applying')
    const first = await findFirst(query, kind.table)
    facts.value = { ...facts.value, firstApprover: first && displayName(first) }
  }

  if (!isNew) {
    void load()
    if (rowsOf(page.sheet).some(({ field }) => field === 'firstApprover')) void loadFirstApprover()
  }

  function change(changes: Values) {
    const others = followingFrom(kind, changes, Object.keys(changes))
    edits.value = { ...edits.value, ...changes, ...others }
  }
  const changeReadings = (key: string, changes: RowChanges) =>
    change({ [key]: { ...(edits.value[key] as RowChanges), ...changes } })

  /** The message of the page's first check that fails; the sheet marks all that is missing. */
  function check(): string | undefined {
    const failed = (page.checks ?? []).flatMap(([message, ...fields]) =>
      fields
        .filter((key) => applies(kind, key, values.value) && isMissing(kind, key, values.value))
        .map((key) => ({ message, key })),
    )
    missing.value = failed.map(({ key }) => key)
    return failed[0]?.message
  }

  /** What a save of the page sends: with the present changes, or with those of an earlier try. */
  function body(changed = edits.value) {
    const values = valuesWith(changed)
    const saves = page.saves ?? ''
    const tableId = isNew && kind.create.sendsTableId ? '' : record.value?.id
    return {
      procDefId: query.procdefid,
      procDeTitle: query.zypmbname,
      tableName: kind.table,
      ...(tableId === undefined ? {} : { tableId }),
      filedNames: saves,
      ...Object.fromEntries(readNames(saves).map((key) => [key, valueOf(kind, key, values)])),
    }
  }

  const permit = {
    kind,
    page,
    task,
    query,
    record,
    edits,
    values,
    failure,
    department,
    history,
    missing,
    editing,
    /** Whether the task is passed, once that is decided. */
    passing: ref<boolean | undefined>(true),
    comments: reactive({ pass: '同意', reject: '不同意' }),
    /** What stands in the entry form that is open within the sheet; until it closes, nothing can be decided. */
    entry: ref<Record<string, string>>(),
    load,
    change,
    changeReadings,
    changePerson: (key: string, person: Person) => change(personValues(key, person)),
    check,
    body,
    /** Somebody else may have recorded readings since the page was opened. */
    save: (): Step[] => [
      ...(readings.length ? [read] : []),
      () => http.post(savePermit, permit.body()),
    ],
    withdraw: (reason: string) =>
      http.post(withdraw, { procInstId: query.procInstId, id: query.zypid, reason }),
    /** What a tick changes in a measure beside itself: it names who ticked, and taking it back names nobody. */
    signature: (isTicked: boolean): Partial<Measure> => (isTicked ? answeredBy(me()) : noMeasure),
    numberSteps: (steps: readonly HistoryStep[]) => stepNumbers(steps, Boolean(task)),
    holds: (condition: Condition | undefined) =>
      !condition ||
      (condition === 'passing' ? permit.passing.value === true : condition === query.shituno),
  }
  provide(permitKey, permit)
  return permit
}
