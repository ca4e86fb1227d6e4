import { computed, inject, provide, ref, shallowRef, type InjectionKey } from 'vue'
import { http } from '@/shell/http'
import { usePage } from '@/shell/navigation'
import { store } from '@/shell/store'
import { dateColumns, dateText } from '@/ui/dateText'
import {
  companionOf,
  namesOf,
  type Check,
  type Condition,
  type Page,
  type Saving,
  type Values,
} from './kind'
import { permitPage, type PermitQuery } from './permitPages'
import { applies, isMissing, valueOf } from './values'

export type Permit = ReturnType<typeof usePermit>
const permitKey: InjectionKey<Permit> = Symbol('permit')

/** The permit whose sheet a component belongs to. */
export function useSheetPermit(): Permit {
  const permit = inject(permitKey)
  if (!permit) throw new Error('There is no permit around this component')
  return permit
}

export const me = () => ({ username: store.username ?? '', realname: store.realname ?? '' })

/**
 * A permit on a page: the record as the server gave it, beneath what the page starts with, beneath
 * what the user changed. An answer that comes late can therefore never undo an entry.
 */
export function usePermit({ sheet, starts: presets = {} }: Page & Saving) {
  const page = usePage<PermitQuery>()
  const { kind, type } = permitPage(page.name)
  const { query } = page

  const record = shallowRef<Values>()
  const starts = shallowRef<Values>(startValues())
  const edits = shallowRef<Values>({})
  /** What the page knows beside the record. */
  const facts = shallowRef<Values>({
    applicationStatus: query.spstatus,
    applicationResult: query.spresult,
  })
  const values = computed<Values>(() => ({
    ...record.value,
    ...starts.value,
    ...edits.value,
    ...facts.value,
  }))
  const failed = ref(false)
  /** The required fields that the last submit found empty. */
  const missing = shallowRef<readonly string[]>([])
  const editing = ref(false)
  const passing = ref(true)
  /** An entry form within the sheet is open, so nothing can be decided yet. */
  const entering = ref(false)

  function startValues(): Values {
    const values: Record<string, unknown> = {}
    for (const [key, start] of Object.entries(presets)) {
      if (start === 'me') Object.assign(values, personValues(key, me()))
      if (start === 'now') values[key] = dateText(dateColumns('', 'second'))
      if (start === 'empty') values[key] = ''
    }
    return values
  }

  function personValues(key: string, { username, realname }: ReturnType<typeof me>): Values {
    return { [key]: username, [companionOf(key, kind.fields[key]!)]: realname }
  }

  async function load() {
    failed.value = false
    void loadFirstApprover()
    const answer = await http
      .get<Values>('/actBusiness/getForm', { tableId: query.tableid, tableName: kind.table })
      .catch(() => undefined)
    if (answer?.success && answer.result?.id) record.value = answer.result
    else failed.value = true
  }

  /** Who gets the permit first, where the sheet says it. */
  async function loadFirstApprover() {
    const rows = sheet.flatMap((section) => (section.type === 'card' ? section.rows : []))
    if (!rows.some(({ field }) => field === 'firstApprover')) return
    const { procdefid: procDefId, tableid: tableId } = query
    const answer = await http
      .get<{ users?: { realname?: string }[] }>('/actProcessIns/getFirstNode', {
        procDefId,
        tableId,
        tableName: kind.table,
      })
      .catch(() => undefined)
    facts.value = { ...facts.value, firstApprover: answer?.result?.users?.at(-1)?.realname }
  }

  function change(changes: Values) {
    edits.value = { ...edits.value, ...changes }
  }

  /** The message of the first check that fails; the sheet marks all that is missing. */
  function check(checks: readonly Check[] = []): string | undefined {
    const failed = checks.flatMap(([message, ...fields]) =>
      fields
        .filter((key) => applies(kind, key, values.value) && isMissing(kind, key, values.value))
        .map((key) => ({ message, key })),
    )
    missing.value = failed.map(({ key }) => key)
    return failed[0]?.message
  }

  /** The body of a save. Only a permit that exists has a `tableId`. */
  function body(saves: string, tableId = record.value?.id) {
    return {
      procDefId: query.procdefid,
      procDeTitle: query.zypmbname ?? '',
      tableName: kind.table,
      ...(tableId === undefined ? {} : { tableId }),
      filedNames: saves,
      ...Object.fromEntries(namesOf(saves).map((key) => [key, valueOf(kind, key, values.value)])),
    }
  }

  async function save(saves: string) {
    const sent = edits.value
    const stored = values.value
    const answer = await http.post('/actBusiness/editFormPhone', body(saves), { quiet: true })
    if (answer.success && edits.value === sent) {
      record.value = stored
      edits.value = {}
    }
    return answer
  }

  const permit = {
    kind,
    query,
    ofTask: type === 'task',
    record,
    starts,
    facts,
    values,
    failed,
    missing,
    editing,
    passing,
    entering,
    load,
    change,
    changePerson: (key: string, person: ReturnType<typeof me>) => change(personValues(key, person)),
    check,
    body,
    save,
    changed: () => Object.keys(edits.value).length > 0,
    undo: () => (edits.value = {}),
    holds: (condition: Condition | undefined) =>
      !condition ||
      (condition === 'passing' ? passing.value : condition === (query.shituno ?? 'zst')),
  }
  provide(permitKey, permit)
  return permit
}
