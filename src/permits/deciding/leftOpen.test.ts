/*
 * Runs leftOpen on the hot work task of a role and compares its title and message, joined by "：",
 * with the expected question. Where nothing is left open, undefined is expected instead.
 */
import { expect, it } from 'vitest'
import { writeMeasures } from '../codecs'
import type { Values } from '../field'
import type { PermitRole } from '../kind'
import { hotWork } from '../kinds/hotWork'
import { leftOpen } from './leftOpen'

/** All eleven measures of hot work are ticked, save these. */
const ticked = (...open: number[]) =>
  writeMeasures(
    Array.from({ length: 11 }, (_, index) => ({
      ...{ personid: 'li', personname: '李' },
      option: !open.includes(index + 1),
    })),
  )
/**
 * The words that some measures need beside their tick. With blindPlate emptied, measure 2 is open
 * although it is ticked; with extinguisherCount and otherSafetyMeasures emptied, 10 and 11 are.
 */
const filled = {
  ...{ blindPlate: '2', extinguisherName: '干粉', extinguisherCount: '4' },
  otherSafetyMeasures: '夜间照明',
}
/**
 * The percent is the number 0 on purpose: a reading of zero is a result and must not be reported
 * as missing.
 */
const reading = { id: 1, timet: '2026-03-07 08:05:00', name: '地沟', data: '氧含量(%)', percent: 0 }
const read = (...changes: object[]) =>
  changes.map((change) => JSON.stringify({ ...reading, ...change })).join('^')

it.each<[role: PermitRole, values: Values, question: string | undefined]>([
  ['jhr1', { ...filled, safetyMeasures: ticked() }, undefined],
  ['jhr2', { ...filled, safetyMeasures: ticked(1, 9) }, '还有 2 项安全措施未确认：第 1、9 项'],
  [
    'jhr1',
    { ...filled, extinguisherCount: '', otherSafetyMeasures: '', safetyMeasures: ticked(3) },
    '还有 3 项安全措施未确认：第 3、10、11 项，其中未填写：灭火器数量、其他安全措施',
  ],
  [
    'jhr1',
    { ...filled, blindPlate: '', safetyMeasures: ticked() },
    '还有 1 项安全措施没有填写完整：第 2 项，其中未填写：盲板数量、断开管线数量',
  ],
  ['hy', {}, '还没有分析数据：后面的审批人将看不到任何化验结果。'],
  ['hy', { analysis: read({}) }, undefined],
  [
    'hy',
    { analysis: read({}, { id: 2, name: '', data: '' }) },
    '分析数据不完整：序号 2 缺少分析点名称、分析数据',
  ],
  ['zst', { safetyMeasures: ticked(2) }, undefined],
])('%s with %j is asked: %s', (role, values, question) => {
  const task = hotWork.tasks.find((one) => one.role === role)!
  const open = leftOpen(hotWork, task, values)
  // The guard lets undefined through as it is, so that "no question" isn't turned into text.
  expect(open && `${open.title}：${open.message}`).toBe(question)
})
