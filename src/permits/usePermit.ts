import { computed, inject, provide, ref, shallowRef, type InjectionKey } from 'vue'
import { findPage, type PageTaking } from '@/pages'
import { atMost } from '@/shell/atMost'
import { http, refusalOf, resultOf } from '@/shell/http'
import { replace, usePage } from '@/shell/navigation'
import { store } from '@/shell/store'
import { tip } from '@/shell/tip'
import { dateNow } from '@/ui/dateText'
import { openChecks } from '@/ui/openChecks'
import { useFetched } from '@/ui/useFetched'
import { readNames } from './codecs'
import { companionOf, type Values } from './field'
import { rowsOf } from './kind'
import { permitPage, type PermitPage, type PermitQuery } from './permitPages'
import { listHistory, readPermit, savePermit, type HistoryStep } from './requests'
import { useMyDepartment } from './useMyDepartment'
import { applies, followingFrom, isMissing, valueOf } from './values'
import type { sortOut as SortOut } from './whatCounts'
import { timeProblem } from './workTime'

export type Permit = ReturnType<typeof createPermit>
const permitKey: InjectionKey<Permit> = Symbol('permit')

/** The permit that a component belongs to; a page of its own makes it. */
export function usePermit(): Permit {
  return inject(permitKey, undefined) ?? loaded(createPermit(permitPage(usePage().name)))
}

function loaded(permit: Permit) {
  if (!permit.record.value) void permit.load()
  return permit
}

/** A page does not wait longer for the history than this. */
const patience = 5000

/** Who has said yes to the times of a new permit is not asked again when he sends it. */
const askAboutTimes = openChecks()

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
export function createPermit(
  { kind, page, task }: PermitPage,
  query = usePage<PageTaking<PermitQuery>>().query,
  {
    /** Today the history counts from its first step that is over. */
    countsFromOne = false,
    /** A tick names who ticked. */
    ticksSign = true,
    /** Anybody can have said which permit it is. */
    isForeign = usePage().fromLink,
  } = {},
) {
  const { isTop } = usePage()
  const isNew = page === kind.create

  const record = shallowRef<Values | undefined>(isNew && !isForeign ? {} : undefined)
  const starts = shallowRef<Values>({})
  const edits = shallowRef<Values>({})
  /** What the page knows beside the record. */
  const facts = shallowRef<Values>({
    applicationStatus: query.spstatus,
    applicationResult: query.spresult,
  })
  let told: Promise<HistoryStep[]> | undefined
  async function listSteps() {
    if (!query.procInstId) return []
    return resultOf(await http.get(listHistory, { process: query.procInstId })) ?? []
  }
  const history = useFetched(() => (told = listSteps()))
  /** Comes with the first stored record: a new permit does without it. */
  const sort = shallowRef<typeof SortOut>()
  const rounds = computed(
    () => record.value && sort.value?.(record.value, { kind, task, query, steps: history.data }),
  )
  const values = computed<Values>(() => ({
    ...record.value,
    ...rounds.value?.current,
    ...starts.value,
    ...edits.value,
    ...facts.value,
  }))
  /** Why there is no record, as far as the server tells. */
  const failure = shallowRef<{ reason?: string }>()
  /** The required fields that the last submit found empty. */
  const missing = shallowRef<readonly string[]>([])
  const editing = ref(false)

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

  /**
   * A link could show one permit and decide another, or send a new one another way: only the user's own
   * lists tell what belongs together.
   */
  async function openOwn() {
    const { findOwn } = await import('./lists/lists')
    const own = await findOwn(query)
    if (!isTop.value) throw new Error('The user has gone on')
    const page = own && findPage(own[0])
    if (page) return replace(page, own[1])
    tip.toast(isNew ? '该作业票不在您的模板中' : '该作业票不在您的待办中')
    return replace(isNew ? 'permitTemplates' : 'permitTasks')
  }

  async function load() {
    failure.value = undefined
    try {
      if (isForeign && page !== kind.done) return await openOwn()
      void loadFirstApprover()
      if (history.failed) void history.load()
      const asked = { tableId: query.tableid, tableName: kind.table }
      const [answer, { sortOut }] = await Promise.all([
        http.get(readPermit, asked),
        import('./whatCounts'),
      ])
      const stored = resultOf(answer)
      if (!stored?.id) throw new Error('The server gave no record')
      // Only the history tells what of it still counts.
      await atMost(patience, told!)
      sort.value = sortOut
      record.value = { ...stored, ...followingFrom(kind, stored, Object.keys(kind.fields)) }
    } catch (error) {
      failure.value = { reason: refusalOf(error) }
    }
  }

  /** Where the sheet says who gets the permit first. */
  async function loadFirstApprover() {
    if (!rowsOf(page.sheet).some(({ field }) => field === 'firstApprover')) return
    const answer = await import('./applying')
      .then(({ findFirst }) => findFirst(query, kind.table))
      .catch(() => undefined)
    facts.value = {
      ...facts.value,
      firstApprover: answer?.user?.realname || answer?.user?.username,
    }
  }

  function change(changes: Values) {
    const others = followingFrom(kind, changes, Object.keys(changes))
    edits.value = { ...edits.value, ...changes, ...others }
  }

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

  /** Asks whether work is really to end before it has begun, or before it is applied for. */
  async function checkTimes() {
    const { startTime, endTime } = values.value
    const title = timeProblem(kind, 'endTime', values.value)
    return askAboutTimes(title ? [String(startTime), String(endTime)] : [], {
      title: title ?? '',
      message: `开始：${startTime}\n结束：${endTime}`,
      back: '修改时间',
      show: () => (missing.value = ['endTime']),
    })
  }

  /** What a save of the page sends. */
  function body() {
    const saves = page.saves ?? ''
    const names = readNames((isNew && kind.create.order) || saves)
    const tableId = isNew && kind.create.sendsTableId ? '' : record.value?.id
    return {
      procDefId: query.procdefid,
      procDeTitle: query.zypmbname ?? '',
      tableName: kind.table,
      ...(tableId === undefined ? {} : { tableId }),
      filedNames: saves,
      ...Object.fromEntries(names.map((key) => [key, valueOf(kind, key, values.value)])),
    }
  }

  /** The edits that the server holds. */
  let saved = edits.value

  async function save() {
    const sent = edits.value
    const answer = await http.post(savePermit, body())
    if (answer.success) saved = sent
    return answer
  }

  const permit = {
    kind,
    page,
    task,
    query,
    record,
    edits,
    values,
    /** What was confirmed, measured or said in an earlier round, and does not count any more. */
    former: computed<Values>(() => rounds.value?.former ?? {}),
    failure,
    department,
    history,
    missing,
    editing,
    load,
    change,
    changePerson: (key: string, person: Person) => change(personValues(key, person)),
    changed: () => edits.value !== saved,
    check,
    checkTimes,
    checkApplication: async () => check() ?? (await checkTimes()),
    body,
    save,
    countsFromOne,
    ticksSign,
  }
  provide(permitKey, permit)
  return permit
}
