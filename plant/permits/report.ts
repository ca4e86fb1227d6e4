/*
 * Builds a complete HTML page from one application. The record is first widened with readable
 * names by recordAnswer, then its stored fields are filtered and turned, in filling order, into
 * label-and-value cells or tables, and the workflow's steps supply the signatures under opinions.
 * shownValue returns plain text, and cell escapes what it is given. row and table take their body
 * cells as finished markup, so measureTable and analysisTable have to escape those cells before
 * handing them over.
 */
import {
  isRead,
  readAnalyses,
  readHazards,
  readMeasures,
  readNames,
} from '../../src/permits/codecs.ts'
import { companionOf, type Field, type InputOf, type Values } from '../../src/permits/field.ts'
import { statuses } from '../../src/permits/states.ts'
import { dateTime } from '../dates.ts'
import type { Plant } from '../plant.ts'
import { escapeHtml } from '../html.ts'
import { recordAnswer, storedFields } from './records.ts'
import { sheetStyle } from './sheetStyle.ts'
import type { Application, Workflow } from './workflow.ts'

/** The permit as a sheet of A4 that also reads well on a phone. */
export function printedPermit(
  plant: Plant,
  workflow: Workflow,
  application: Application | undefined,
): string {
  if (!application) return htmlPage('作业票', '<p>没有找到这张作业票。</p>')
  const { record, status, title } = application
  const { fields, name } = record.kind
  const values = recordAnswer(plant, record)
  const shown = (key: string) => shownValue(key, fields[key]!, values)

  /** A decision without words shows what was done; either way by whom and when. */
  const opinionCell = (key: string, { label }: Field) => {
    // A step that is still open, or that ended without a person, does not count as a decision
    // here.
    const decision = workflow.steps.find(
      (one) => one.application === application && one.node.opinion?.field === key && one.ended?.by,
    )?.ended
    // The empty signature is not the same as none: it keeps the cell at full width but prints no
    // signature line.
    if (!decision || values[key] === undefined) return cell(label, '', '')
    const signature = `${decision.by?.realname}　${dateTime(decision.at)}`
    return cell(label, shown(key) || decision.action, signature)
  }

  // Keys that stand in braces inside a measure's text. Their values are printed within that
  // sentence by measureTable, so the body leaves them out to avoid showing them twice.
  const toldInMeasures = new Set(
    Object.values(fields).flatMap((field) =>
      field.input === 'measures'
        ? [...field.rows.join().matchAll(/\{(\w+)\}/g)].map((match) => match[1])
        : [],
    ),
  )
  const body = storedFields(record.kind)
    .filter((key) => !toldInMeasures.has(key) && isPrinted(fields[key]!, values))
    .map((key) => {
      const field = fields[key]!
      if (field.input === 'measures') return measureTable(field, values[key], shown)
      if (field.input === 'analyses') return analysisTable(field, values[key])
      if (field.input === 'opinion') return opinionCell(key, field)
      return cell(field.label, shown(key))
    })
  const state = statuses.find(({ id }) => id === status)
  return htmlPage(
    title,
    `<header><h1>${escapeHtml(name)}票</h1><p>票号 ${record.id}</p><strong class="${state?.colour}">${state?.name}</strong></header>
<main>${body.join('\n')}</main>`,
  )
}

/**
 * A field that depends on a flag is printed when the flag reads as 1, be it number or string. A
 * missing flag becomes NaN and hides the field.
 */
const isPrinted = (field: Field, values: Values) =>
  field.input !== 'computed' && (!field.when || Number(values[field.when]) === 1)

function shownValue(key: string, field: Field, values: Values): string {
  const value = values[key]
  switch (field.input) {
    case 'flag':
      return Number(value) === 1 ? '是' : '否'
    case 'choice':
      // Both sides are compared as strings, because a stored id may be 1 or '1'.
      return field.options.find(({ id }) => String(id) === String(value))?.name ?? ''
    case 'hazards':
      return readHazards(value, field.options)
        .map(({ name }) => name)
        .join('、')
    case 'person':
    case 'people':
      // Falls back to the stored usernames when there is no companion value with the real names.
      return readNames(values[companionOf(key, field)] ?? value).join('、')
    case 'department':
      return String(values[companionOf(key, field)] ?? '')
    default:
      return String(value ?? '')
  }
}

/** Short answers share a line with their neighbour, long ones take it all. */
function cell(label: string, value: string, signature?: string): string {
  // A value of 20 characters may still share a line; one of 21 takes the full width.
  const wide = signature !== undefined || label.length > 12 || value.length > 20
  const signed = signature ? `<small>${escapeHtml(signature)}</small>` : ''
  return `<dl${wide ? ' class="wide"' : ''}><dt>${escapeHtml(label)}</dt><dd>${escapeHtml(value)}${signed}</dd></dl>`
}

const row = (cells: string[], tag = 'td') =>
  `<tr>${cells.map((content) => `<${tag}>${content}</${tag}>`).join('')}</tr>`

const table = (label: string, head: string[], rows: string[][], look = '') =>
  `<section><h2>${escapeHtml(label)}</h2><table class="${look}"><thead>${row(head.map(escapeHtml), 'th')}</thead><tbody>${rows.map((cells) => row(cells)).join('')}</tbody></table></section>`

function measureTable(
  field: InputOf<'measures'>,
  value: unknown,
  shown: (key: string) => string,
): string {
  // Texts and stored measures are matched by position, so reordering field.rows would move
  // existing ticks to other sentences.
  const stored = readMeasures(value, field.stored)
  const rows = field.rows.map((text, index) => {
    const measure = stored[index]!
    // Escaping comes first, since the u tags inserted afterwards must remain markup. An empty
    // value leaves an underlined gap.
    const words = escapeHtml(text).replace(
      /\{(\w+)\}/g,
      (_, key: string) => `<u>${escapeHtml(shown(key)) || '　　'}</u>`,
    )
    // The id decides, not the name: an unconfirmed measure can carry a placeholder name with an
    // empty id.
    const by = isRead(measure) && measure.personid ? escapeHtml(measure.personname) : ''
    return [String(index + 1), words, isRead(measure) && measure.option ? '✓' : '', by]
  })
  return table(field.label, ['序号', '安全措施', '确认', '确认人'], rows, 'measures')
}

function analysisTable(field: InputOf<'analyses'>, value: unknown): string {
  const rows = readAnalyses(value)
    .filter(isRead)
    .map((analysis) =>
      field.columns.map(({ key, nameKey }) => escapeHtml(String(analysis[nameKey ?? key] ?? ''))),
    )
  const head = field.columns.map(({ label }) => label)
  // Without readable analyses, one row of blank cells keeps the table's shape.
  return table(field.label, head, rows.length ? rows : [head.map(() => '　')])
}

const htmlPage = (title: string, body: string) => `<!doctype html>
<html lang="zh-CN">
<head>
<meta charset="utf-8">
<meta name="viewport" content="width=device-width, initial-scale=1">
<title>${escapeHtml(title)}</title>
<style>${sheetStyle}</style>
</head>
<body>${body}</body>
</html>`
