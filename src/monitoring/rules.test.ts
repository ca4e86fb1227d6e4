/*
 * Holds the text and the colour that judge gives for a value under each rule, including values
 * that are missing, negative or no number. Many cases lie close to a limit, where rounding
 * decides.
 */
import { expect, test } from 'vitest'
import { judge, type RuleName } from './rules'

const red = true
const black = false

// 21.996 is shown as 22.00 under both oxygen rules, yet only overviewOxygen makes it red: it
// compares the value as sent, while oxygen compares the rounded 22 with 22.
test.each<[RuleName, unknown, string, boolean]>([
  ['level', 1000.4, '1000', red],
  ['level', 1000, '1000', black],
  ['level', 999.6, '1000', black],
  ['level', -0.4, '0', black],
  ['level', 0, '0', black],
  ['level', null, '暂无数据', black],
  ['level', 'abc', '暂无数据', black],
  ['gas', 0.104, '0.10', black],
  ['gas', 0.11, '0.11', red],
  ['cs2Level', 5000.4, '5000', black],
  ['cs2Level', 5000.6, '5001', red],
  ['oxygen', 21.996, '22.00', black],
  ['oxygen', '21.5', '21.50', red],
  ['oxygen', 0, '0', black],
  ['oxygen', undefined, '暂无数据', black],
  ['emission', 0.001, '0.00', red],
  ['emission', 12.5, '12.50', red],
  ['emission', -3, '0', black],
  ['emission', 'abc', '0', black],
  ['alarmStandard', 35.5, '35.5', red],
  ['alarmStandard', '35.50', '35.50', red],
  ['alarmStandard', 0, '0', black],
  ['overviewCs2', 0.05, '0', black],
  ['overviewCs2', 0, '暂无数据', black],
  ['overviewCs2', 1200.4, '1200', red],
  ['overviewOxygen', 21.996, '22.00', red],
  ['overviewOxygen', 22, '22', black],
  ['overviewEmission', 0.004, '0.00', red],
  ['overviewEmission', 0, '0', black],
  ['overviewEmission', -1.5, '-1.5', black],
])('%s: %j reads %s', (rule, value, text, isRed) => {
  expect(judge(rule, value)).toEqual({ text, red: isRed })
})
