import type { PageTaking } from '@/pages'
import type { NamedValue, Series } from '@/ui/charts'
import { cs2Points, levelGauges, type DeviceKind } from './devices'
import { emissions, measured } from './emission'
import { emissionPoints } from './points'
import type { Reading } from './reading'
import type { EmissionRow } from './requests'
import { judge, numberOf } from './values'

interface Chart {
  title: string
  unit: string
  limit?: number
}

/** What a page hands to a chart page, ready to be drawn. */
export interface ChartQuery {
  /** In place of the page's own. */
  title: string
  caption: string
  /** What is missing. */
  note: string | undefined
  bars: (Chart & { items: NamedValue[] })[]
  /** When the values of all curves were read. */
  times: string[]
  curves: (Chart & { series: Series[] })[]
}

const titled = (name: string, unit: string) => name + (unit && `(单位:${unit})`)

/** All devices of a kind side by side, a chart for each thing that they measure. */
export const barsOf = ({ values }: DeviceKind, readings: readonly Reading[]) =>
  values.map((value) => ({
    title: titled(`${value.bars ?? value.curve}柱状图`, value.unit),
    unit: value.unit,
    limit: value.limit,
    items: readings
      .filter(({ of }) => of === value)
      .map((one) => ({
        name: one.name,
        value: numberOf(value.rounded ? one.text : one.value) ?? null,
      })),
  }))

/** One device over time. */
export function curveOf(kind: DeviceKind, readings: readonly Reading[]) {
  const { curve, unit, limit } = readings[0]?.of ?? kind.values[0]
  const values = readings.map(({ value }) => numberOf(value) ?? null)
  return {
    title: `${curve}曲线`,
    caption: readings[0]?.name,
    times: readings.map(({ time }) => time),
    curves: [
      {
        title: titled(`${curve}曲线图`, unit),
        unit,
        // Where it is unknown what is measured, the limit may lie far off and press the curve flat.
        limit: unit ? limit : undefined,
        series: [{ name: kind.name, values }],
      },
    ],
  }
}

/** One emission point over time. Values that share a chart come last. */
export function emissionCurves(point: string, rows: readonly EmissionRow[]) {
  const curves = new Map<string, ChartQuery['curves'][number]>()
  for (const field of measured) {
    const { label, unit, curve } = emissions[field]
    const chart = curves.get(curve) ?? { title: titled(`${curve}曲线图`, unit), unit, series: [] }
    const values = rows.map((row) => numberOf(judge(emissions[field], row[field]).text) ?? null)
    chart.series.push({ name: label.replace(`(${unit})`, ''), values })
    curves.set(curve, chart)
  }
  return {
    caption: point,
    times: rows.map(({ RQSJ }) => String(RQSJ ?? '2022-01-01 00:00:00')),
    curves: [...curves.values()].sort((one, other) => one.series.length - other.series.length),
  }
}

/** The chart pages without readings. */
export const emptyCharts: Record<PageTaking<ChartQuery>, () => Partial<ChartQuery>> = {
  deviceBars: () => ({ bars: [{ title: '危险源曲线图', unit: '', items: [] }] }),
  cs2Bars: () => ({ bars: barsOf(cs2Points, []) }),
  deviceCurve: () => curveOf(levelGauges, []),
  emissionCurve: () => emissionCurves(emissionPoints[0]!.name, []),
}
