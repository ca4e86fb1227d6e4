/*
 * Checks what standingOf concludes from readings of carbon disulfide points at a fixed moment: how
 * many are out of bounds, how many are current, and the sentence that names the unknown ones. A
 * second test covers the time and the limits it reports.
 */
import { expect, test } from 'vitest'
import { fromCs2Row } from './devices'
import { standingOf } from './standing'

/**
 * Months count from 0, so this is 1 March 2026, 00:05 local time; 23:58:10 of the day before is
 * not quite seven minutes back, well within the half hour.
 */
const now = new Date(2026, 2, 1, 0, 5).getTime()
type Point = [name: string | null, value: unknown, time: string | number | null]
const sound: Point = ['东侧检测', 0.03, '2026-02-28 23:58:10']
const read = ([name, DYParamValue, time]: Point) =>
  fromCs2Row({
    DY_TESTId: 7,
    DYParamValue,
    DYParamName: name ?? undefined,
    CreateDate: (time ?? undefined) as string,
  })

test.each<[string, Point[], out: number, current: number, doubt: string | undefined]>([
  ['all speak, across midnight', [sound, sound], 0, 2, undefined],
  [
    'some say nothing',
    [sound, ['罐液位', '--', '2026-03-01 00:04:50'], [null, 5, '2026-03-01 00:04:50']],
    ...([0, 1, '2个情况未知：罐液位（暂无数据）、7（暂无数据）'] as const),
  ],
  [
    'some speak of another time',
    [
      sound,
      ['A检测', 0, '2026-02-27 00:05:00'],
      ['B检测', 0, '2026-03-01 01:05:00'],
      ['C检测', 0, null],
      ['D检测', 0, 1772294700000],
    ],
    ...([
      0,
      1,
      '4个情况未知：A检测（最近读数 2026-02-27 00:05）、B检测（最近读数 2026-03-01 01:05）、C检测（没有时间）、D检测（最近读数 1772294700000）',
    ] as const),
  ],
  ['high when last heard', [sound, ['A检测', 5, '2026-02-27 00:05:00']], 1, 1, undefined],
  ['all from the future', [['A检测', 0, '2026-03-01 01:05:00']], 0, 0, '现在的情况未知'],
  ['none', [], 0, 0, '现在的情况未知'],
])('%s', (_, points, out, current, doubt) => {
  const standing = standingOf(points.map(read), now)
  expect([standing.out.length, standing.current.length, standing.doubt]).toEqual([
    out,
    current,
    doubt,
  ])
})

test('what is in bounds is so as of the oldest reading that counts', () => {
  const silent: Point = ['A检测', 0, '2026-02-28 20:00:00']
  const tank: Point = ['罐液位', 3900, '2026-03-01 00:04:50']
  // The silent reading is over four hours old and does not count, so 23:58:10 is the oldest; the
  // two tanks give their limit once.
  expect(standingOf([silent, tank, sound, tank].map(read), now)).toMatchObject({
    time: '2026-02-28 23:58:10',
    limits: '5000 mm / 0.1 ppm',
  })
  expect(standingOf([silent, silent].map(read), now)).toMatchObject({ time: '2026-02-28 20:00:00' })
})
