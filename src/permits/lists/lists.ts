/*
 * Describes four lists: how each loads a page of rows, what stands on a card, and which page and
 * query a row leads to. Templates and applications find their kind by table, tasks by the form in
 * routeName; where nothing matches, the row leads nowhere. The queries build on each other,
 * taskQuery extending permitQuery and each list adding what is its own.
 */
import { http, recordsOf } from '@/shell/http'
import type { RecordLine } from '@/ui/RecordCard.vue'
import { kindOfTable } from '../kinds'
import { pageNames, pageOfForm, type PermitQuery } from '../permitPages'
import { listTemplates, type ListRow } from '../requests'
import { formatDuring } from '../history'
import { myApplications, myDoneTasks, myTasks } from '../myPermits'
import { applicationStatus, priorities, results, statuses, type State } from '../states'

type Lines = (row: ListRow) => RecordLine[]

type Destination = readonly [page: string, query: Partial<PermitQuery>]

interface PermitList {
  /** The first line is the card's heading. */
  lines: Lines
  /** Shown for a permit of no known kind. */
  picture: string
  load: (pageNo: number, keyword: string) => Promise<ListRow[]>
  /** Whether the server searches these rows; the others are searched by what stands on their cards. */
  serverSearches?: boolean
  /** Nothing for a permit of a kind that has no pages. */
  leadsTo: (row: ListRow) => Destination | undefined
}

/**
 * The comparison is strict, so a code of another type than the id finds nothing. The line then
 * keeps its label, with neither text nor colour.
 */
const stateLine = (label: string, states: readonly State[], code: unknown): RecordLine => {
  const state = states.find(({ id }) => id === code)
  return [label, state?.name, state?.colour]
}

const permitQuery = (row: ListRow) => ({
  zypid: row.id,
  tableid: row.tableId,
  tablename: row.tableName,
  procdefid: row.procDefId,
  procInstId: row.procInstId,
  zypmbname: row.processName,
})

/**
 * In a task row, name is that of the task and processName that of the process, so the title comes
 * from name here; applications take it from title.
 */
const taskQuery = (row: ListRow) => ({
  ...permitQuery(row),
  zyptittle: row.name,
  currActId: row.key,
  youxianji: row.priority,
})

/**
 * A missing version gives undefined instead of the text "v.undefined".
 */
const templateLines: Lines = (row) => [
  ['模板名称', row.name],
  ['模板描述', row.description],
  ['版本号码', row.version ? `v.${row.version}` : undefined],
  ['模板状态', row.status === 1 ? '已激活' : '未激活', row.status === 1 ? 'green' : 'red'],
  ['创建时间', row.createTime],
  ['更新时间', row.updateTime],
]

const applicationLines: Lines = (row) => [
  ['作业标题', row.title],
  ['所属流程', row.processName],
  ['当前环节', row.currTaskName],
  stateLine('审批状态', statuses, row.status),
  stateLine('审批结果', results, row.result),
  ['创建时间', row.createTime],
  ['申请时间', row.applyTime],
]

const taskLines: Lines = (row) => [
  ['任务名称', row.name],
  ['所属流程', row.processName],
  ['委托人', row.owner],
  ['发起人', row.applyer],
  stateLine('优先级', priorities, row.priority),
]

/** The applicant can still change it and send it. */
const isOpen = ({ status }: ListRow) =>
  status === applicationStatus.draft || status === applicationStatus.withdrawn

export const lists: Record<string, PermitList> = {
  permitTemplates: {
    lines: templateLines,
    picture: 'zypsq',
    async load(pageNo) {
      // Status 1 is what templateLines shows as 已激活, so only such templates are asked for.
      const query = { status: 1, roles: true, zx: 1, pageNo }
      return recordsOf(await http.get(listTemplates, query))
    },
    leadsTo({ id, name, businessTable }) {
      const kind = kindOfTable(businessTable)
      if (!kind) return undefined
      const query = { procdefid: id, zypmbname: name, tablename: businessTable }
      return [pageNames(kind).create, query]
    },
  },

  permitApplications: {
    lines: applicationLines,
    picture: 'zypsq',
    // The keyword is left unused: without serverSearches the rows are searched by their cards.
    load: (pageNo) => myApplications(pageNo),
    leadsTo(row) {
      const kind = kindOfTable(row.tableName)
      if (!kind) return undefined
      const { application, view } = pageNames(kind)
      const { title: zyptittle, status: spstatus, result: spresult } = row
      // A draft or withdrawn application opens on the page where it can be changed, any other on
      // the view. Both get the same query.
      return [
        isOpen(row) ? application : view,
        { ...permitQuery(row), zyptittle, spstatus, spresult },
      ]
    },
  },

  permitTasks: {
    lines: (row) => [
      ...taskLines(row),
      ['流程状态', row.isSuspended ? '已挂起' : '已激活', row.isSuspended ? 'red' : 'green'],
      ['创建时间', row.createTime],
    ],
    picture: 'zypdb',
    load: myTasks,
    serverSearches: true,
    // Page and role both come from routeName, so the page opened and the shituno handed to it
    // agree.
    leadsTo(row) {
      const form = pageOfForm(row.routeName)
      if (!form) return undefined
      return [form.page, { ...taskQuery(row), opinion: row.opinion, shituno: form.role }]
    },
  },

  permitsDone: {
    lines: (row) => [
      ...taskLines(row),
      ['审批操作', row.deleteReason],
      ['审批意见', row.comment],
      ['流程耗时', formatDuring(row.duration)],
      ['创建时间', row.createTime],
    ],
    picture: 'zypenda',
    load: myDoneTasks,
    serverSearches: true,
    leadsTo(row) {
      const form = pageOfForm(row.routeName)
      if (!form) return undefined
      const { kind, role } = form
      // With doneByRole, as in workAtHeight, a task done as jhr1 opens the finished page as jhr1.
      // Other kinds open it as zst, whoever did the task.
      const shituno = kind.doneByRole ? role : 'zst'
      return [pageNames(kind).done, { ...taskQuery(row), shituno }]
    },
  },
}
