/*
 * Draws the course of a permit as an SVG picture with one box for each node and arrows between
 * them. The steps of one process are first reduced to nodes with a state and their people, then
 * each node gets its place from its index alone, and the boxes and arrows are drawn from those
 * places. The steps must come newest first and there must be at least one, since the newest
 * decides where the permit stands. Names are escaped where they enter the markup.
 */
import type { Person } from '../people.ts'
import { escapeHtml } from '../html.ts'
import { roadOf } from './nodes.ts'
import type { Step } from './workflow.ts'

interface DrawnNode {
  name: string
  /** Who handles or handled it. */
  people: Person[]
  /**
   * In nodesAt, stopped means that the newest step ended without anybody having handled it, as
   * opposed to done.
   */
  state: 'done' | 'present' | 'ahead' | 'stopped'
}

/** Where one run of a permit stands, from its steps, the newest first. */
function nodesAt(steps: Step[]): DrawnNode[] {
  const last = steps[0]!
  const road = roadOf(last.application.record.kind)
  const place = road.findIndex(({ key }) => key === last.node.key)
  const stateOf = (index: number): DrawnNode['state'] => {
    // Place in the road decides, not whether a step exists: after a return, nodes behind the
    // present one count as ahead again although they were visited before.
    if (index !== place) return index < place ? 'done' : 'ahead'
    if (!last.ended) return 'present'
    return last.ended.by ? 'done' : 'stopped'
  }
  const nodes = road.map(({ key, name }, index): DrawnNode => {
    const state = stateOf(index)
    // With the newest first, this finds the latest visit to a node that was handled more than
    // once.
    const visit = steps.find((step) => step.node.key === key)
    // A handled step shows the one person who did it; an open or stopped one shows everybody it
    // was given to.
    const people = visit?.ended?.by ? [visit.ended.by] : (visit?.handlers ?? [])
    return { name, state, people: state === 'ahead' ? [] : people }
  })
  const finished = nodes.every(({ state }) => state === 'done')
  // The closing box has no step of its own and turns done only when all the others are.
  return [...nodes, { name: '结束', people: [], state: finished ? 'done' : 'ahead' }]
}

const columns = 3
const box = { width: 104, height: 62 }
const gap = { across: 18, down: 24 }
const margin = 6
/**
 * Comes to 12 + 312 + 36 = 360 units with three columns.
 */
const width = 2 * margin + columns * box.width + (columns - 1) * gap.across

const looks = {
  done: { fill: '#e8f7ee', line: '#2ba471', text: '#0b5c38' },
  present: { fill: '#0081ff', line: '#0067cc', text: '#ffffff' },
  ahead: { fill: '#ffffff', line: '#c4cad3', text: '#4b5563' },
  stopped: { fill: '#fdecec', line: '#d54941', text: '#a5221b' },
} satisfies Record<DrawnNode['state'], object>

/** The road runs to and fro like a ribbon, so that it stays legible on a phone. */
function placeOf(index: number) {
  const row = Math.floor(index / columns)
  const step = index % columns
  // Odd rows run from right to left. Index 3 falls in row 1 at step 0 and so in column 2, right
  // below index 2, at x 250 and y 92.
  const column = row % 2 === 0 ? step : columns - 1 - step
  return {
    x: margin + column * (box.width + gap.across),
    y: margin + row * (box.height + gap.down),
  }
}

/**
 * A name of more than seven characters loses its last two to a second line: nine become seven and
 * two.
 */
const linesOf = (name: string) => (name.length > 7 ? [name.slice(0, -2), name.slice(-2)] : [name])

function namesOf(people: Person[]): string[] {
  // The number shown for several people includes the one who is named.
  const [first, ...others] = people
  if (!first) return []
  const name = first.realname.length > 7 ? `${first.realname.slice(0, 6)}…` : first.realname
  return [others.length ? `${name}等${people.length}人` : name]
}

function drawNode(node: DrawnNode, index: number) {
  const { x, y } = placeOf(index)
  const look = looks[node.state]
  const lines = [
    ...linesOf(node.name).map((text) => ({ text, size: 13, weight: 600 })),
    ...namesOf(node.people).map((text) => ({ text, size: 11, weight: 400 })),
  ]
  // Lines stand 16 apart, so going up 8 for each line after the first centres the block: three
  // lines start 16 above the middle.
  const top = y + box.height / 2 - (lines.length - 1) * 8
  const texts = lines.map(
    ({ text, size, weight }, line) =>
      `<text x="${x + box.width / 2}" y="${top + line * 16}" font-size="${size}" font-weight="${weight}">${escapeHtml(text)}</text>`,
  )
  const mark =
    node.state === 'present'
      ? `<rect class="now" x="${x - 3}" y="${y - 3}" width="${box.width + 6}" height="${box.height + 6}" rx="11"/>`
      : ''
  return `<g fill="${look.text}">${mark}<rect x="${x}" y="${y}" width="${box.width}" height="${box.height}" rx="8" fill="${look.fill}" stroke="${look.line}" stroke-width="1.5"/>${texts.join('')}</g>`
}

function drawArrow(index: number) {
  const from = placeOf(index)
  const to = placeOf(index + 1)
  const middle = box.height / 2
  if (from.y !== to.y) {
    // Where the row changes, both boxes share a column, so the arrow runs straight down. It stops
    // 5 short of the next box to leave room for the tip.
    const x = from.x + box.width / 2
    return `M${x} ${from.y + box.height + 3}V${to.y - 5}`
  }
  return to.x > from.x
    ? `M${from.x + box.width + 3} ${from.y + middle}H${to.x - 5}`
    : `M${from.x - 3} ${from.y + middle}H${to.x + box.width + 5}`
}

export function drawProcess(steps: Step[]): string {
  const nodes = nodesAt(steps)
  const rows = Math.ceil(nodes.length / columns)
  const height = 2 * margin + rows * box.height + (rows - 1) * gap.down
  const present = nodes.find((node) => node.state === 'present')
  // The slice only sets the number, one arrow fewer than nodes; the index counts from 0 again and
  // names the box the arrow leaves.
  const arrows = nodes.slice(1).map((_, index) => `<path d="${drawArrow(index)}"/>`)
  // The viewBox keeps the drawing units, while width and height double the size at which it is
  // shown.
  return `<svg xmlns="http://www.w3.org/2000/svg" viewBox="0 0 ${width} ${height}" width="${width * 2}" height="${height * 2}" role="img" font-family="'PingFang SC','Noto Sans CJK SC','Microsoft YaHei',sans-serif" text-anchor="middle" dominant-baseline="central">
<title>${escapeHtml(present ? `当前环节：${present.name}` : '流程图')}</title>
<style>.now{fill:none;stroke:#0081ff;stroke-opacity:.35;stroke-width:3}</style>
<defs><marker id="tip" viewBox="0 0 6 6" refX="4" refY="3" markerWidth="6" markerHeight="6" orient="auto"><path d="M0 0L6 3L0 6z" fill="#8a94a3"/></marker></defs>
<rect width="100%" height="100%" fill="#ffffff"/>
<g fill="none" stroke="#8a94a3" stroke-width="1.5" marker-end="url(#tip)">${arrows.join('')}</g>
${nodes.map(drawNode).join('\n')}
</svg>`
}
