/*
 * Finds what a task would leave open if it were passed now, and words it as one question. Each
 * field that the task may edit is tried first as a list of measures, then as a list of analyses,
 * and the first question found is returned. Nothing is changed here, and undefined means that
 * there is nothing to ask.
 */
import { isRead, readAnalyses } from '../codecs'
import type { Values } from '../field'
import { rowsOf, type PermitKind, type Task } from '../kind'
import { isOpen, measureRows } from '../measures'
import { isEmpty } from '../values'

interface Question {
  title: string
  message: string
  /** The button that leads back to what is open. */
  back: string
  /** The fields whose words the confirmed measures lack. */
  blanks?: string[]
}

/** What somebody is about to pass without: one question for all that is his to confirm or to measure. */
export function leftOpen(kind: PermitKind, task: Task, values: Values): Question | undefined {
  // The sheet and the rows for a pass are both searched, as either may hold the measures. Rows
  // that are merely shown belong to somebody else's task.
  const mine = rowsOf([...task.sheet, ...(task.pass ?? [])]).filter(
    ({ access }) => access === 'edit',
  )
  return mine
    .map(({ field }) => openMeasures(kind, field, values) ?? openReadings(kind, field, values))
    .find(Boolean)
}

function openMeasures(kind: PermitKind, name: string, values: Values): Question | undefined {
  const rows = measureRows(kind, name, values)
  const open = rows.flatMap((row, index) => (isOpen(row) ? [index + 1] : []))
  if (!open.length) return undefined
  // Missing words are collected from ticked rows alone; a row without a tick is named by its
  // number.
  const blanks = rows.flatMap((row) => (row.option ? row.blanks : []))
  // True when each open row is ticked and so lacks nothing but words. With 3 unticked and 10
  // ticked but blank, the title says "未确认"; with a ticked, blank 2 alone, "没有填写完整".
  const isTicked = rows.every((row) => row.option || !isOpen(row))
  const labels = blanks.map((key) => kind.fields[key]!.label).join('、')
  return {
    title: `还有 ${open.length} 项安全措施${isTicked ? '没有填写完整' : '未确认'}`,
    message: `第 ${open.join('、')} 项${labels && `，其中未填写：${labels}`}`,
    back: '继续确认',
    blanks,
  }
}

function openReadings(kind: PermitKind, name: string, values: Values): Question | undefined {
  const field = kind.fields[name]
  if (field?.input !== 'analyses') return undefined
  const back = '添加分析数据'
  // Pieces that can't be parsed don't count as readings, so a list of nothing else is treated as
  // empty.
  const readings = readAnalyses(values[name]).filter(isRead)
  if (!readings.length)
    return { title: '还没有分析数据', message: '后面的审批人将看不到任何化验结果。', back }
  const lacking = readings.flatMap((reading) => {
    const empty = field.columns.filter(({ key, nameKey }) => !nameKey && isEmpty(reading[key]))
    return empty.length
      ? [`序号 ${String(reading.id)} 缺少${empty.map(({ label }) => label).join('、')}`]
      : []
  })
  if (!lacking.length) return undefined
  return { title: '分析数据不完整', message: lacking.join('\n'), back }
}
