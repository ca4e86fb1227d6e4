/*
 * Pins the name, the fuller name and the table of the emission points in their order. A missing
 * fullName is filled with the name, and two swapped tables would fail here.
 */
import { expect, test } from 'vitest'
import { emissionPoints } from './points'

test('each emission point has its own table', () => {
  expect(
    emissionPoints.map(({ name, fullName = name, table }) => [name, fullName, table].join()),
  ).toEqual([
    '1#2#锅炉,1#2#锅炉,ZXJC_GLXQ_SEC',
    '3#锅炉,3#锅炉,ZXJC_GLXQ34_SEC',
    '4#锅炉,4#锅炉,ZXJC_GLXQ5_SEC',
    '5#锅炉,5#锅炉,ZXJC_GLXQ55_SEC',
    '二动锅炉东,二动锅炉东,ZXJC_VOCSGL1_SEC',
    '二动锅炉西,二动锅炉西,ZXJC_VOCSGL2_SEC',
    '氨纶有组织1号,氨纶有组织1号VOC,ZXJC_VOCS2_SEC',
    '氨纶有组织2号,氨纶有组织2号VOC,ZXJC_VOCS1_SEC',
    '东厂界,东厂界VOC,ZXJC_VOCSDCJ_SEC',
    '西厂界,西厂界VOC,ZXJC_VOCSXCJ_SEC',
    '污水,污水,ZXJC_VOCSAL5Q_SEC',
  ])
})
